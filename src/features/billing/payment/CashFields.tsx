import { AppButton } from '@/components/buttons/AppButton';
import { ButtonsRow } from '@/components/buttons/ButtonsRow';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { ComesIntoSight } from '@/components/layout/ComesIntoSight';
import { FilterChips } from '@/components/lists/FilterChips';
import { paymentIcon, type PaymentMethod } from '@/features/setup/paymentMethods/paymentMethod';
import { parseDecimal } from '@/format/typed';
import { useT } from '@/i18n/useLanguage';

import { cashOptions } from './cashOptions';
import { ChangePanel } from './ChangePanel';
import { amountOf, toPaisa, type PaymentPart } from './paymentParts';

interface CashFieldsProps {
  row: PaymentPart;
  methods: readonly PaymentMethod[];
  /** Of the whole bill. */
  remaining: number;
  onChange: (patch: Partial<PaymentPart>) => void;
  testID: string;
}

/** What customers say when cash was wrong after all. */
const INSTEAD = [
  { kind: 'Upi', label: 'billing.payment.upiExact' },
  { kind: 'Card', label: 'billing.payment.cardExact' },
] as const;

/** What the customer hands over, and what they get back. */
export function CashFields({ row, methods, remaining, onChange, testID }: CashFieldsProps) {
  const t = useT();
  const amount = amountOf(row);
  const received = parseDecimal(row.tendered);

  return (
    <>
      <AppTextInput
        label={t('billing.payment.cashReceived')}
        value={row.tendered}
        onChangeText={(text) => onChange({ tendered: text })}
        keyboardType="decimal-pad"
        testID={`${testID}-tendered`}
      />
      {amount > 0 && received !== null && received >= amount && (
        <ComesIntoSight times={1}>
          <ChangePanel change={toPaisa(received - amount)} />
        </ComesIntoSight>
      )}
      {amount > 0 && (
        <FilterChips
          animate={false}
          value={received === null ? null : String(received)}
          options={cashOptions(amount, t).map(({ key, value, label }) => ({
            value,
            label,
            testID: `${testID}-tender-${key}`,
          }))}
          onChange={(value) => onChange({ tendered: value })}
          accessibilityLabel={t('billing.payment.quickCash')}
        />
      )}
      <ButtonsRow>
        {INSTEAD.map(({ kind, label }) => {
          const method = methods.find((other) => other.kind === kind);
          return (
            method && (
              <AppButton
                key={kind}
                size="sm"
                variant="tonal"
                icon={paymentIcon(kind)}
                title={t(label)}
                onPress={() =>
                  onChange({
                    methodId: method.id,
                    amount: String(toPaisa(amount + remaining)),
                    tendered: '',
                  })
                }
                testID={`${testID}-${kind.toLowerCase()}-exact`}
              />
            )
          );
        })}
      </ButtonsRow>
    </>
  );
}
