/*
 * Enters a supplier's bill or corrects a stored draft of it. The outer component loads the data
 * and the inner one holds the form, whose state lives in two places: `useDraft` has the invoice
 * fields and the `lines` store has the lines. Save checks both, sends them as one request, and
 * leaves the screen only when a receipt comes back. A photo of the bill and the product picker
 * write into the same two places, so totals, faults and the leave guard follow whoever made the
 * change.
 */
import { useState } from 'react';

import { ApiError } from '@/api/ApiError';
import { formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { FormError } from '@/components/feedback/FormError';
import { InfoNote } from '@/components/feedback/InfoNote';
import { InlineBanner } from '@/components/feedback/InlineBanner';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { useLeaveGuard } from '@/components/fields/useLeaveGuard';
import { AddRowButton } from '@/components/forms/AddRowButton';
import { FormLines } from '@/components/forms/FormLines';
import { areLinesChanged, useFormLines, useSavedLines } from '@/components/forms/useFormLines';
import { SplitColumns } from '@/components/layout/Columns';
import { ScreenContainer } from '@/components/layout/ScreenContainer';
import { StickyActionBar } from '@/components/layout/StickyActionBar';
import { useTwoColumns } from '@/components/layout/useTwoColumns';
import { DataScreen } from '@/components/states/DataScreen';
import { outcomeOf } from '@/data/outcomeOf';
import { useDraft } from '@/data/useDraft';
import { useScreenData } from '@/data/useScreenData';
import { useStore } from '@/data/useStore';
import type { SupplierSummary } from '@/features/suppliers/supplier';
import { todayIst } from '@/format/dates';
import { useT } from '@/i18n/useLanguage';
import { leaveForm } from '@/navigation/leaveForm';
import type { ScreenProps } from '@/navigation/routes';
import { useHeaderTitle } from '@/navigation/useHeaderTitle';
import { useAuth } from '@/session/useAuth';

import { InvoiceCard, type WantedField } from './InvoiceCard';
import { BriefTotals, LiveTotals } from './LiveTotals';
import { useProductChoice } from './ProductChoice';
import {
  faultsOf,
  loadForm,
  newInvoice,
  requestOf,
  type InvoiceFaults,
  type InvoiceFields,
  type ReceiptFormData,
} from './receiptFields';
import { blankLine, fieldOf, LINE_KIND, MOST_OPEN_LINES, problemsOf } from './receiptLine';
import { ReceiptLineCard } from './ReceiptLineCard';
import { useBillPhoto } from '../billPhoto/BillPhoto';
import { BillSummary } from '../billPhoto/BillSummary';
import { NewMedicines } from '../billPhoto/NewMedicines';
import { createReceipt, saveReceipt } from '../receipts/goodsReceipt';

/** Enters a supplier's bill as a draft, or corrects one. */
export function ReceiptFormScreen({ navigation, route }: ScreenProps<'ReceiptForm'>) {
  const t = useT();
  const { api, branch } = useAuth();
  // Without a branch its ID is passed as an empty string. The route's parameters decide what is
  // loaded: a receipt by `id`, the order by `orderId`, or neither for a blank bill.
  const form = useScreenData(() => loadForm(api, branch?.branchId ?? '', route.params));
  const isEditing = Boolean(route.params?.id);
  useHeaderTitle(navigation, t('purchasing.receiptForm.editTitle'), isEditing);

  // The form is mounted only with data in hand, so its initial state can be taken from `loaded`
  // without a case for null.
  if (!form.data) {
    return <DataScreen testID="receipt-form-screen" query={form} skeleton="form" maxWidth="form" />;
  }
  // An added supplier is appended to the loaded data itself, so the form can find it by ID without
  // loading everything again.
  return (
    <ReceiptForm
      loaded={form.data}
      loadedAt={form.loadedAt}
      reload={form.reload}
      onSupplierAdded={(supplier) =>
        form.setData((data) => data && { ...data, suppliers: [...data.suppliers, supplier] })
      }
      navigation={navigation}
      route={route}
    />
  );
}

interface ReceiptFormProps extends ScreenProps<'ReceiptForm'> {
  /**
   * May be replaced while the user types, by a reload or an added supplier. What has been typed is
   * kept apart from it, in the draft and the lines.
   */
  loaded: ReceiptFormData;
  loadedAt: Date | null;
  reload: () => Promise<unknown>;
  /** A supplier that the bill has brought. */
  onSupplierAdded: (supplier: SupplierSummary) => void;
}

function ReceiptForm({ loaded, loadedAt, reload, onSupplierAdded, navigation, route }: ReceiptFormProps) {
  const t = useT();
  const { api, branch } = useAuth();
  const { show } = useSnackbar();
  const isWide = useTwoColumns();
  // Starts from the loaded invoice, or from a new one dated today in India when nothing was
  // loaded.
  const draft = useDraft(loaded.initial, (known) => known?.invoice ?? newInvoice(todayIst()), {
    reload,
    maybeSaved: t('purchasing.receiptForm.maybeSaved'),
    // Names the bill by supplier and number, as in `receipt s1 MD/9`; spaces around the number
    // make no difference. A stored receipt gets an empty text, since its own ID tells which one it
    // is.
    about: ({ supplierId, invoiceNumber }) =>
      loaded.initial?.edited ? '' : `receipt ${supplierId} ${invoiceNumber.trim()}`,
    secondOne: 'mistaken',
  });
  // From here on `initial` is the draft's base and not `loaded.initial`, so lines, order and
  // request refer to the same state as the invoice fields.
  const { base: initial, fields: invoice, change } = draft;
  const { run, busy, error } = draft.save;
  // Filled by Save, so a bill that is still being typed isn't marked as faulty from the start.
  const [faults, setFaults] = useState<InvoiceFaults>({});
  const [isFolded, setIsFolded] = useState(false);
  // Carries a counter beside the field, so that asking twice for the same field still gives a new
  // value and the card can react again.
  const [wanted, setWanted] = useState<WantedField | null>(null);
  /** Somebody has received all of the order, or closed it, while this bill was typed. */
  const [hasOrderEnded, setHasOrderEnded] = useState(false);
  // Once the order has ended, this one null takes its number off the card and its ID out of the
  // next request.
  const order = hasOrderEnded ? null : initial?.order;

  // A loaded bill without lines gets a blank one too, so there is a line to type in.
  const lines = useFormLines(
    () => (initial?.lines.length ? initial.lines : [blankLine()]),
    initial?.edited ? MOST_OPEN_LINES : undefined,
  );
  // What is still to come of an order changes while its bill is typed; the bill doesn't.
  useSavedLines(lines, initial?.edited ? initial.lines : undefined, { reload, ...LINE_KIND });
  const { pickFor, addLine, goOnAfter, picker } = useProductChoice(lines);
  // Returns a plain number, so typing that leaves the count alone needs no new render for it. Two
  // lines with 2 and 1 problems give 3.
  const linesAtFault = useStore(lines, (state) =>
    state.lines.reduce((count, { key }) => count + Object.keys(state.problems[key] ?? {}).length, 0),
  );
  const atFault = Object.keys(faults).length + linesAtFault;
  // Either half is enough: changed lines or changed invoice fields make the leave guard ask.
  const isChanged = useStore(lines, areLinesChanged) || draft.isChanged;
  const { allowLeave, leaveDialog } = useLeaveGuard(navigation, isChanged);
  const { sellOn, sellOff, supplierTotal } = invoice;

  const supplier = loaded.suppliers.find(({ id }) => id === invoice.supplierId);
  // A supplier counts as unregistered only when one is chosen and found without a GSTIN. While
  // none is chosen, the totals don't assume that GST is zero.
  const totals = {
    lines,
    printedTotal: supplierTotal,
    isUnregistered: supplier !== undefined && !supplier.gstin,
  };

  const photo = useBillPhoto({
    lines,
    invoice,
    onChange: change,
    suppliers: loaded.suppliers,
    loadedAt,
    onAdded: onSupplierAdded,
    fixedSupplier: initial && { id: invoice.supplierId, name: initial.supplierName, gstin: null },
    // Unfolds the invoice card, since the user now has to type what the photo didn't bring.
    onFailed: () => setIsFolded(false),
    navigation,
  });

  // Takes the faults as an argument because Save calls it right after `setFaults`, when the state
  // of this render still holds the old ones. The invoice comes first; the lines get their turn
  // once it has no fault.
  const showProblem = (ofInvoice: InvoiceFaults) => {
    const [field] = Object.keys(ofInvoice) as (keyof InvoiceFields)[];
    if (!field) return lines.showProblem();
    // A folded card has to open first, or the wanted field wouldn't be in sight.
    setIsFolded(false);
    setWanted((last) => ({ field, times: (last?.times ?? 0) + 1 }));
  };

  const save = async () => {
    const found = faultsOf(invoice, todayIst());
    // Runs even if the invoice has faults already, so that one press of Save marks everything that
    // is missing.
    const areLinesGood = lines.check((line) => problemsOf(line, invoice));
    setFaults(found);
    if (!areLinesGood || Object.keys(found).length > 0) return showProblem(found);

    // The key goes along only when a receipt is created, where a repeated request could book the
    // bill twice. A correction is sent with `initial.edited`, the state it is based on.
    const saved = await run(async (idempotencyKey) => {
      const sending = lines.send((all) => {
        const request = requestOf(branch?.branchId ?? '', invoice, all, order?.id);
        return initial?.edited
          ? saveReceipt(api, initial.edited, request)
          : createReceipt(api, request, idempotencyKey);
      }, fieldOf);
      const { result, failure } = await outcomeOf(() => sending);
      if (!failure) return result;
      // Remembered before the failure is thrown on: the error still reaches the user, and the next
      // press of Save sends the same bill without the order.
      if (failure instanceof ApiError && failure.code === 'purchase_order.not_open') setHasOrderEnded(true);
      throw failure;
    });
    // Without a saved receipt the form stays open with all that was typed.
    if (!saved) return;
    photo.end();
    show(t('purchasing.receiptForm.saved'), { tone: 'success' });
    // Has to come before leaving. The form still counts as changed, so the guard would otherwise
    // ask about work that has just been saved.
    allowLeave();
    const { routes, index } = navigation.getState();
    // The screen under this one, or undefined if the form is the first of the stack.
    const below = routes[index - 1]?.name;
    // The receipt is there already, on its own page or beside the list.
    if (initial?.edited && (below === 'Receipts' || below === 'ReceiptDetail'))
      leaveForm({ navigation, route });
    else leaveForm({ navigation, route }, 'ReceiptDetail', { id: saved.id });
  };

  return (
    <ScreenContainer
      testID="receipt-form-screen"
      maxWidth="splitForm"
      footer={
        <StickyActionBar collapseOnKeyboard summary={<BriefTotals {...totals} />}>
          <AppButton
            icon="content-save-outline"
            title={t('purchasing.receiptForm.save')}
            loading={busy}
            onPress={() => void save()}
            testID="receipt-save"
          />
        </StickyActionBar>
      }
    >
      <FormError message={formMessage(error)} />
      {hasOrderEnded && <InfoNote tone="warning">{t('purchasing.receiptForm.orderEnded')}</InfoNote>}
      {atFault > 0 && (
        <InlineBanner
          tone="error"
          message={t('purchasing.receiptForm.needAttention', { count: atFault })}
          action={{
            label: t('purchasing.receiptForm.show'),
            // Works on the faults of the last Save; with none on the invoice it leads to the
            // lines.
            onPress: () => showProblem(faults),
            testID: 'receipt-errors-show',
          }}
          testID="receipt-errors"
        />
      )}
      <InfoNote compact>{t('purchasing.receiptForm.ratesBeforeGst')}</InfoNote>
      <SplitColumns
        shares={[2, 3]}
        left={
          <>
            <InvoiceCard
              invoice={invoice}
              onChange={change}
              faults={faults}
              isFolded={isFolded}
              onFold={setIsFolded}
              wanted={wanted}
              suppliers={loaded.suppliers}
              locations={loaded.locations}
              lockedSupplier={initial?.supplierName}
              orderNumber={order?.number}
              photo={photo}
            />
            {isWide && <LiveTotals {...totals} />}
          </>
        }
        right={
          <>
            <FormLines
              lines={lines}
              removedText={(_line, position) => t('purchasing.receiptForm.lineRemoved', { line: position })}
            >
              {(tools) => (
                <ReceiptLineCard
                  {...tools}
                  lines={lines}
                  sellOn={sellOn}
                  sellOff={sellOff}
                  onChooseProduct={pickFor}
                  onDone={goOnAfter}
                  onAddMedicine={photo.addMedicine}
                />
              )}
            </FormLines>
            <AddRowButton
              title={t('purchasing.receiptForm.addLine')}
              onPress={addLine}
              testID="receipt-add-line"
            />
          </>
        }
      />
      {picker}
      <BillSummary
        photo={photo}
        lines={lines}
        onAddNew={() => photo.setIsAddingMedicines(true)}
        onAddSupplier={photo.addSupplier}
      />
      <NewMedicines photo={photo} lines={lines} invoice={invoice} supplierName={supplier?.name} />
      {leaveDialog}
    </ScreenContainer>
  );
}
