/*
 * Shows a cash book as one row per day under a line about the opening balance, and holds the
 * dialog that records a count of the drawer. CashCountDialog keeps the typed text, while
 * OneOpening holds what belongs to a single opening: the request, its error and its result. A
 * count goes from the typed text through parseDecimal to recordCashCount inside run, and the
 * answer then replaces the form with a result dialog. The sentences are chosen by whether an
 * amount is null, zero, negative or positive. onSaved is called when the result is dismissed, not
 * when the request succeeds.
 */
import { useState } from 'react';

import { ApiError } from '@/api/ApiError';
import { dialogMessage, fieldErrors } from '@/api/formErrors';
import { MoneyText } from '@/components/display/MoneyText';
import { Text } from '@/components/display/Text';
import { FormError } from '@/components/feedback/FormError';
import { InfoNote } from '@/components/feedback/InfoNote';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { ListRow } from '@/components/lists/ListRow';
import { AppDialog } from '@/components/overlays/AppDialog';
import type { DialogControl } from '@/components/overlays/OpenModal';
import { useOpening } from '@/components/overlays/useDialogAbout';
import { useSavedOnce } from '@/data/useSavedOnce';
import { formatBusinessDate } from '@/format/dates';
import { formatInr } from '@/format/money';
import { optional, parseDecimal } from '@/format/typed';
import type { Translate } from '@/i18n/translate';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import {
  BLANK_COUNT,
  recordCashCount,
  type CashBookDay,
  type CashBookReport,
  type CashCountResult,
} from './accountBook';
import { ReportRows } from '../onDemand/ReportRows';

/** The cash that came into the drawer and went out of it, day by day, and what should be left. */
export function CashBook({ report }: { report: CashBookReport }) {
  const t = useT();
  const { days } = report;
  return (
    <>
      <Text variant="titleSmall">{openingText(t, report)}</Text>
      {days.length === 0 && <Text variant="bodyMedium">{t('reports.accounts.noCash')}</Text>}
      <ReportRows rows={days}>
        {(day) => (
          <ListRow
            key={day.date}
            title={formatBusinessDate(day.date)}
            description={t('reports.accounts.inOut', {
              in: formatInr(day.cashIn),
              out: formatInr(day.cashOut),
            })}
            meta={countText(t, day)}
            trailing={day.balance == null ? undefined : <MoneyText amount={day.balance} />}
            testID={`cash-day-${day.date}`}
          />
        )}
      </ReportRows>
      <InfoNote compact>{t('reports.accounts.cashNote')}</InfoNote>
    </>
  );
}

/**
 * Picks one of four sentences from two questions: is there an opening amount, and is there a date
 * to name. The check for null is loose on purpose of the value 0: a drawer that opened with
 * nothing still gets an amount, not the sentence for a missing opening.
 */
function openingText(t: Translate, { opening, countedSince }: CashBookReport): string {
  const date = formatBusinessDate(countedSince);
  if (opening == null)
    return t(date ? 'reports.accounts.countedSince' : 'reports.accounts.noOpening', { date });
  return t(date ? 'reports.accounts.openingOn' : 'reports.accounts.opening', {
    date,
    amount: formatInr(opening),
  });
}

/** What the day's count had found. */
function countText(t: Translate, { counted, difference }: CashBookDay): string | undefined {
  // The order matters: a day without a count has no text at all, and a count without a difference
  // shows only its amount. Just the days that have both reach the comparisons below.
  if (counted == null) return undefined;
  if (difference == null) return t('reports.accounts.counted', { amount: formatInr(counted) });
  if (difference === 0) return t('reports.accounts.matched');
  // The sign only picks the word, so the amount is shown without it: a difference of -50 reads as
  // short by 50, and 50 as over by 50.
  const amount = formatInr(Math.abs(difference));
  return t(difference < 0 ? 'reports.accounts.short' : 'reports.accounts.over', { amount });
}

interface CashCountDialogProps extends DialogControl {
  branchId: string;
  /** The user has read what came of the count. */
  onSaved: () => void;
}

/** Compares the counted drawer with the cash book, and says what is missing or too much. */
export function CashCountDialog(dialog: CashCountDialogProps) {
  // The typed text lives here, above the keyed component, so it survives when OneOpening is
  // mounted anew.
  const [typed, setTyped] = useState(BLANK_COUNT);
  // When useOpening gives another value, React drops the old OneOpening and mounts a new one. That
  // clears the found result, the mark for a missing amount and the state of the request, so an
  // earlier result isn't shown in place of the form.
  return <OneOpening key={useOpening(dialog.visible)} {...dialog} typed={typed} onType={setTyped} />;
}

interface OneOpeningProps extends CashCountDialogProps {
  typed: typeof BLANK_COUNT;
  onType: (typed: typeof BLANK_COUNT) => void;
}

function OneOpening({ branchId, onSaved, typed, onType, ...control }: OneOpeningProps) {
  const t = useT();
  const { api } = useAuth();
  // The second argument names what is being saved, built from the branch and the amount as typed.
  // It changes with each edit of the amount, but not with the note.
  const { run, busy, error } = useSavedOnce(
    t('reports.accounts.countMaybeSaved'),
    `cash count ${branchId} ${typed.counted}`,
  );
  const [isAmountMissing, setIsAmountMissing] = useState(false);
  const [found, setFound] = useState<CashCountResult>();
  // Builds on the typed values of this render, so two calls in one handler would keep only the
  // second change. Each input here changes one field at a time.
  const change = (changes: Partial<typeof BLANK_COUNT>) => onType({ ...typed, ...changes });

  const count = async () => {
    // NaN stands for an amount that can't be read. Zero can't play that part, because an empty
    // drawer is a valid count: 0 passes the check below and is sent.
    const counted = parseDecimal(typed.counted) ?? NaN;
    setIsAmountMissing(Number.isNaN(counted));
    if (Number.isNaN(counted)) return;
    const request = { branchId, date: null, counted, note: optional(typed.note) };
    // run hands over the key that goes with the request, so the saving has to happen inside this
    // callback.
    const result = await run((key) => recordCashCount(api, request, key));
    // Without a result the form stays open with its text, and the error from run is shown in it.
    if (!result) return;
    // The fields are emptied only after a successful save, so the next opening starts blank. The
    // result keeps its own amounts and doesn't need them.
    onType(BLANK_COUNT);
    setFound(result);
  };

  const title = t('reports.accounts.countCash');
  // This return has to stay below the hooks, since React needs them called in the same order on
  // every render. Dismissing the result calls onSaved instead of the form's own handler, which
  // tells the parent that the user has seen the outcome.
  if (found) {
    return (
      <AppDialog
        visible={control.visible}
        title={title}
        message={resultText(t, found)}
        cancelLabel={t('common.actions.done')}
        onDismiss={onSaved}
        cancelTestID="cash-count-done"
        testID="cash-count-result"
      />
    );
  }
  // Errors for the amount and the note appear under their inputs, and dialogMessage gets the same
  // two names for the message below. A new field has to be added in both places.
  const errors = fieldErrors(error);
  // What was missing at the first try isn't missing any more in the next count.
  const earlier = error instanceof ApiError && (error.problem.answer as CashCountResult | undefined);
  return (
    <AppDialog
      {...control}
      title={title}
      message={t('reports.accounts.countHelp')}
      confirmLabel={t('reports.accounts.saveCount')}
      loading={busy}
      onConfirm={() => void count()}
      confirmTestID="cash-count-save"
      testID="cash-count-dialog"
    >
      <AppTextInput
        label={t('reports.accounts.countedLabel')}
        prefix="₹"
        keyboardType="decimal-pad"
        value={typed.counted}
        onChangeText={(counted) => {
          change({ counted });
          // Typing takes the mark away at once; the amount is checked again only at the next save.
          setIsAmountMissing(false);
        }}
        error={isAmountMissing ? t('reports.accounts.amountRequired') : errors.counted}
        testID="cash-count-amount"
      />
      <AppTextInput
        label={t('reports.accounts.note')}
        value={typed.note}
        onChangeText={(note) => change({ note })}
        error={errors.note}
        testID="cash-count-note"
      />
      {earlier && <InfoNote tone="warning">{resultText(t, earlier)}</InfoNote>}
      <FormError message={dialogMessage(error, ['counted', 'note'])} />
    </AppDialog>
  );
}

/**
 * Without a difference there was nothing to compare with, so only the counted amount is named.
 * With 4800 counted and 5000 expected the difference is -200, which gives the sentence for a short
 * drawer with 200 and 5000.
 */
function resultText(t: Translate, { counted, expected, difference }: CashCountResult): string {
  if (difference == null) return t('reports.accounts.openingSet', { amount: formatInr(counted) });
  if (difference === 0) return t('reports.accounts.countMatched', { amount: formatInr(counted) });
  return t(difference < 0 ? 'reports.accounts.countShort' : 'reports.accounts.countOver', {
    amount: formatInr(Math.abs(difference)),
    expected: formatInr(expected),
  });
}
