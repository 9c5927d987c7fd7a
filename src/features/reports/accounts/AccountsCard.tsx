/*
 * Shows one of four books of a branch for a chosen period, and opens the dialogs that record an
 * expense, count the drawer or cancel an expense. Period and branch make up a query string, which
 * loads the book, names the exported files' contents and marks which figures belong to which
 * period. Nothing is loaded until a view is pressed. Saving or cancelling reloads the open book,
 * so the figures follow what was written. Book then hands the loaded report to the component for
 * its view.
 */
import { useState } from 'react';
import { View } from 'react-native';

import { formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { ButtonsRow } from '@/components/buttons/ButtonsRow';
import { AppCard } from '@/components/cards/AppCard';
import { AmountRow } from '@/components/display/AmountRow';
import { MoneyText } from '@/components/display/MoneyText';
import { Text } from '@/components/display/Text';
import { FormError } from '@/components/feedback/FormError';
import { InfoNote } from '@/components/feedback/InfoNote';
import { ListRow } from '@/components/lists/ListRow';
import { ConfirmDialog } from '@/components/overlays/ConfirmDialog';
import { SkeletonBlock, SkeletonGroup } from '@/components/states/Skeleton';
import { useOptionalQuery } from '@/data/useOptionalQuery';
import { useRecordAction } from '@/data/useRecordAction';
import { todayIst, formatBusinessDate } from '@/format/dates';
import { formatInr, formatQuantity } from '@/format/money';
import { useNow } from '@/format/useNow';
import { metaLine } from '@/format/words';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import {
  ACCOUNT_VIEWS,
  fetchAccountBook,
  USUAL_PERIOD,
  type AccountBook,
  type AccountView,
  type DayBookReport,
  type ProfitReport,
} from './accountBook';
import { CashBook, CashCountDialog } from './CashBook';
import { cancelExpense, categoryLabel, type Expense } from './expense';
import { ExpenseDialog, Expenses } from './Expenses';
import { ReportRows } from '../onDemand/ReportRows';
import { useReportFile } from '../onDemand/useReportFile';
import { PeriodChoice } from '../periods/PeriodChoice';
import { itemsSoldRange } from '../periods/reportPeriod';

/**
 * The satisfies clause demands an icon for each view, so a new view won't compile until it has one
 * here.
 */
const ICONS = {
  profit: 'finance',
  'cash-book': 'cash-register',
  'day-book': 'notebook-outline',
  expenses: 'receipt-text-minus-outline',
} as const satisfies Record<AccountView, string>;

/**
 * The simple books of a branch, each loaded when it is asked for, with counts of the drawer and expenses to
 * enter.
 */
export function AccountsCard({ branchId }: { branchId: string }) {
  const t = useT();
  const { api } = useAuth();
  // Follows the clock, so a card left open past midnight moves its period, and with it the query,
  // to the new day.
  const today = todayIst(useNow());
  const [period, setPeriod] = useState(USUAL_PERIOD);
  // The view last asked for, which may differ from the one on screen; null means none yet.
  // Pressing its button again reloads it, which is also how a failed view is tried again.
  const [view, setView] = useState<AccountView | null>(null);
  // One value for both dialogs, so they can't be open together.
  const [writing, setWriting] = useState<'expense' | 'count' | null>(null);
  const { from, to } = itemsSoldRange(period, today);
  const query = `branchId=${branchId}&from=${from}&to=${to}`;
  const title = `Accounts ${from} to ${to}`;
  // The view is part of the key although neither file's path names it. An error from sharing or
  // printing is thus tied to the view and period in which it arose.
  const file = useReportFile(`${view} ${query}`);
  // The result carries the query it was loaded for, which is compared further down. The fallback
  // to 'profit' only satisfies the types, as the query is off while view is null. With an infinite
  // stale time, a book doesn't expire by age; it is loaded again on request or after a change.
  const book = useOptionalQuery(
    async () => ({ query, ...(await fetchAccountBook(api, view ?? 'profit', query)) }),
    [view, query],
    { enabled: view !== null, staleMs: Infinity },
  );
  // Keeps the last book that arrived, for the time when the query has no data because another view
  // is loading or has failed. Setting it during render is fine here, since the comparison stops
  // the next pass from setting it again.
  const [latest, setLatest] = useState(book.data);
  if (book.data && book.data !== latest) setLatest(book.data);
  // Figures never stand under a period that they aren't of. When another view fails to load, the last one stays.
  const loaded = latest?.query === query ? latest : undefined;
  // With Profit loaded and Expenses pressed, this is true until the expenses arrive, and the
  // skeleton takes the place of the profit. If they fail, the error makes it false, so the profit
  // comes back with the error below it. A reload of the view already shown leaves its figures in
  // place.
  const isLoading = view !== null && !book.error && loaded?.view !== view;
  const shown = isLoading ? undefined : loaded;
  // The highlighted button names the book in sight. After a failed switch from Profit to Expenses
  // that is Profit again, while view stays 'expenses'.
  const current = shown?.view ?? view;

  // Closes the dialog without waiting for the reload. An expense or a count can change the open
  // book, so its old figures shouldn't stay.
  const closeAndReload = () => {
    setWriting(null);
    void book.reload();
  };
  // Binds the cancel dialog to the request. The ask function goes down to the list of expenses,
  // and the dialog, the expense asked about and the reason field go to the ConfirmDialog.
  const cancelling = useRecordAction({
    send: (expense: Expense, { reason, idempotencyKey }) =>
      cancelExpense(api, expense, reason, idempotencyKey),
    onDone: () => void book.reload(),
    onRefused: book.reload,
    // True only when the list on screen already has this expense marked as cancelled. In another
    // view, or while loading, it is false, since the card can't tell from there.
    outcome: ({ id }) =>
      shown?.view === 'expenses' && shown.report.some((expense) => expense.id === id && expense.cancelled),
  });

  return (
    <AppCard
      icon="book-open-variant"
      title={t('reports.accounts.title')}
      subtitle={t('reports.accounts.subtitle')}
      actions={
        <>
          <AppButton
            size="sm"
            variant="text"
            icon="printer-outline"
            title={t('reports.accounts.print')}
            loading={file.printing}
            disabled={file.sharing}
            onPress={() => file.print(`/api/v1/reports/accounts/print/html?${query}`, title)}
            testID="accounts-print"
          />
          <AppButton
            size="sm"
            variant="text"
            icon="share-variant-outline"
            title={t('reports.accounts.share')}
            loading={file.sharing}
            disabled={file.printing}
            onPress={() => file.share(`/api/v1/reports/accounts.csv?${query}`, title)}
            testID="accounts-share"
          />
        </>
      }
      testID="accounts"
    >
      <PeriodChoice value={period} onChange={setPeriod} testID="accounts-period" />
      <ButtonsRow paired>
        {ACCOUNT_VIEWS.map((option) => (
          <AppButton
            key={option}
            size="sm"
            variant={option === current ? 'primary' : 'tonal'}
            icon={ICONS[option]}
            title={t(`reports.accounts.${option}`)}
            loading={isLoading && option === view}
            onPress={() => (option === view ? void book.reload() : setView(option))}
            testID={`accounts-${option}`}
          />
        ))}
      </ButtonsRow>
      <ButtonsRow paired>
        <AppButton
          size="sm"
          variant="secondary"
          icon="plus"
          title={t('reports.accounts.addExpense')}
          onPress={() => setWriting('expense')}
          testID="accounts-add-expense"
        />
        <AppButton
          size="sm"
          variant="secondary"
          icon="cash-check"
          title={t('reports.accounts.countCash')}
          onPress={() => setWriting('count')}
          testID="accounts-count-cash"
        />
      </ButtonsRow>
      {isLoading && (
        <SkeletonGroup>
          <SkeletonBlock />
          <SkeletonBlock />
          <SkeletonBlock />
        </SkeletonGroup>
      )}
      {shown && <Book book={shown} onCancel={cancelling.ask} />}
      <FormError message={formMessage((view && book.error) || file.error)} testID="accounts-error" />

      <ExpenseDialog
        branchId={branchId}
        visible={writing === 'expense'}
        onDismiss={() => setWriting(null)}
        onSaved={closeAndReload}
      />
      <CashCountDialog
        branchId={branchId}
        visible={writing === 'count'}
        onDismiss={() => setWriting(null)}
        onSaved={closeAndReload}
      />
      <ConfirmDialog
        {...cancelling.dialog}
        destructive
        title={t('reports.accounts.cancelTitle', { amount: formatInr(cancelling.asked?.amount) })}
        confirmLabel={t('reports.accounts.cancelExpense')}
        cancelLabel={t('common.actions.close')}
        reason={{
          label: t('reports.accounts.reason'),
          testID: 'expense-cancel-reason',
          ...cancelling.reason,
        }}
        confirmTestID="expense-cancel-confirm"
        testID="expense-cancel"
      />
    </AppCard>
  );
}

function Book({ book, onCancel }: { book: AccountBook; onCancel: (expense: Expense) => void }) {
  // The view decides the type of the report, so each case gets the right shape without a cast. A
  // new view needs its own case here.
  switch (book.view) {
    case 'profit':
      return <Profit report={book.report} />;
    case 'cash-book':
      return <CashBook report={book.report} />;
    case 'day-book':
      return <DayBook report={book.report} />;
    case 'expenses':
      return <Expenses expenses={book.report} onCancel={onCancel} />;
  }
}

/** Every document that was written, whatever it is about. */
function DayBook({ report: { entries } }: { report: DayBookReport }) {
  const t = useT();
  if (entries.length === 0) return <Text variant="bodyMedium">{t('reports.accounts.noEntries')}</Text>;
  return (
    <ReportRows rows={entries}>
      {({ kind, number, date, party, cancelled, amount }) => {
        // For an expense the number field holds its category, which needs translating; for the
        // other kinds it is the document's number and is shown as it is.
        const name = kind === 'Expense' ? categoryLabel(t, number) : number;
        return (
          <ListRow
            title={metaLine(t(`reports.accounts.kinds.${kind}`), name)}
            description={metaLine(
              formatBusinessDate(date),
              party,
              cancelled ? t('reports.accounts.cancelled') : null,
            )}
            trailing={<MoneyText amount={amount} strike={cancelled} />}
          />
        );
      }}
    </ReportRows>
  );
}

/** From what was sold to what is left of it. */
function Profit({ report }: { report: ProfitReport }) {
  const t = useT();
  // The order of the names matters: grossProfit must be read before it can serve as the default
  // for netProfit. A report with a gross profit of 900 and no netProfit shows 900 on both lines.
  // The defaults stand in for undefined, not for null.
  const { expensesByCategory = [], grossProfit, netProfit = grossProfit, uncostedUnits } = report;
  // The note on units without a cost is false when there are none, and the filter drops it before
  // the rest are joined into one paragraph.
  const notes = [
    t(expensesByCategory.length > 0 ? 'reports.accounts.profitNote' : 'reports.accounts.noExpenses'),
    uncostedUnits > 0 && t('reports.accounts.uncosted', { units: formatQuantity(uncostedUnits) }),
    t('reports.accounts.purchases', { amount: formatInr(report.purchases) }),
  ];
  // Returns, cost and expenses come as positive amounts and are negated for display, so that the
  // lines read as a sum: an expense of 250 shows as -250. The totals come from the report and
  // aren't added up here.
  return (
    <>
      <View testID="accounts-profit-lines">
        <AmountRow label={t('reports.accounts.sales')} amount={report.sales} />
        <AmountRow label={t('reports.accounts.returns')} amount={-report.returns} />
        <AmountRow label={t('reports.accounts.netSales')} amount={report.netSales} />
        <AmountRow label={t('reports.accounts.cost')} amount={-report.costOfGoodsSold} />
        <AmountRow strong label={t('reports.accounts.grossProfit')} amount={grossProfit} />
        {expensesByCategory.map(({ category, amount }) => (
          <AmountRow key={category} label={categoryLabel(t, category)} amount={-amount} />
        ))}
        <AmountRow
          strong
          label={t('reports.accounts.netProfit')}
          amount={netProfit}
          testID="accounts-net-profit"
        />
      </View>
      <InfoNote compact>{notes.filter(Boolean).join(' ')}</InfoNote>
    </>
  );
}
