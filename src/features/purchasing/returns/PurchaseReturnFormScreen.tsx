/*
 * Records the return of goods from one receipt. The outer component loads the receipt and mounts
 * the form once it is there; the form turns the receipt's lines into typed quantities and derives
 * its totals from both. Submitting goes in a fixed order: askToRecord checks lines and notes, the
 * dialog asks for confirmation, and record sends the request and moves on to the new debit note.
 * When nothing was recorded, the receipt is loaded again, so that the next check uses its latest
 * figures.
 */
import { useState } from 'react';

import { isUnanswered } from '@/api/ApiError';
import { formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { Text } from '@/components/display/Text';
import { FormError } from '@/components/feedback/FormError';
import { InfoNote } from '@/components/feedback/InfoNote';
import { InlineBanner } from '@/components/feedback/InlineBanner';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { ChoiceChips } from '@/components/fields/ChoiceChips';
import { useLeaveGuard } from '@/components/fields/useLeaveGuard';
import { FormLines } from '@/components/forms/FormLines';
import { useFormLines } from '@/components/forms/useFormLines';
import { ComesIntoSight } from '@/components/layout/ComesIntoSight';
import { ScreenContainer } from '@/components/layout/ScreenContainer';
import { StickyActionBar } from '@/components/layout/StickyActionBar';
import { useResponsive } from '@/components/layout/useResponsive';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { ConfirmDialog } from '@/components/overlays/ConfirmDialog';
import { DataScreen } from '@/components/states/DataScreen';
import { useSavedOnce } from '@/data/useSavedOnce';
import { useScreenData } from '@/data/useScreenData';
import { useStore } from '@/data/useStore';
import { unbroken } from '@/format/lineBreaks';
import { formatInr, formatQuantity } from '@/format/money';
import { optional } from '@/format/typed';
import { useT } from '@/i18n/useLanguage';
import { leaveForm } from '@/navigation/leaveForm';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';

import {
  createReturn,
  isReturned,
  isSoldOut,
  needsNotes,
  problemsOf,
  requestLines,
  returnLines,
  returnTotals,
  USUAL_REASON,
} from './purchaseReturn';
import { GoneLines, ReturnLine } from './ReturnLines';
import { returnReasonOptions } from './returnTexts';
import { fetchReceipt, type GoodsReceipt } from '../receipts/goodsReceipt';

/** Sends goods of one receipt back to their supplier. */
export function PurchaseReturnFormScreen({ navigation, route }: ScreenProps<'PurchaseReturnForm'>) {
  const { api } = useAuth();
  const receipt = useScreenData(() => fetchReceipt(api, route.params.receiptId));
  // Looks at the data and not at a loading flag: as long as the receipt is held, the form stays
  // mounted during a reload and keeps what was typed.
  if (!receipt.data) {
    return <DataScreen testID="return-form-screen" query={receipt} skeleton="form" maxWidth="form" />;
  }
  return (
    <ReturnForm
      receipt={receipt.data}
      onRefused={() => void receipt.reload()}
      navigation={navigation}
      route={route}
    />
  );
}

/**
 * The route is passed on too, as the form reads the prefill from it and needs it to leave.
 */
interface ReturnFormProps extends ScreenProps<'PurchaseReturnForm'> {
  receipt: GoodsReceipt;
  /** Something may have gone back since the receipt was loaded. */
  onRefused: () => void;
}

function ReturnForm({ receipt, onRefused, navigation, route }: ReturnFormProps) {
  const t = useT();
  const { api } = useAuth();
  const { show } = useSnackbar();
  const { sizeClass } = useResponsive();
  const [reason, setReason] = useState(USUAL_REASON);
  const [notes, setNotes] = useState('');
  /** What the form lacks, and how often it was asked to go back like that. */
  const [lacks, setLacks] = useState({ lines: false, notes: false, times: 0 });
  const [isAsking, setIsAsking] = useState(false);

  // Lines of which nothing is left are not in here. Those named in the prefill come first, with
  // their units filled in; the others start empty.
  const lines = useFormLines(() => returnLines(receipt.lines, route.params.prefill));
  // The credit is each line's share of what the receipt charged: 10 of 100 units on a line of ₹500
  // give 10 × 500 / 100 = ₹50. It serves the summary and the dialog and isn't part of the request.
  const totals = useStore(lines, (state) => returnTotals(state.lines, receipt.lines));
  // Units from the prefill count as well, so a form that opens with some is changed from the
  // start.
  const hasUnits = useStore(lines, (state) => state.lines.some(({ units }) => units.trim() !== ''));
  const isChanged = reason !== USUAL_REASON || notes.trim() !== '' || hasUnits;
  // The guard follows isChanged, which stays true after saving. That is why record has to call
  // allowLeave before it leaves.
  const { allowLeave, leaveDialog } = useLeaveGuard(navigation, isChanged);
  const { run, busy, error } = useSavedOnce(t('purchasing.returns.maybeSaved'), `debit note ${receipt.id}`);

  // Worked out on each render, so the error at the notes goes as soon as something is typed or a
  // reason other than 'Other' is chosen, without another submit.
  const lacksNotes = needsNotes(reason) && !notes.trim();
  // Gives undefined for a number that the receipt doesn't have; the callers below have to cope
  // with that.
  const lineOf = (number: number) => receipt.lines.find(({ lineNumber }) => lineNumber === number);
  const count = { units: totals.units, credit: formatInr(totals.credit) };

  // Checks the form and opens the dialog; nothing is sent from here.
  const askToRecord = () => {
    const areLinesGood = lines.check((typed) => {
      const line = lineOf(typed.receiptLineNumber);
      // What got no answer may have gone back already, and is sent again all the same to learn of it.
      return line && !isUnanswered(error) ? problemsOf(typed, line) : {};
    });
    // An empty return is reported only when the lines themselves pass. A quantity that is too high
    // gets the message at its own field instead.
    const found = { lines: areLinesGood && totals.lines === 0, notes: lacksNotes };
    // The count goes up with each try, even when the same thing is lacking, so that ComesIntoSight
    // gets a new number and can tell a repeated try from a mere render.
    setLacks(({ times }) => ({ ...found, times: times + 1 }));
    // Wrong lines come first: the dialog stays closed, whatever the notes are like.
    if (!areLinesGood) return lines.showProblem();
    setIsAsking(!found.lines && !found.notes);
  };

  // Runs from the dialog, after askToRecord has passed the form.
  const record = async () => {
    // requestLines leaves out lines without a quantity above 0, so untouched batches aren't sent.
    const request = {
      receiptId: receipt.id,
      reason,
      notes: optional(notes),
      lines: requestLines(lines.get().lines),
    };
    // The key comes from useSavedOnce and goes with the request, which is how the server can
    // recognise a repeated attempt.
    const made = await run((idempotencyKey) => createReturn(api, request, idempotencyKey));
    // The dialog closes on failure too. It is given no error of its own, so the message appears at
    // the top of the form.
    setIsAsking(false);
    // Whatever the failure, the receipt is loaded again: units may have gone back or been sold in
    // the meantime, which lowers what is left.
    if (!made) return onRefused();
    show(t('purchasing.returns.recorded', { number: made.number }), { tone: 'success' });
    allowLeave();
    leaveForm({ navigation, route }, 'PurchaseReturnDetail', { id: made.id });
  };

  // Two places can ask to be brought into sight, and 0 keeps one quiet. If notes and lines are
  // both lacking, the card with the notes gets the count and the banner gets 0, so they don't
  // compete. The banner goes once a line has a quantity. The two GoneLines lists can't share a
  // line, because isSoldOut excludes what isReturned accepts.
  return (
    <ScreenContainer
      testID="return-form-screen"
      maxWidth="form"
      footer={
        <StickyActionBar
          summary={
            <Text variant="titleMedium">
              {totals.units > 0
                ? t('purchasing.returns.returning', {
                    count: totals.units,
                    units: formatQuantity(totals.units),
                    credit: count.credit,
                  })
                : t('purchasing.returns.nothingChosen')}
            </Text>
          }
        >
          <AppButton
            icon="keyboard-return"
            title={t('purchasing.returns.record')}
            onPress={askToRecord}
            testID="return-submit"
          />
        </StickyActionBar>
      }
    >
      <FormError message={formMessage(error)} />
      <InfoNote compact>{t('purchasing.returns.formNote')}</InfoNote>
      <ComesIntoSight times={lacks.notes ? lacks.times : 0}>
        <AppCard
          icon="keyboard-return"
          iconTone="rose"
          title={t('purchasing.returns.returnTo', { supplier: receipt.supplierName })}
          subtitle={t('purchasing.returns.receiptInvoice', {
            number: receipt.number,
            invoice: unbroken(receipt.supplierInvoiceNumber),
          })}
        >
          <ChoiceChips
            label={t('purchasing.returns.reason')}
            value={reason}
            options={returnReasonOptions()}
            onChange={setReason}
            testID="return-reason"
          />
          <AppTextInput
            multiline
            label={t(
              needsNotes(reason) ? 'purchasing.returns.notesRequired' : 'purchasing.returns.notesOptional',
            )}
            value={notes}
            onChangeText={setNotes}
            error={lacks.notes && lacksNotes ? t('purchasing.returns.needNotes') : undefined}
            testID="return-notes"
          />
        </AppCard>
      </ComesIntoSight>
      <SectionHeader
        title={t('purchasing.returns.whatGoesBack')}
        subtitle={t(
          sizeClass === 'compact' ? 'purchasing.returns.inUnits' : 'purchasing.returns.inUnitsLong',
        )}
      />
      {lacks.lines && totals.lines === 0 && (
        <ComesIntoSight times={lacks.notes ? 0 : lacks.times}>
          <InlineBanner tone="error" message={t('purchasing.returns.needLine')} />
        </ComesIntoSight>
      )}
      <FormLines lines={lines}>
        {(tools) => <ReturnLine {...tools} received={lineOf(tools.line.receiptLineNumber)} />}
      </FormLines>
      <GoneLines lines={receipt.lines.filter(isSoldOut)} because="soldOut" testID="return-sold-toggle" />
      <GoneLines lines={receipt.lines.filter(isReturned)} because="returned" testID="return-done-toggle" />
      <ConfirmDialog
        visible={isAsking}
        title={t('purchasing.returns.confirmTitle')}
        message={t('purchasing.returns.confirmMessage', {
          units: t('purchasing.returns.unitCount', {
            count: totals.units,
            units: formatQuantity(totals.units),
          }),
          lines: t('purchasing.returns.lineCount', { count: totals.lines }),
          supplier: receipt.supplierName,
          credit: count.credit,
        })}
        confirmLabel={t('purchasing.returns.record')}
        busy={busy}
        error={null}
        onConfirm={() => void record()}
        onDismiss={() => setIsAsking(false)}
        confirmTestID="return-confirm"
      />
      {leaveDialog}
    </ScreenContainer>
  );
}
