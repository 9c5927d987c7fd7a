/*
 * Shows the money side of a return: how the quoted worth is made up, how the refund is paid, and
 * the running amount that goes back. Both components draw what they are given and keep no state of
 * their own. One sends the chosen method and the typed reference up through its callback, and the
 * form passes them back down as props. The other sums up the typed lines next to the quote, which
 * may lag behind them.
 */
import { StyleSheet, View } from 'react-native';

import { AppCard } from '@/components/cards/AppCard';
import { AmountRow } from '@/components/display/AmountRow';
import { MoneyText } from '@/components/display/MoneyText';
import { Text } from '@/components/display/Text';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { ChoiceChips } from '@/components/fields/ChoiceChips';
import { paymentIcon, type PaymentMethod } from '@/features/setup/paymentMethods/paymentMethod';
import { formatInr } from '@/format/money';
import { metaLine } from '@/format/words';
import { localizeWord } from '@/i18n/serverWords';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { countOfUnits, unitsOf } from './returnTexts';
import type { ReturnDraft, ReturnLineRequest, ReturnQuote } from './salesReturn';

interface RefundCardProps {
  quote: ReturnQuote;
  customerName: string | null;
  offered: readonly PaymentMethod[];
  /**
   * Undefined when no offered method fits, for example when the chosen one is no longer among
   * them; then no chip is marked and no reference is asked for.
   */
  method: PaymentMethod | undefined;
  reference: string;
  /**
   * Carries just the field that was touched, so the receiver has to merge it into the draft
   * instead of replacing the draft.
   */
  onChange: (changes: Pick<Partial<ReturnDraft>, 'methodId' | 'reference'>) => void;
}

/** The worth of the returned goods, and the choice of how the money goes back. */
export function RefundCard({ quote, customerName, offered, method, reference, onChange }: RefundCardProps) {
  const t = useT();
  // The quote may leave out asPoints, which then counts as 0 and gets no row. With a refund of 0
  // the method chips and the reference field stay away too, as there is no money to pay out.
  const { total, roundOff, asPoints = 0, refund } = quote;
  return (
    <AppCard title={t('invoices.returns.creditNote')}>
      <AmountRow label={t('invoices.returns.valueOfGoods')} amount={total} />
      {roundOff !== 0 && <AmountRow label={t('invoices.returns.roundOff')} amount={roundOff} />}
      {asPoints > 0 && <AmountRow label={t('invoices.returns.asPoints')} amount={asPoints} />}
      {refund > 0 && (
        <ChoiceChips
          label={t('invoices.returns.giveBackBy')}
          value={method?.id}
          options={offered.map(({ id, name, kind }) => ({
            value: id,
            icon: paymentIcon(kind),
            label:
              kind === 'Credit'
                ? t('invoices.returns.customerAccount', { name: customerName ?? name })
                : localizeWord('method', name),
          }))}
          onChange={(methodId) => onChange({ methodId })}
          testID="return-method"
        />
      )}
      {refund > 0 && method?.requiresReference && (
        <AppTextInput
          label={t('invoices.returns.reference')}
          value={reference}
          onChangeText={(typed) => onChange({ reference: typed })}
          autoCapitalize="characters"
          testID="return-reference"
        />
      )}
    </AppCard>
  );
}

interface RefundProps {
  lines: readonly ReturnLineRequest[];
  quote: ReturnQuote | null;
  /**
   * False while the quote doesn't match the typed lines. An older quote then still shows its
   * amount, at half opacity.
   */
  isCurrent: boolean;
  hasFailed: boolean;
}

/** The amounts that go back to the customer; faint while they are being worked out anew. */
export function Refund({ lines, quote, isCurrent, hasFailed }: RefundProps) {
  const t = useT();
  const { colors } = useAppTheme();
  // Without lines, or after a failed quote, nothing is on its way, so the text asks for units
  // instead of saying that the amount is being worked out.
  const isWorking = lines.length > 0 && !hasFailed;
  const waiting = t(isWorking ? 'invoices.returns.working' : 'invoices.returns.chooseUnits');
  // Both a missing and a zero amount of points give null, so the summary doesn't mention points at
  // all.
  const asPoints = quote?.asPoints
    ? t('invoices.returns.alsoAsPoints', { amount: formatInr(quote.asPoints) })
    : null;
  return (
    <View style={styles.refund}>
      <View style={styles.filling}>
        <Text variant="titleMedium">{t('invoices.returns.giveBack')}</Text>
        <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
          {isCurrent ? metaLine(countOfUnits(unitsOf(lines)), asPoints) : waiting}
        </Text>
      </View>
      {quote && (
        <MoneyText
          size="headline"
          amount={quote.refund}
          style={!isCurrent && styles.outdated}
          testID="return-refund"
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  refund: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  filling: { flex: 1 },
  outdated: { opacity: 0.5 },
});
