/*
 * Draws the head of the order form: supplier, expected date and notes. It keeps no state of its
 * own; values and problems come in as props, and each field reports what was typed through the one
 * change callback.
 */
import { AppCard } from '@/components/cards/AppCard';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { DateField } from '@/components/fields/DateField';
import { SelectField } from '@/components/fields/SelectField';
import type { SupplierSummary } from '@/features/suppliers/supplier';
import { useT } from '@/i18n/useLanguage';

import { USUAL_DELIVERY, type OrderFields, type OrderProblems } from './orderFields';

interface OrderFormHeadProps {
  order: OrderFields;
  /**
   * Receives only the field that changed, such as `{ notes: 'Call first' }`, so the caller has to
   * merge it into the order and not replace the order with it.
   */
  onChange: (changes: Partial<OrderFields>) => void;
  /**
   * Shown for the supplier and the expected date; the notes field has no place for one.
   */
  problems: OrderProblems;
  suppliers: readonly SupplierSummary[];
  /** Whose order it is, when that can't be changed any more. */
  lockedSupplier: string | undefined;
  /** Tells what choosing a supplier is good for. */
  saysWhatForSupplier: boolean;
}

/** Who is asked, until when, and what else they should know. */
export function OrderFormHead({
  order,
  onChange,
  problems,
  suppliers,
  lockedSupplier,
  saysWhatForSupplier,
}: OrderFormHeadProps) {
  const t = useT();
  // The supplier's helper text depends on an empty `supplierId`, so it goes away once one is
  // chosen. Locking is tested against undefined, so even an empty name would lock the field.
  const { supplierId, expectedOn, notes } = order;
  return (
    <AppCard icon="clipboard-text-outline" title={t('purchasing.orderForm.order')}>
      <SelectField
        label={t('purchasing.orderForm.supplier')}
        icon="truck-outline"
        value={supplierId}
        valueLabel={lockedSupplier}
        options={suppliers.map(({ id, name }) => ({ value: id, label: name }))}
        onChange={(chosen) => onChange({ supplierId: chosen })}
        error={problems.supplierId}
        helper={!supplierId && saysWhatForSupplier ? t('purchasing.orderForm.supplierHelper') : undefined}
        disabled={lockedSupplier !== undefined}
        testID="order-supplier"
      />
      <DateField
        optional
        allowFuture
        quickPicks={USUAL_DELIVERY}
        label={t('purchasing.orderForm.expectedOn')}
        keyboardType="numbers-and-punctuation"
        value={expectedOn}
        onChangeText={(typed) => onChange({ expectedOn: typed })}
        error={problems.expectedOn}
        testID="order-expected"
      />
      <AppTextInput
        multiline
        label={t('purchasing.orderForm.notes')}
        value={notes}
        onChangeText={(typed) => onChange({ notes: typed })}
        testID="order-notes"
      />
    </AppCard>
  );
}
