import { AppCard } from '@/components/cards/AppCard';
import { AmountRow } from '@/components/display/AmountRow';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { ChoiceChips } from '@/components/fields/ChoiceChips';
import { paymentIcon, type PaymentMethod } from '@/features/setup/paymentMethods/paymentMethod';
import { localizeWord } from '@/i18n/serverWords';
import { useT } from '@/i18n/useLanguage';

import type { ReturnDraft } from './returnDraft';
import type { ReturnQuote } from './returnRequest';

interface RefundCardProps {
  quote: ReturnQuote;
  customerName: string | null;
  offered: readonly PaymentMethod[];
  method: PaymentMethod | undefined;
  reference: string;
  onChange: (changes: Pick<Partial<ReturnDraft>, 'methodId' | 'reference'>) => void;
}

/** What the goods are worth, and how the money goes back. */
export function RefundCard({ quote, customerName, offered, method, reference, onChange }: RefundCardProps) {
  const t = useT();
  const { total, roundOff, refund } = quote;
  return (
    <AppCard title={t('invoices.returns.creditNote')}>
      <AmountRow label={t('invoices.returns.valueOfGoods')} amount={total} />
      {roundOff !== 0 && <AmountRow label={t('invoices.returns.roundOff')} amount={roundOff} />}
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
