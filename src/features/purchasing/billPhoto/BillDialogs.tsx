/*
 * Follows the reading of a bill photo with up to two dialogs: the summary, and the form for
 * medicines that the lines name but have no product for. Which one shows depends on state held in
 * the photo object, while the medicines are derived from the form's lines. Confirming sends them
 * through addMedicines and ends with a single snackbar.
 */
import { useSnackbar } from '@/components/feedback/useSnackbar';
import type { FormLines } from '@/components/forms/useFormLines';
import { useStore } from '@/data/useStore';
import { isIsoDate, todayIst } from '@/format/dates';
import { firstNames } from '@/format/words';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import { addMedicines, type MedicineRules, type RateSource } from './addMedicines';
import { BillSummary } from './BillSummary';
import { newMedicines, type NewMedicineItem } from './newMedicine';
import { NewMedicines } from './NewMedicines';
import type { BillPhoto } from './useBillPhoto';
import type { InvoiceFields } from '../receiptForm/invoiceFields';
import type { ReceiptFormLine } from '../receiptForm/receiptLine';

interface BillDialogsProps {
  photo: BillPhoto;
  lines: FormLines<ReceiptFormLine>;
  invoice: InvoiceFields;
  supplierName: string | undefined;
}

/** What comes after a photo was read: what it said, and adding what is new to us. */
export function BillDialogs({ photo, lines, invoice, supplierName }: BillDialogsProps) {
  const t = useT();
  const { api, can, user } = useAuth();
  const { show } = useSnackbar();
  const items = useStore(lines, (state) => newMedicines(state.lines));
  const { summary, setSummary, newSupplier, addSupplier, isAddingMedicines, setIsAddingMedicines } = photo;
  // Needs the right as well as something to add; otherwise the summary gets no onAddNew handler.
  const canAddMedicines = can('catalog.manage') && items.length > 0;

  /** These words stay in the tax master, whatever language its next reader has. */
  const rateSource = (): RateSource => {
    const today = todayIst();
    const { invoiceDate, invoiceNumber } = invoice;
    // Number "A-17" and supplier "City Traders" give "Supplier bill A-17 (City Traders)"; with
    // neither it reads "Supplier bill (no number)".
    const source = `Supplier bill ${invoiceNumber || '(no number)'}${supplierName ? ` (${supplierName})` : ''}`;
    // ISO dates sort as text, so <= compares them by day. With today at 2025-04-10, a bill of
    // 2025-04-08 counts from its own date, while one of 2025-04-12 or an unreadable date counts
    // from today.
    return {
      effectiveFrom: isIsoDate(invoiceDate) && invoiceDate <= today ? invoiceDate : today,
      sourceReference: source.slice(0, 200),
      verifiedBy: (user?.displayName || user?.username || 'Staff').slice(0, 100),
      verifiedOn: today,
    };
  };

  const add = async (added: NewMedicineItem[], rules: MedicineRules) => {
    // Without the settings right the medicines are still added, but with null for the rates.
    const rates = can('settings.manage') ? rateSource() : null;
    const codes = await addMedicines(added, rules, { api, lines, rates });
    setIsAddingMedicines(false);
    setSummary(null);
    const count = added.length;
    // Read from the store after the wait, since the lines of this render date from before the
    // adding.
    const products = lines.get().lines.map(({ product }) => product);
    // Looks at every line with a product, not just the added ones; the Set below names a product
    // of several batches once.
    const withoutCode = products.flatMap((product) => (product && !product.hsnCode ? [product.name] : []));
    if (withoutCode.length > 0) {
      const text = t('purchasing.billPhoto.addedWithoutHsn', {
        count,
        names: firstNames([...new Set(withoutCode)]),
        filter: t('catalog.list.filterHsn'),
      });
      return show(text, { tone: 'warning' });
    }
    show(
      codes.length > 0
        ? t('purchasing.billPhoto.addedWithHsn', { count, codes: codes.join(', ') })
        : t('purchasing.billPhoto.added', { count }),
      { tone: 'success' },
    );
  };

  return (
    <>
      {summary && (
        <BillSummary
          summary={summary}
          onClose={() => setSummary(null)}
          onAddNew={
            canAddMedicines
              ? () => {
                  // The summary goes first, so that the two dialogs don't stand open together.
                  setSummary(null);
                  setIsAddingMedicines(true);
                }
              : undefined
          }
          onAddSupplier={
            newSupplier && can('suppliers.manage')
              ? () => {
                  setSummary(null);
                  addSupplier();
                }
              : undefined
          }
        />
      )}
      {isAddingMedicines && items.length > 0 && (
        <NewMedicines items={items} onAdd={add} onDismiss={() => setIsAddingMedicines(false)} />
      )}
    </>
  );
}
