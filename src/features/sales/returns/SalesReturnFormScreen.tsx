/*
 * Takes a return from the loaded bill to a saved credit note. The outer component loads the bill
 * and the payment methods, and mounts the form once both are there. The form keeps a single draft;
 * the lines, the offered methods and the chosen method are worked out from it on each render, and
 * the lines are sent off for a quote. Saving needs a current quote, then a check for missing
 * answers, then a confirmation. When the server finds the figures out of date, the dialog closes
 * and both the bill and the quote are fetched again.
 */
import { Fragment, useState } from 'react';
import { StyleSheet } from 'react-native';

import { ApiError } from '@/api/ApiError';
import { formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { MoneyText } from '@/components/display/MoneyText';
import { FormError } from '@/components/feedback/FormError';
import { InfoNote } from '@/components/feedback/InfoNote';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { ChoiceChips } from '@/components/fields/ChoiceChips';
import { useLeaveGuard, type GuardedNavigation } from '@/components/fields/useLeaveGuard';
import { StickyActionBar } from '@/components/layout/StickyActionBar';
import { RowDivider } from '@/components/lists/RowDivider';
import { BillingPath } from '@/components/motion/BillingPath';
import { ConfirmDialog } from '@/components/overlays/ConfirmDialog';
import { DataScreen } from '@/components/states/DataScreen';
import { outcomeOf } from '@/data/outcomeOf';
import { useSavedOnce } from '@/data/useSavedOnce';
import { useScreenData, type ScreenQuery } from '@/data/useScreenData';
import { fetchPaymentMethods, type PaymentMethod } from '@/features/setup/paymentMethods/paymentMethod';
import { formatBusinessDate } from '@/format/dates';
import { formatInr } from '@/format/money';
import type { Message } from '@/i18n/message';
import { useT } from '@/i18n/useLanguage';
import { leaveForm } from '@/navigation/leaveForm';
import type { ScreenProps } from '@/navigation/routes';
import { useHeaderTitle } from '@/navigation/useHeaderTitle';
import { useAuth } from '@/session/useAuth';

import { Refund, RefundCard } from './RefundCard';
import { AlreadyReturned, ReturnLine } from './ReturnLine';
import { confirmationText } from './returnTexts';
import {
  BLANK_RETURN,
  changeLine,
  chooseReason,
  isSoldAgain,
  missingIn,
  needsNotes,
  refundMethod,
  refundMethods,
  requestOf,
  RETURN_REASONS,
  returnLines,
  returnReasonLabel,
  saveReturn,
  USUAL_REASON,
  type DraftLine,
  type ReturnDraft,
  type ReturnReason,
} from './salesReturn';
import { useReturnQuote } from './useReturnQuote';
import type { CreditNote } from '../creditNotes/creditNote';
import { fetchInvoice, returnableUnits, type InvoiceLine, type SalesInvoice } from '../invoices/salesInvoice';

/** Takes goods back against a bill. */
export function SalesReturnFormScreen({ navigation, route }: ScreenProps<'SalesReturnForm'>) {
  const t = useT();
  const { api } = useAuth();
  const { invoiceId } = route.params;
  // Both requests run side by side, and if either fails there is no form. Inactive methods are
  // loaded as well, but refundMethods drops them before they are offered.
  const form = useScreenData(async () => {
    const [invoice, methods] = await Promise.all([
      fetchInvoice(api, invoiceId),
      fetchPaymentMethods(api, { includeInactive: true }),
    ]);
    return { invoice, methods };
  }, [invoiceId]);
  // Undefined while the bill is loading, so the title with the number is set once the number is
  // known.
  const number = form.data?.invoice.number;
  useHeaderTitle(navigation, number && t('invoices.returns.title', { number }));

  return (
    <BillingPath>
      {form.data ? (
        <ReturnForm
          query={form}
          {...form.data}
          navigation={navigation}
          onSaved={({ id }) => leaveForm({ navigation, route }, 'SalesReturnDetail', { id, justSaved: true })}
        />
      ) : (
        <DataScreen query={form} skeleton="form" maxWidth="form" />
      )}
    </BillingPath>
  );
}

interface ReturnFormProps {
  /**
   * The form needs the query to show its state and to reload the bill; it can't overwrite the
   * loaded data itself.
   */
  query: Omit<ScreenQuery<unknown>, 'setData'>;
  invoice: SalesInvoice;
  methods: readonly PaymentMethod[];
  navigation: GuardedNavigation;
  onSaved: (note: CreditNote) => void;
}

/** Something has come back since the bill was loaded, perhaps by this very form. */
const OUT_OF_DATE = ['sales_return.refund_changed', 'sales_return.exceeds_sold', 'idempotency.key_reused'];

/** What comes back of a bill, why, and how the money goes back. */
export function ReturnForm({ query, invoice, methods, navigation, onSaved }: ReturnFormProps) {
  const t = useT();
  const { api } = useAuth();
  const { show } = useSnackbar();
  const [draft, setDraft] = useState(BLANK_RETURN);
  // What the user still has to fill in, kept apart from the errors of the server. It is set anew
  // at each attempt to save, and cleared when nothing is missing.
  const [complaint, setComplaint] = useState<Message>(null);
  const [isConfirming, setIsConfirming] = useState(false);
  const save = useSavedOnce(t('invoices.returns.maybeSaved'), `credit note ${invoice.id}`);
  // Guards the way out as soon as the draft differs from a blank one. A finished save has to lift
  // the guard, because the draft is still filled then.
  const { allowLeave, leaveDialog } = useLeaveGuard(navigation, isBegun(draft), {
    message: t('invoices.returns.leaveMessage'),
  });

  // Blank or faulty lines are already left out here, so the quote, the summary and the
  // confirmation all speak of the same goods.
  const lines = returnLines(invoice, draft);
  const { quote, isCurrent, error: quoteError, askAgain } = useReturnQuote(invoice.id, lines);
  const offered = refundMethods(invoice, methods);
  // Derived, not stored: while methodId is null, the method that suits the bill is used. A bill
  // with a credit amount of 21 begins with the customer's account if that is offered, otherwise
  // with cash.
  const method = refundMethod(invoice, offered, draft.methodId);

  // Builds on the latest draft instead of the rendered one, so that two changes in quick
  // succession don't undo each other.
  const change = (changes: Partial<ReturnDraft>) => setDraft((now) => ({ ...now, ...changes }));
  const typeLine = (lineNumber: number, typed: DraftLine) =>
    setDraft((now) => changeLine(now, lineNumber, typed));
  // Damaged goods switch restock off for each line of the bill, also for those without units yet.
  // The snackbar tells the user, as the switches may be out of sight.
  const choose = (reason: ReturnReason) => {
    setDraft((now) => chooseReason(now, reason, invoice.lines));
    if (!isSoldAgain(reason)) show(t('invoices.returns.damagedSnack'));
  };

  const askToSave = () => {
    // An outdated quote must not be confirmed, because its refund goes into the request as the
    // amount that the user agreed to.
    if (!quote || !isCurrent) return;
    const missing = missingIn(draft, quote, method);
    setComplaint(missing);
    if (missing) return;
    // An error from an earlier attempt would otherwise still be shown when the dialog opens.
    save.setError(null);
    setIsConfirming(true);
  };
  /** The dialog's figures no longer hold: the form shows what the bill and the refund are now. */
  const catchUp = () => {
    setIsConfirming(false);
    // Reloading brings what is left on each line, and asking again brings the new refund. Neither
    // is waited for, so the error of the save can be reported straight away.
    void query.reload();
    askAgain();
  };
  const submit = async () => {
    if (!quote) return;
    // Carries the quoted refund as expectedRefund. If 11 was confirmed but 10 is due by now, the
    // server can refuse instead of paying out a different amount.
    const request = requestOf(invoice, draft, quote, method);
    // The key that save.run hands over goes along with the request, so the server can tell a
    // repeated attempt from a new return.
    const saved = await save.run(async (key) => {
      const { result, failure } = await outcomeOf(() => saveReturn(api, request, key));
      if (!failure) return result;
      // These refusals can't be solved by pressing confirm again, so the form catches up first.
      // Other failures leave the dialog open with its error.
      if (failure instanceof ApiError && OUT_OF_DATE.includes(failure.code ?? '')) catchUp();
      // Thrown on even after catching up: save.run has to see the failure for the message to reach
      // the form.
      throw failure;
    });
    if (!saved) return;
    setIsConfirming(false);
    show(t('invoices.returns.savedSnack', { number: saved.number }), { tone: 'success' });
    // Must come before onSaved, which leaves the screen; the filled draft would otherwise make the
    // guard ask about losing it.
    allowLeave();
    onSaved(saved);
  };

  // Splits the bill in two: lines with units left can be edited, the rest go to the list of those
  // already returned.
  const isOpen = (line: InvoiceLine) => returnableUnits(line) > 0;
  const isOther = needsNotes(draft.reason);
  // The user's own omission comes first, then a failed save, then a failed quote. The form shows
  // it while the dialog is closed; the open dialog shows the save error itself.
  const problem = complaint ?? formMessage(save.error) ?? formMessage(quoteError);
  return (
    <>
      <DataScreen
        testID="return-form"
        query={query}
        maxWidth="form"
        footer={
          <StickyActionBar
            collapseOnKeyboard={false}
            summary={
              <Refund lines={lines} quote={quote} isCurrent={isCurrent} hasFailed={quoteError !== null} />
            }
          >
            <AppButton
              large
              title={t('invoices.returns.save')}
              disabled={!isCurrent}
              loading={save.busy}
              onPress={askToSave}
              testID="return-save"
            />
          </StickyActionBar>
        }
      >
        {() => (
          <>
            <FormError message={isConfirming ? null : problem} />
            <AppCard
              title={invoice.number}
              subtitle={[
                formatBusinessDate(invoice.invoiceDate),
                invoice.customerName ?? t('invoices.returns.walkIn'),
              ].join(' · ')}
              right={<MoneyText size="title" amount={invoice.payable} style={styles.amount} />}
            />
            <AppCard title={t('invoices.returns.whyTitle')}>
              <ChoiceChips
                label={t('invoices.returns.reason')}
                value={draft.reason}
                options={RETURN_REASONS.map((value) => ({ value, label: returnReasonLabel(t, value) }))}
                onChange={choose}
                testID="return-reason"
              />
              <AppTextInput
                multiline
                label={t(isOther ? 'invoices.returns.notesRequired' : 'invoices.returns.notesOptional')}
                value={draft.notes}
                onChangeText={(notes) => change({ notes })}
                testID="return-notes"
              />
            </AppCard>
            <AppCard title={t('invoices.returns.itemsTitle')}>
              {invoice.lines.filter(isOpen).map((line, index) => (
                <Fragment key={line.lineNumber}>
                  {index > 0 && <RowDivider inset={0} />}
                  <ReturnLine line={line} draft={draft.lines[line.lineNumber]} onChange={typeLine} />
                </Fragment>
              ))}
              <AlreadyReturned lines={invoice.lines.filter((line) => !isOpen(line))} />
            </AppCard>
            {quote ? (
              <RefundCard
                quote={quote}
                customerName={invoice.customerName}
                offered={offered}
                method={method}
                reference={draft.reference}
                onChange={change}
              />
            ) : (
              <InfoNote>{t('invoices.returns.enterUnits')}</InfoNote>
            )}
          </>
        )}
      </DataScreen>
      <ConfirmDialog
        visible={isConfirming}
        title={t('invoices.returns.confirmTitle', { amount: formatInr(quote?.refund ?? 0) })}
        message={quote ? confirmationText(lines, quote, method, invoice.customerName) : undefined}
        confirmLabel={t('invoices.returns.save')}
        busy={save.busy}
        error={save.error}
        onConfirm={() => void submit()}
        onDismiss={() => setIsConfirming(false)}
        testID="return-confirm"
      />
      {leaveDialog}
    </>
  );
}

/** Whether something was typed or chosen that would be lost. */
function isBegun({ reason, notes, lines, methodId, reference }: ReturnDraft): boolean {
  // Units of blanks don't count, but any restock answer does. After choosing damaged goods and
  // then the usual reason again, the draft therefore still counts as begun, since the lines keep
  // their false.
  const isTouched = (line?: DraftLine) => Boolean(line?.units?.trim()) || line?.restock !== undefined;
  return (
    reason !== USUAL_REASON ||
    [notes, reference].some((text) => text.trim() !== '') ||
    methodId !== null ||
    Object.values(lines).some(isTouched)
  );
}

const styles = StyleSheet.create({
  amount: { marginLeft: 'auto' },
});
