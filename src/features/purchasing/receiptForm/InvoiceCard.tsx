/*
 * Edits the head of a supplier's bill in a card that folds down to a one-line summary. The card
 * keeps no values of its own: invoice, faults and the folded state come from the parent, and edits
 * go back as partial changes through onChange. A wish in wanted scrolls the card into view and
 * then focuses the field. The form inputs are therefore registered in the outer component, which
 * stays mounted, while Fields comes and goes with the folding.
 */
import { useEffect, useRef } from 'react';
import { View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { InfoNote } from '@/components/feedback/InfoNote';
import { InlineBanner } from '@/components/feedback/InlineBanner';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { DateField } from '@/components/fields/DateField';
import { SelectField } from '@/components/fields/SelectField';
import { SwitchRow } from '@/components/fields/SwitchRow';
import { useFormInputs } from '@/components/fields/useFieldFaults';
import { FormGrid } from '@/components/layout/FormGrid';
import { scrollToTop } from '@/components/layout/useReveal';
import { useScreenLayout } from '@/components/layout/useScreenLayout';
import { useReducedMotion } from '@/components/motion/useMotion';
import type { Location } from '@/features/stock/locations/location';
import { locationOption } from '@/features/stock/locations/locationTexts';
import type { SupplierSummary } from '@/features/suppliers/supplier';
import { todayIst } from '@/format/dates';
import { formatInr } from '@/format/money';
import { parseDecimal } from '@/format/typed';
import { useNow } from '@/format/useNow';
import { useT } from '@/i18n/useLanguage';
import { whenDrawn } from '@/platform/whenDrawn';
import { useAuth } from '@/session/useAuth';

import type { InvoiceFaults, InvoiceFields } from './receiptFields';
import { BillPhotoButton, type BillPhoto } from '../billPhoto/BillPhoto';
import { shortDate } from '../dateTexts';

/** A field to scroll to. `times` counts the wishes, so that the same field can be wanted again. */
export interface WantedField {
  field: keyof InvoiceFields;
  /**
   * The effect runs for a new object, so a repeated wish has to come as a new WantedField; raising
   * the count in place would go unnoticed.
   */
  times: number;
}

interface InvoiceCardProps {
  invoice: InvoiceFields;
  /**
   * Receives just the fields that changed, for example { supplierId }, so the parent has to merge
   * them into the invoice it holds.
   */
  onChange: (changes: Partial<InvoiceFields>) => void;
  faults: InvoiceFaults;
  /**
   * Owned by the parent, which has to answer onFold by passing the new value back; the card
   * doesn't fold by itself.
   */
  isFolded: boolean;
  onFold: (isFolded: boolean) => void;
  wanted: WantedField | null;
  suppliers: readonly SupplierSummary[];
  locations: readonly Location[];
  /** Whose bill it is, when that can't be changed any more. */
  lockedSupplier: string | undefined;
  orderNumber: string | undefined;
  photo: BillPhoto;
}

/** The head of a supplier's bill: from whom, its number, day and total, and where the goods go. */
export function InvoiceCard({ isFolded, onFold, wanted, ...fields }: InvoiceCardProps) {
  const t = useT();
  const { scrollRef } = useScreenLayout();
  const reduced = useReducedMotion();
  // Marks what to scroll to. The View around the card has collapsable={false} because Android may
  // otherwise leave out a view that draws nothing, and the ref would have no native view to
  // measure.
  const frame = useRef<View>(null);
  // Kept here and passed down, because the effect below needs it to focus a field that Fields
  // renders.
  const inputs = useFormInputs<keyof InvoiceFields>();

  // Scrolls first and focuses once the screen is drawn, so the field is there to take the focus. A
  // folded card renders no fields and this effect doesn't unfold it, so whoever sets wanted has to
  // see to isFolded too. With reduced motion the scroll isn't animated.
  useEffect(() => {
    if (!wanted) return;
    scrollToTop(scrollRef, frame, !reduced);
    // What whenDrawn returns becomes the effect's cleanup, which React runs before the next wish
    // is handled and when the card goes away.
    return whenDrawn(() => inputs.focus(wanted.field));
  }, [wanted, inputs, scrollRef, reduced]);

  const { invoice, suppliers, lockedSupplier } = fields;
  // Can be null or NaN, and both keep the total out of the summary. The test names these two
  // instead of checking for truth, so a total of 0 is still shown.
  const total = parseDecimal(invoice.supplierTotal);
  // Parts that are undefined, empty or false fall out, so no separator is left dangling. The
  // supplier 'Konkan' and the number ' A-12 ' begin the line as 'Konkan · A-12', followed by the
  // date and total if there are any. A locked supplier's name goes before the lookup by id, and
  // with no parts at all the subtitle says that nothing was entered.
  const summary = [
    lockedSupplier ?? suppliers.find(({ id }) => id === invoice.supplierId)?.name,
    invoice.invoiceNumber.trim(),
    shortDate(invoice.invoiceDate),
    total !== null && !Number.isNaN(total) && formatInr(total),
  ].filter(Boolean);

  return (
    <View ref={frame} collapsable={false}>
      <AppCard
        icon="receipt-text-outline"
        title={t('purchasing.receiptForm.invoice')}
        subtitle={isFolded ? summary.join(' · ') || t('purchasing.receiptForm.nothingEntered') : undefined}
        actions={
          <AppButton
            variant="text"
            size="sm"
            title={t(isFolded ? 'purchasing.receiptForm.edit' : 'purchasing.receiptForm.done')}
            accessibilityLabel={t(
              isFolded ? 'purchasing.receiptForm.editInvoice' : 'purchasing.receiptForm.doneInvoice',
            )}
            onPress={() => onFold(!isFolded)}
            testID={isFolded ? 'receipt-invoice-edit' : 'receipt-invoice-done'}
          />
        }
      >
        {!isFolded && <Fields {...fields} inputs={inputs} />}
      </AppCard>
    </View>
  );
}

/**
 * Leaves out the three props that the outer card handles itself, so a prop added to
 * InvoiceCardProps reaches Fields without further wiring.
 */
interface FieldsProps extends Omit<InvoiceCardProps, 'isFolded' | 'onFold' | 'wanted'> {
  inputs: ReturnType<typeof useFormInputs<keyof InvoiceFields>>;
}

/**
 * Mounted only while the card is unfolded. What was typed survives folding because it lives in the
 * parent's invoice. Turning sellOn off hides the sellOff field but sends { sellOn } alone, so its
 * text isn't cleared here.
 */
function Fields({
  invoice,
  onChange,
  faults,
  suppliers,
  locations,
  lockedSupplier,
  orderNumber,
  photo,
  inputs,
}: FieldsProps) {
  const t = useT();
  // The right to manage suppliers opens both ways to add one: from the supplier field, and from
  // the banner about a new supplier.
  const { can } = useAuth();
  const { newSupplier, addSupplier, addNamedSupplier } = photo;
  const today = todayIst(useNow());
  // True when the chosen supplier is in the list and has no gstin. With nobody chosen, or a
  // supplier that isn't in the list, no entry matches and the hint stays away.
  const isUnregistered = suppliers.some(({ id, gstin }) => id === invoice.supplierId && !gstin);
  // Ties an input to one text field of the invoice: its value, its fault and its change. Amounts
  // stay text while they are typed, so a half-finished '1250.' isn't rewritten. Where inputs.field
  // is spread after it, props of the same name from there win; its second argument names the field
  // that follows, from invoiceNumber to supplierTotal to invoiceDate.
  const text = (name: 'invoiceNumber' | 'supplierTotal' | 'invoiceDate' | 'notes' | 'sellOff') => ({
    value: invoice[name],
    error: faults[name],
    // The computed key makes a change of one field, such as { notes: 'two boxes' }, and leaves the
    // others to the parent's merge.
    onChangeText: (typed: string) => onChange({ [name]: typed }),
  });

  return (
    <>
      <BillPhotoButton {...photo} />
      {orderNumber && (
        <InfoNote compact>{t('purchasing.receiptForm.againstOrder', { number: orderNumber })}</InfoNote>
      )}
      <FormGrid>
        <FormGrid.Full>
          <SelectField
            label={t('purchasing.receiptForm.supplier')}
            value={invoice.supplierId}
            valueLabel={lockedSupplier}
            options={suppliers.map(({ id, name }) => ({ value: id, label: name }))}
            onChange={(supplierId) => onChange({ supplierId })}
            error={faults.supplierId}
            helper={isUnregistered ? t('purchasing.receiptForm.unregistered') : undefined}
            disabled={lockedSupplier !== undefined}
            onCreate={
              can('suppliers.manage')
                ? {
                    label: (name) => t('catalog.form.addTyped', { name }),
                    firstLabel: t('purchasing.billPhoto.addSupplier'),
                    onPress: addNamedSupplier,
                  }
                : undefined
            }
            testID="receipt-supplier"
          />
          {newSupplier && (
            <InlineBanner
              tone="warning"
              message={t('purchasing.billPhoto.supplierNew', { supplier: newSupplier.name })}
              action={
                can('suppliers.manage')
                  ? {
                      label: t('purchasing.billPhoto.addSupplier'),
                      onPress: addSupplier,
                      testID: 'receipt-add-supplier',
                    }
                  : undefined
              }
              testID="receipt-supplier-new"
            />
          )}
        </FormGrid.Full>
        <AppTextInput
          label={t('purchasing.receiptForm.invoiceNumber')}
          autoCapitalize="characters"
          autoCorrect={false}
          {...text('invoiceNumber')}
          {...inputs.field('invoiceNumber', 'supplierTotal')}
          testID="receipt-invoice-number"
        />
        <AppTextInput
          label={t('purchasing.receiptForm.invoiceTotal')}
          helper={t('purchasing.receiptForm.invoiceTotalHelper')}
          prefix="₹"
          keyboardType="decimal-pad"
          {...text('supplierTotal')}
          {...inputs.field('supplierTotal', 'invoiceDate')}
          testID="receipt-invoice-total"
        />
        <DateField
          label={t('purchasing.receiptForm.invoiceDate')}
          max={today}
          keyboardType="numbers-and-punctuation"
          {...text('invoiceDate')}
          {...inputs.field('invoiceDate')}
          testID="receipt-invoice-date"
        />
        <SelectField
          label={t('purchasing.receiptForm.receiveInto')}
          value={invoice.locationId}
          options={[
            { value: '', label: t('purchasing.receiptForm.defaultLocation') },
            ...locations.map(locationOption),
          ]}
          onChange={(locationId) => onChange({ locationId })}
          testID="receipt-location"
        />
        <FormGrid.Full>
          <AppTextInput
            multiline
            label={t('purchasing.receiptForm.notes')}
            {...text('notes')}
            testID="receipt-notes"
          />
        </FormGrid.Full>
        <FormGrid.Full>
          <SwitchRow
            label={t('purchasing.receiptForm.sellOn')}
            description={t('purchasing.receiptForm.sellOnHelp')}
            value={invoice.sellOn}
            onValueChange={(sellOn) => onChange({ sellOn })}
            testID="receipt-sell-on"
          />
        </FormGrid.Full>
        {invoice.sellOn && (
          <AppTextInput
            label={t('purchasing.receiptForm.sellOff')}
            helper={t('purchasing.receiptForm.sellOffHelper')}
            suffix="%"
            keyboardType="decimal-pad"
            {...text('sellOff')}
            {...inputs.field('sellOff')}
            testID="receipt-sell-off"
          />
        )}
      </FormGrid>
    </>
  );
}
