import type { Ref } from 'react';
import { StyleSheet, View, type TextInput } from 'react-native';

import { AppIconButton } from '@/components/buttons/AppIconButton';
import { StatusChip } from '@/components/display/StatusChip';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { ChoiceChips } from '@/components/fields/ChoiceChips';
import { creditLeft, type Customer } from '@/features/customers/customer';
import { paymentIcon, type PaymentMethod } from '@/features/setup/paymentMethods/paymentMethod';
import { formatInr } from '@/format/money';
import type { Message } from '@/i18n/message';
import { localizeWord } from '@/i18n/serverWords';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';

import { CashFields } from './CashFields';
import type { PaymentPart } from './paymentParts';
import type { LoyaltyStanding } from '../quote/saleQuote';

interface PaymentRowProps {
  row: PaymentPart;
  /** From 0; only the others can be removed. */
  index: number;
  methods: readonly PaymentMethod[];
  customer: Customer | null;
  points: LoyaltyStanding | null;
  /** Of the whole bill. */
  remaining: number;
  onChange: (patch: Partial<PaymentPart>) => void;
  onRemove: () => void;
  referenceError: Message;
  referenceRef: Ref<TextInput>;
  /** The return key in the reference, which is typed last. */
  onDone: () => void;
}

/** One part of the money for a bill. */
export function PaymentRow({
  row,
  index,
  methods,
  customer,
  points,
  remaining,
  onChange,
  onRemove,
  referenceError,
  referenceRef,
  onDone,
}: PaymentRowProps) {
  const t = useT();
  const testID = `pay-${index}`;
  const method = methods.find(({ id }) => id === row.methodId);

  return (
    <View style={styles.row}>
      <View style={styles.method}>
        <View style={styles.choice}>
          <ChoiceChips
            label={t('billing.payment.paidBy')}
            value={row.methodId}
            options={methods.map(({ id, name, kind }) => ({
              value: id,
              label: localizeWord('method', name),
              icon: paymentIcon(kind),
            }))}
            onChange={(methodId) => onChange({ methodId })}
            testID={`${testID}-method`}
          />
        </View>
        {index > 0 && (
          <AppIconButton
            icon="close"
            accessibilityLabel={t('billing.payment.removePayment', { n: index + 1 })}
            onPress={onRemove}
            testID={`${testID}-remove`}
          />
        )}
      </View>
      <AppTextInput
        label={t('billing.payment.amount')}
        value={row.amount}
        onChangeText={(text) => onChange({ amount: text })}
        keyboardType="decimal-pad"
        testID={`${testID}-amount`}
      />
      {method?.kind === 'Cash' && (
        <CashFields row={row} methods={methods} remaining={remaining} onChange={onChange} testID={testID} />
      )}
      {method?.requiresReference && (
        <AppTextInput
          ref={referenceRef}
          label={t('billing.payment.reference')}
          value={row.reference}
          onChangeText={(text) => onChange({ reference: text })}
          onSubmitEditing={onDone}
          autoCapitalize="characters"
          error={referenceError}
          testID={`${testID}-reference`}
        />
      )}
      {method?.kind === 'Points' && points && (
        <StatusChip
          tone="info"
          label={t('billing.payment.points', {
            points: points.loyaltyPoints,
            amount: formatInr(points.loyaltyValue),
          })}
          testID={`${testID}-points`}
        />
      )}
      {method?.kind === 'Credit' && customer && (
        <StatusChip
          tone="warning"
          numberOfLines={2}
          label={t('billing.payment.onAccount', {
            name: customer.name,
            amount: formatInr(creditLeft(customer)),
          })}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { gap: spacing.md },
  method: { flexDirection: 'row', alignItems: 'flex-start' },
  choice: { flex: 1 },
});
