/*
 * A card with the four details of an invoice that the user has to type: supplier, number, date and
 * total. It holds no state of its own: each field shows its value from the invoice that is passed
 * in, and hands a change straight back with only the key that was edited. The owner keeps the
 * whole, merges the change and renders the card again.
 */
import { AppCard } from '@/components/cards/AppCard';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { DateField } from '@/components/fields/DateField';
import { SelectField } from '@/components/fields/SelectField';
import { FormGrid } from '@/components/layout/FormGrid';
import type { SupplierSummary } from '@/features/suppliers/supplier';
import { useT } from '@/i18n/useLanguage';

/** What a file doesn't say of its invoice, as typed. */
export interface InvoiceHeadFields {
  /**
   * The id of the chosen supplier, not the name, which only labels the option.
   */
  supplierId: string;
  number: string;
  date: string;
  /** As printed, with GST. */
  total: string;
}

/**
 * The values and their only way back, since the card stores nothing itself.
 */
interface InvoiceHeadProps {
  invoice: InvoiceHeadFields;
  /**
   * Gets a single field at a time, such as { number: 'SP/7' }, so the owner must merge it into the
   * rest and not replace the invoice.
   */
  onChange: (changes: Partial<InvoiceHeadFields>) => void;
  suppliers: readonly SupplierSummary[];
  /**
   * The latest day that the date field is given as its maximum.
   */
  today: string;
}

export function InvoiceHead({ invoice, onChange, suppliers, today }: InvoiceHeadProps) {
  const t = useT();
  return (
    <AppCard icon="receipt-text-outline" title={t('purchasing.import.invoice')}>
      <FormGrid>
        <FormGrid.Full>
          <SelectField
            label={t('purchasing.import.supplier')}
            value={invoice.supplierId}
            options={suppliers.map(({ id, name }) => ({ value: id, label: name }))}
            onChange={(supplierId) => onChange({ supplierId })}
            testID="invoice-import-supplier"
          />
        </FormGrid.Full>
        <AppTextInput
          label={t('purchasing.import.invoiceNumber')}
          autoCapitalize="characters"
          autoCorrect={false}
          value={invoice.number}
          onChangeText={(number) => onChange({ number })}
          testID="invoice-import-number"
        />
        <DateField
          label={t('purchasing.import.invoiceDate')}
          max={today}
          keyboardType="numbers-and-punctuation"
          value={invoice.date}
          onChangeText={(date) => onChange({ date })}
          testID="invoice-import-date"
        />
        <AppTextInput
          label={t('purchasing.import.invoiceTotal')}
          helper={t('purchasing.import.invoiceTotalHelper')}
          prefix="₹"
          keyboardType="decimal-pad"
          value={invoice.total}
          onChangeText={(total) => onChange({ total })}
          testID="invoice-import-total"
        />
      </FormGrid>
    </AppCard>
  );
}
