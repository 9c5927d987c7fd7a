/*
 * Takes a user from a supplier's invoice file to a draft receipt, for those who may create
 * purchases and have a branch. The suppliers are loaded before the form is mounted; the form then
 * joins the typed head and the mapped file into one request on every render. That request is first
 * checked and then imported, and the answer to it decides whether the screen shows matched lines,
 * problems to fix, products to add or a link to an earlier receipt. Adding products changes the
 * catalogue and not the request, so it has to start a fresh check.
 */
import { useState } from 'react';

import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { InlineBanner } from '@/components/feedback/InlineBanner';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { DateField } from '@/components/fields/DateField';
import { SelectField } from '@/components/fields/SelectField';
import { FormGrid } from '@/components/layout/FormGrid';
import { DataScreen } from '@/components/states/DataScreen';
import { LockedScreen } from '@/components/states/LockedScreen';
import { useScreenData } from '@/data/useScreenData';
import { groupProblems, type ProblemGroup } from '@/devices/imports/importProblem';
import type { WayOut } from '@/devices/imports/ImportResult';
import { ImportScreen } from '@/devices/imports/ImportScreen';
import { useCheckThenImport } from '@/devices/imports/useCheckThenImport';
import { useCsvImport } from '@/devices/imports/useCsvImport';
import { boxAndStrip } from '@/features/catalog/imports/packSizes';
import { fetchActiveSuppliers, type SupplierSummary } from '@/features/suppliers/supplier';
import { todayIst } from '@/format/dates';
import { parseDecimal } from '@/format/typed';
import { useNow } from '@/format/useNow';
import { useT } from '@/i18n/useLanguage';
import { leaveForm } from '@/navigation/leaveForm';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';

import { MatchedLines } from './MatchedLines';
import { NewProducts, useNewProducts } from './NewProducts';
import { isProductMissing } from './productProposals';
import {
  autoMapInvoice,
  buildInvoiceCsv,
  INVOICE_COLUMN_LABELS,
  INVOICE_COLUMNS,
  INVOICE_REQUIRED,
  missingIn,
  newInvoice,
  readInvoice,
  sendInvoice,
  type InvoiceHeadFields,
  type ReceiptImportRequest,
} from './supplierInvoice';

/** Makes a draft receipt of an invoice that a distributor sends as a file. */
export function InvoiceImportScreen(props: ScreenProps<'InvoiceImport'>) {
  const t = useT();
  const { branch, can } = useAuth();
  // Both conditions come before anything is loaded, so a locked user causes no request for
  // suppliers. The title below then tells the two cases apart: with the permission only the branch
  // is lacking, without it a branch would not help.
  if (branch && can('purchases.create')) return <LoadedImport {...props} branchId={branch.branchId} />;
  return (
    <LockedScreen
      title={t(
        can('purchases.create') ? 'purchasing.import.chooseBranchFirst' : 'purchasing.import.notAllowed',
      )}
      body={t('purchasing.import.lockedBody')}
      testID="invoice-import-locked"
    />
  );
}

interface ImportProps extends ScreenProps<'InvoiceImport'> {
  /**
   * Already known to exist, so nothing below has to deal with a missing branch.
   */
  branchId: string;
}

/**
 * Holds the form back until the suppliers are there. The form's state lives in the child, so
 * taking the child off the screen would lose what the user has typed.
 */
function LoadedImport(props: ImportProps) {
  const { api } = useAuth();
  const suppliers = useScreenData(() => fetchActiveSuppliers(api));
  return suppliers.data ? (
    <InvoiceImport {...props} suppliers={suppliers.data} />
  ) : (
    <DataScreen testID="invoice-import-screen" query={suppliers} skeleton="form" maxWidth="form" />
  );
}

interface LoadedImportProps extends ImportProps {
  suppliers: readonly SupplierSummary[];
}

/**
 * The form itself. The typed head is state here, the file and its mapping belong to the list, and
 * the answer belongs to the steps; everything else is derived from these three on each render.
 */
function InvoiceImport({ branchId, suppliers, navigation, route }: LoadedImportProps) {
  const t = useT();
  const { api, can } = useAuth();
  // One value for the starting invoice, the check of the date and the limit of the date field, so
  // they can't disagree about the day.
  const today = todayIst(useNow());
  // Only the first render's value counts. If the day changes while the form is open, the invoice
  // stays as typed.
  const [invoice, setInvoice] = useState(newInvoice(today));
  // The shared import hook does the reading and mapping, and these functions give it what is
  // particular to an invoice.
  const list = useCsvImport({
    read: readInvoice,
    autoMap: autoMapInvoice,
    build: buildInvoiceCsv,
    takesSheets: true,
  });
  const { file, mapping, built } = list;

  // Rebuilt on every render, and compared by content: an answer for SP/7 disappears when the
  // number becomes SP/70 and is back once it reads SP/7 again. The number is trimmed, so spaces
  // around it make no difference. A blank total is sent as null.
  const request: ReceiptImportRequest = {
    branchId,
    supplierId: invoice.supplierId,
    supplierInvoiceNumber: invoice.number.trim(),
    invoiceDate: invoice.date,
    fileName: file?.name ?? '',
    csv: built?.csv ?? '',
    supplierInvoiceTotal: parseDecimal(invoice.total),
  };
  // Runs the check and the import over the same request, so what is imported is what was checked.
  const steps = useCheckThenImport({
    file,
    mapping,
    request,
    // Stops a request before it is sent and names what the user still has to fill in. It needs
    // today to judge the date.
    missingIn: (given) => missingIn(given, mapping, today),
    send: (given, step) => sendInvoice(api, given, step),
  });
  // The answer is null until a check has come back for the request on screen.
  const { answer, check, forget, runImport, running } = steps;
  // Without an answer these defaults apply, so there are no errors and no lines either. An empty
  // error list alone therefore doesn't mean that the invoice was checked.
  const { errors = [], lines = [], alreadyImported = false, receiptId = null } = answer ?? {};

  // Called here and not inside the NewProducts component, because this screen needs the proposals
  // and the busy state as well.
  const products = useNewProducts({
    request,
    supplierName: suppliers.find(({ id }) => id === invoice.supplierId)?.name ?? '',
    list,
    answer,
    // The request is the same as before the products were made, so the old answer would still pass
    // as current. It is dropped first, and then the same invoice is checked again against the
    // larger catalogue.
    onCreated: () => {
      forget();
      void check();
    },
  });
  // The way to the catalogue import is offered only if no missing product can be completed on this
  // screen, for instance because the user may not manage the catalogue.
  const offersCatalogue = products.proposals.length === 0 && errors.some(isProductMissing);

  /** "10X10" is the same for all items of a supplier, whichever it means. */
  function waysOut({ problem: { column }, lines: asked }: ProblemGroup): WayOut[] {
    // Gives both readings of a pack such as 10X15, or nothing if the cell can't be read in both
    // ways.
    const written = (line: number) => boxAndStrip(list.cellOf(line, 'pack'));
    // One choice answers for all lines of the group, so it is offered only if each of them has
    // both readings.
    if (column !== 'pack' || !asked.every(written)) return [];
    return (['strip', 'box'] as const).map((counted) => {
      // Turns the chosen reading into a plain pack size: for 10X15, counting strips gives 15's.
      const answer = (line: number) => `${written(line)?.[counted]}'s`;
      return {
        label: t(counted === 'strip' ? 'purchasing.import.countsStrips' : 'purchasing.import.countsBoxes'),
        answer: answer(asked[0] ?? 0),
        // Passes the function and not the text shown above, which is an example from the first
        // line. Each line thus gets the answer that its own pack leads to.
        choose: () => list.setAnswer(asked, 'pack', answer),
      };
    });
  }

  // Leaves the form only when a receipt was really created and its id is known. In any other case
  // the user stays here with what was typed and with the answer.
  const createDraft = async () => {
    const done = await runImport();
    if (done?.created && done.receiptId) {
      leaveForm({ navigation, route }, 'ReceiptDetail', { id: done.receiptId });
    }
  };

  // The draft can be created only from an answer that has lines, has no errors and isn't about an
  // invoice imported before. The title counts groups of problems and not lines, so the same
  // question about ten lines counts once if they form one group.
  return (
    <ImportScreen
      name="invoice-import"
      list={list}
      steps={steps}
      waysOut={waysOut}
      isReady={!alreadyImported && errors.length === 0 && lines.length > 0}
      isBusy={products.busy}
      onImport={() => void createDraft()}
      columns={[
        {
          title: t('purchasing.import.columnsTitle'),
          fields: INVOICE_COLUMNS.map((column) => ({
            column,
            label: INVOICE_COLUMN_LABELS[column],
            required: INVOICE_REQUIRED.includes(column),
          })),
        },
      ]}
      texts={{
        note: t(can('catalog.manage') ? 'purchasing.import.noteManage' : 'purchasing.import.note'),
        choose: t('purchasing.import.chooseFile'),
        check: t('purchasing.import.check'),
        import: t('purchasing.import.createDraft'),
        title:
          errors.length > 0
            ? t('purchasing.import.toFix', { count: groupProblems(errors).length })
            : t('purchasing.import.matched', { count: lines.length }),
        nothingSaved: t('purchasing.import.noDraft'),
      }}
      head={
        <InvoiceHead
          invoice={invoice}
          onChange={(changes) => setInvoice({ ...invoice, ...changes })}
          suppliers={suppliers}
          today={today}
        />
      }
      instead={
        receiptId &&
        alreadyImported && (
          <InlineBanner
            message={t('purchasing.import.already')}
            action={{
              label: t('purchasing.import.openReceipt'),
              // This banner is rendered only with a receipt id, so the link has a target.
              onPress: () => navigation.navigate('ReceiptDetail', { id: receiptId }),
              testID: 'invoice-import-open',
            }}
            testID="invoice-import-already"
          />
        )
      }
      details={
        <>
          {errors.length === 0 && <MatchedLines lines={lines} fileLines={built?.lines ?? {}} />}
          {offersCatalogue && (
            <AppButton
              variant="tonal"
              icon="file-upload-outline"
              title={t('purchasing.import.addMissing')}
              onPress={() => navigation.navigate('CatalogImport')}
              testID="invoice-import-add-products"
            />
          )}
        </>
      }
      next={<NewProducts products={products} disabled={running !== null} />}
    />
  );
}

interface InvoiceHeadProps {
  invoice: InvoiceHeadFields;
  /**
   * Gets only the edited field; the screen spreads it over the invoice that it holds.
   */
  onChange: (changes: Partial<InvoiceHeadFields>) => void;
  suppliers: readonly SupplierSummary[];
  today: string;
}

/** What a file doesn't say of its invoice. */
function InvoiceHead({ invoice, onChange, suppliers, today }: InvoiceHeadProps) {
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
