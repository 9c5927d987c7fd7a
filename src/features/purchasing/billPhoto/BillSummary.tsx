/*
 * Compares what was read from a bill with what the form could make of it, as a dialog of marked
 * rows. It is open as long as photo.justRead is set, and its rows come from that snapshot, so
 * later edits in the form don't change them. Only the right to offer new medicines also looks at
 * the form's present lines. Both follow-up actions close the summary before they call the parent.
 */
import { InlineBanner } from '@/components/feedback/InlineBanner';
import type { FormLines } from '@/components/forms/useFormLines';
import { ListGroup } from '@/components/lists/ListGroup';
import { ListRow } from '@/components/lists/ListRow';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { AppDialog } from '@/components/overlays/AppDialog';
import { useStore } from '@/data/useStore';
import { formatInr } from '@/format/money';
import { plainName } from '@/format/names';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import type { BillPhoto } from './BillPhoto';
import { billDate } from './billReading';
import { missingValues } from './linesFromBill';
import { newMedicines } from './newMedicine';
import { shortDate } from '../dateTexts';
import type { ReceiptFormLine } from '../receiptForm/receiptLine';

interface BillSummaryProps {
  photo: BillPhoto;
  lines: FormLines<ReceiptFormLine>;
  /** Offered when the bill names medicines that the catalogue lacks. */
  onAddNew: () => void;
  /** Offered when the bill's supplier is none of ours. */
  onAddSupplier: () => void;
}

/** Shows what was read from the photo of a bill, and what the form still needs. */
export function BillSummary({ photo, lines: formLines, onAddNew, onAddSupplier }: BillSummaryProps) {
  const t = useT();
  const { can } = useAuth();
  // The hook stands left of &&, so it runs on every render; behind can() it would be skipped for
  // users without the right. It looks at the present lines, because the medicines may have been
  // added since the photo was read.
  const mayAdd =
    useStore(formLines, (state) => newMedicines(state.lines).length > 0) && can('catalog.manage');
  const { justRead, closeSummary: close, newSupplier } = photo;
  // Has to come after the hooks above, as justRead changes between null and a reading while this
  // component stays mounted.
  if (!justRead) return null;

  // These lines are the ones made from the bill, not the form's present ones, which are called
  // formLines here.
  const { reading, supplier, otherSupplier, lines } = justRead;
  const { supplierName, invoiceNumber, total } = reading;
  const invoiceDate = billDate(reading);
  const count = countNew(lines);
  const notRead = t('purchasing.billPhoto.notRead');
  // Can be false while count is 0: a line with fromBill.search has no product but isn't counted as
  // new. The status row is left out then. For a bill without lines, every() gives true.
  const areAllKnown = lines.every(({ product }) => product);
  // Empty when no name was read, so that the description falls through to notRead. Where the
  // form's supplier is fixed and differs, the bare name is shown and the banner below explains it.
  const unknownSupplier =
    supplierName && t('purchasing.billPhoto.supplierNotListed', { supplier: supplierName });
  // Closing clears justRead, so the summary is gone before the parent opens the next step.
  const addMedicines = () => {
    close();
    onAddNew();
  };

  return (
    <AppDialog
      visible
      scroll
      icon="text-box-check-outline"
      title={t('purchasing.billPhoto.title')}
      cancelLabel={t('purchasing.billPhoto.close')}
      confirmLabel={t('purchasing.billPhoto.addNew')}
      onConfirm={count > 0 && mayAdd ? addMedicines : undefined}
      onDismiss={close}
      confirmTestID="bill-summary-add-new"
      cancelTestID="bill-summary-close"
      testID="bill-summary"
    >
      {reading.readBy === 'ai' && (
        <InlineBanner icon="creation" message={t('purchasing.billPhoto.readByAi')} testID="bill-summary-ai" />
      )}
      <ListGroup>
        <ListRow
          title={t('purchasing.billPhoto.supplier')}
          description={supplier?.name || (otherSupplier ? supplierName : unknownSupplier) || notRead}
          leading={mark(supplier !== null && !otherSupplier)}
          descriptionLines={3}
          testID="bill-summary-supplier"
        />
      </ListGroup>
      {otherSupplier && (
        <InlineBanner
          tone="warning"
          message={t('purchasing.billPhoto.otherSupplier', { supplier: otherSupplier })}
          testID="bill-summary-supplier-other"
        />
      )}
      {newSupplier && can('suppliers.manage') && (
        <InlineBanner
          tone="warning"
          icon="truck-plus-outline"
          message={t('purchasing.billPhoto.addSupplierHint')}
          action={{
            label: t('purchasing.billPhoto.addSupplier'),
            onPress: () => {
              close();
              onAddSupplier();
            },
            testID: 'bill-summary-add-supplier',
          }}
          testID="bill-summary-supplier-new"
        />
      )}
      <ListGroup>
        <ListRow
          title={t('purchasing.billPhoto.invoiceNumber')}
          description={invoiceNumber || notRead}
          leading={mark(Boolean(invoiceNumber))}
          testID="bill-summary-number"
        />
        <ListRow
          title={t('purchasing.billPhoto.invoiceDate')}
          description={invoiceDate ? shortDate(invoiceDate) : notRead}
          leading={mark(Boolean(invoiceDate))}
          testID="bill-summary-date"
        />
        <ListRow
          title={t('purchasing.billPhoto.total')}
          description={total == null ? notRead : formatInr(total)}
          leading={mark(total != null)}
          testID="bill-summary-total"
        />
      </ListGroup>
      <SectionHeader title={t('purchasing.billPhoto.lines', { count: lines.length })} />
      <ListGroup testID="bill-summary-lines">
        {lines.map((line, index) => (
          <BillLine key={index} line={line} testID={`bill-summary-line-${index}`} />
        ))}
      </ListGroup>
      {/* Where somebody has to choose a product, its line says so. */}
      {(count > 0 || areAllKnown) && (
        <ListRow
          title={
            count > 0 ? t('purchasing.billPhoto.statusNew', { count }) : t('purchasing.billPhoto.statusDone')
          }
          titleLines={3}
          leading={mark(areAllKnown)}
          testID="bill-summary-status"
        />
      )}
    </AppDialog>
  );
}

/**
 * The "as const" keeps the tones as literal types; as plain strings they would be too wide for a
 * prop that lists its tones.
 */
function mark(isComplete: boolean) {
  return isComplete
    ? { icon: 'check-circle', tone: 'green' as const }
    : { icon: 'alert-circle-outline', tone: 'rose' as const };
}

/** A medicine that came in several batches is one. */
function countNew(lines: readonly ReceiptFormLine[]): number {
  // A line with fromBill.search is left out: its row says that it resembles one of ours, and
  // somebody chooses the product.
  const unknown = lines.filter(({ product, fromBill }) => !product && !fromBill?.search);
  // Lines without a usable name fall back to their index, so each counts by itself. Two batches of
  // "Cough Syrup" and two nameless lines give the keys name, name, 2 and 3, which makes 3. Without
  // the index, both nameless lines would collapse into one.
  return new Set(unknown.map(({ fromBill }, index) => plainName(fromBill?.name) || index)).size;
}

function BillLine({ line, testID }: { line: ReceiptFormLine; testID: string }) {
  const t = useT();
  const { product, fromBill, batchNumber, expiry, quantity, mrp } = line;
  // The line is marked complete only with a product and an empty list here; a known product that
  // lacks a value still gets the alert icon.
  const missing = missingValues(line);
  // Empty values stay in the list as empty strings and are filtered out before joining, so a line
  // with just a batch and a quantity shows two parts and one dot between them.
  const values = [
    batchNumber && `${t('purchasing.billPhoto.batch')} ${batchNumber}`,
    expiry && `${t('purchasing.billPhoto.expiry')} ${expiry}`,
    quantity && `${t('purchasing.billPhoto.quantity')} ${quantity}`,
    mrp && `MRP ${formatInr(Number(mrp))}`,
  ];
  // What missingValues returns doubles as the end of a translation key, so a new kind of value
  // needs a text under purchasing.billPhoto as well.
  const fields = missing.map((value) => t(`purchasing.billPhoto.${value}`)).join(', ');
  const unknown = fromBill?.search ? 'purchasing.billPhoto.lineLikeOurs' : 'purchasing.billPhoto.newMedicine';
  // With a product, the note names the missing fields, or is empty when there are none. Without
  // one, it tells a likely match from a new medicine.
  const note = product ? fields && t('purchasing.billPhoto.missing', { fields }) : t(unknown);
  return (
    <ListRow
      title={product?.name ?? (fromBill?.name || t('purchasing.billPhoto.notRead'))}
      description={values.filter(Boolean).join(' · ')}
      meta={note}
      leading={mark(product !== null && missing.length === 0)}
      testID={testID}
    />
  );
}
