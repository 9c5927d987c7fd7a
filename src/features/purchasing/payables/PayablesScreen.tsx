/*
 * Fetches what the suppliers are owed and lists it under a card of totals, with filter and sort
 * chips and, where two panes fit, the chosen account beside the list. The fetched payables stay as
 * they came: the rows are derived from them at each render, while the totals read the unfiltered
 * list. Opening a supplier and paying one are separate paths that meet in the same account, and
 * toPay carries the wish to pay into the embedded one. When that account reports a change, the
 * payables are fetched again, so that the list follows it.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { HorizontalBarList } from '@/charts/HorizontalBarList';
import { AppCard } from '@/components/cards/AppCard';
import { Text } from '@/components/display/Text';
import { MasterDetail } from '@/components/layout/MasterDetail';
import { useMasterDetail } from '@/components/layout/useMasterDetail';
import { DisclosureSection } from '@/components/lists/DisclosureSection';
import { FilterChips } from '@/components/lists/FilterChips';
import { sectionsOf } from '@/components/lists/listSections';
import { RecordList } from '@/components/lists/RecordList';
import { HIDDEN } from '@/components/motion/hidden';
import { EmptyState } from '@/components/states/EmptyState';
import { useScreenData } from '@/data/useScreenData';
import { todayIst } from '@/format/dates';
import { formatInr } from '@/format/money';
import { useNow } from '@/format/useNow';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { ageingSegments, ageingSummary } from './ageingTexts';
import {
  arranged,
  bucketOf,
  fetchPayables,
  largestOf,
  USUAL_FILTER,
  USUAL_SORT,
  type Payable,
} from './payable';
import { PayableRow } from './PayableRow';
import { ageingOf } from '../../ledger/ageing';
import { AgeingCards } from '../../ledger/AgeingCards';
import { SupplierAccount } from '../supplierAccount/SupplierAccountScreen';

/**
 * The keys are the filter values that arranged understands, the values the endings of text keys
 * under purchasing.account. The chips appear in the order written here.
 */
const FILTERS = { all: 'filterAll', overdue: 'filterOverdue', week: 'filterWeek' } as const;
const SORTS = { urgency: 'sortUrgency', balance: 'sortBalance', name: 'sortName' } as const;

/**
 * Has no entry for 'all', because the empty list then shows the message that everything is paid. A
 * further filter needs a pair of texts here, as the empty state looks them up by the filter's
 * name.
 */
const NOTHING_LEFT = {
  overdue: { title: 'nothingOverdue', body: 'nothingOverdueBody' },
  week: { title: 'nothingWeek', body: 'nothingWeekBody' },
} as const;

/** What the business owes its suppliers, the most urgent first; on a tablet with the chosen account beside it. */
export function PayablesScreen({ navigation }: ScreenProps<'Payables'>) {
  const t = useT();
  const { api, branch, can } = useAuth();
  const { colors } = useAppTheme();
  // Taken once and handed to each row, so that the whole list counts from the same day.
  const today = todayIst(useNow());
  const payables = useScreenData(() => fetchPayables(api));
  const [filter, setFilter] = useState(USUAL_FILTER);
  const [sort, setSort] = useState(USUAL_SORT);
  /** The account of this supplier is to ask for a payment, once for each press. */
  const [toPay, setToPay] = useState<{ supplierId: string; pressedAt: number } | null>(null);
  // With one pane an account opens as a screen of its own through openAlone; with two, selectedId
  // names the account shown in the detail pane and the row marked as selected.
  const { twoPane, selectedId, open } = useMasterDetail({
    openAlone: (supplierId) => navigation.navigate('SupplierAccount', { supplierId }),
  });
  // Empty until the data has come, which also keeps the chips and the totals away. Later it tells
  // two kinds of empty list apart: nobody in the answer at all, or nobody left by the filter.
  const owed = payables.data ?? [];
  // Filtering makes a new array before the sort, so the fetched one keeps its order. Sorting by
  // urgency compares buckets first, so suppliers of one bucket stand together and can share a
  // heading; the other sorts put the rows under a single heading with their count.
  const rows = arranged(owed, filter, sort);

  // Clears an earlier wish to pay. Otherwise, after pressing pay for supplier A and looking at B,
  // merely opening A again would hand the old pressedAt to a newly mounted account, which would
  // take it for a request.
  const openSupplier = (supplierId: string) => {
    setToPay(null);
    open(supplierId);
  };
  // With one pane the wish travels as the route parameter pay, and toPay is not touched. With two
  // it is kept in toPay and reaches the account as payRequest, which is 0 for any supplier other
  // than the one pressed.
  const pay = (supplierId: string) => {
    if (!twoPane) return navigation.navigate('SupplierAccount', { supplierId, pay: true });
    // The time makes each press a new value. The account is keyed by supplier, so a second press
    // for the same one does not mount it again; the changed number is what tells it to ask once
    // more.
    setToPay({ supplierId, pressedAt: Date.now() });
    open(supplierId);
  };
  // Paying needs a chosen branch as well as the right to pay. If either is missing, the rows get
  // no onPay.
  const canPay = branch !== null && can('purchases.payments');

  return (
    <MasterDetail
      testID="payables-split"
      list={
        <RecordList
          testID="payables-screen"
          query={payables}
          filters={
            owed.length > 0 && (
              <View style={styles.choices}>
                <FilterChips
                  accessibilityLabel={t('purchasing.account.show')}
                  options={optionsOf(FILTERS, (text) => t(`purchasing.account.${text}`))}
                  value={filter}
                  onChange={setFilter}
                  testID="payables-filter"
                />
                <View style={styles.sorts}>
                  <Text {...HIDDEN} variant="labelLarge" style={{ color: colors.onSurfaceVariant }}>
                    {t('purchasing.account.sort')}
                  </Text>
                  <FilterChips
                    scroll
                    accessibilityLabel={t('purchasing.account.sort')}
                    options={optionsOf(SORTS, (text) => t(`purchasing.account.${text}`))}
                    value={sort}
                    onChange={setSort}
                    testID="payables-sort"
                  />
                </View>
              </View>
            )
          }
          listKey={`${filter} ${sort}`}
          sections={sectionsOf(
            rows,
            (payable) => (sort === 'urgency' ? bucketOf(payable) : 'suppliers'),
            (first) =>
              sort === 'urgency'
                ? t(`purchasing.account.buckets.${bucketOf(first)}`)
                : t('purchasing.account.suppliers', { count: rows.length }),
          )}
          keyOf={({ supplierId }) => supplierId}
          renderRow={(payable) => (
            <PayableRow
              payable={payable}
              today={today}
              selected={payable.supplierId === selectedId}
              onOpen={openSupplier}
              onPay={canPay ? pay : undefined}
            />
          )}
          header={
            owed.length > 0 && <PayableTotals payables={owed} onOpen={twoPane ? openSupplier : undefined} />
          }
          empty={
            owed.length === 0 || filter === 'all' ? (
              <EmptyState
                tone="success"
                icon="cash-check"
                title={t('purchasing.account.allPaidTitle')}
                body={t('purchasing.account.allPaidBody')}
              />
            ) : (
              <EmptyState
                compact
                tone="success"
                icon="calendar-check-outline"
                title={t(`purchasing.account.${NOTHING_LEFT[filter].title}`)}
                body={t(`purchasing.account.${NOTHING_LEFT[filter].body}`)}
                actionLabel={t('purchasing.account.showAll')}
                onAction={() => setFilter('all')}
                actionTestID="payables-empty-action"
              />
            )
          }
        />
      }
      detail={
        selectedId ? (
          <SupplierAccount
            key={selectedId}
            embedded
            supplierId={selectedId}
            navigation={navigation}
            payRequest={toPay?.supplierId === selectedId ? toPay.pressedAt : 0}
            onChanged={() => void payables.reload()}
          />
        ) : null
      }
      emptyDetail={{
        icon: 'account-cash-outline',
        title: t('purchasing.account.selectTitle'),
        body: t('purchasing.account.selectBody'),
      }}
    />
  );
}

/**
 * Turns a table of texts into chip options in the order of its keys. With FILTERS, the entry all:
 * 'filterAll' becomes { value: 'all', label: t('purchasing.account.filterAll') }. Text stays a
 * union of literals, so the compiler can check the keys that labelOf builds from it.
 */
function optionsOf<Value extends string, Text extends string>(
  texts: Readonly<Record<Value, Text>>,
  labelOf: (text: Text) => string,
): { value: Value; label: string }[] {
  // Object.keys is typed as string[], so the cast gives the values back their narrow type; it
  // holds as long as the table has no keys beyond Value.
  return (Object.keys(texts) as Value[]).map((value) => ({ value, label: labelOf(texts[value]) }));
}

interface PayableTotalsProps {
  payables: readonly Payable[];
  /** Opens a supplier beside the list; then the largest ones are offered too. */
  onOpen?: (supplierId: string) => void;
}

/** What is owed to all suppliers together, and when it falls due. */
function PayableTotals({ payables, onOpen }: PayableTotalsProps) {
  const t = useT();
  // One result for the pills, the chart and its spoken summary, so that they show the same
  // amounts.
  const ageing = ageingOf(payables);
  const { overdue, week } = ageing;

  return (
    <>
      <AgeingCards
        ageing={ageing}
        total={{
          icon: 'truck-outline',
          tone: 'indigo',
          label: t('purchasing.account.youOwe'),
          caption: t('purchasing.account.withBalance', {
            count: payables.filter(({ balance }) => balance > 0).length,
          }),
          testID: 'payables-hero',
          valueTestID: 'payables-owed',
        }}
        pills={{
          overdue: {
            text: t('purchasing.account.overdueAmount', { amount: formatInr(overdue) }),
            icon: 'alert-circle-outline',
          },
          week: {
            text: t('purchasing.account.dueWeekAmount', { amount: formatInr(week) }),
            icon: 'calendar-alert',
          },
        }}
        chart={{
          title: t('purchasing.account.fallsDue'),
          accessibilitySummary: ageingSummary(t, ageing),
          testID: 'payables-ageing',
        }}
        segments={ageingSegments(t, ageing)}
      />
      {onOpen && <Largest payables={largestOf(payables)} onOpen={onOpen} />}
    </>
  );
}

/**
 * The rows are expected as largestOf returns them: positive balances, greatest first, at most
 * five.
 */
interface LargestProps {
  payables: readonly Payable[];
  onOpen: (supplierId: string) => void;
}

/**
 * Ranks the rows by their position and sends the key of a pressed bar, the supplier's id, to
 * onOpen. The section starts folded and drops its content when folded again.
 */
function Largest({ payables, onOpen }: LargestProps) {
  const t = useT();
  // Stays above the early return: the number of rows can change after a reload, and React needs
  // the same hooks at every render.
  const [isOpen, setIsOpen] = useState(false);
  // Sets the scale of the bars. Next to 900, a balance of 450 gets the fraction 450 / 900 = 0.5,
  // and the first row itself gets 1. The balance can't be zero here, since largestOf keeps what is
  // above zero.
  const [first] = payables;
  // A ranking needs at least two suppliers; the check for first also tells the compiler that the
  // array isn't empty.
  if (!first || payables.length < 2) return null;

  return (
    <AppCard>
      <DisclosureSection
        title={t('purchasing.account.top5')}
        subtitle={t('purchasing.account.owedMost', { name: first.supplierName })}
        icon="podium"
        iconTone="indigo"
        expanded={isOpen}
        onToggle={setIsOpen}
        keepMounted={false}
        testID="payables-top"
      >
        <HorizontalBarList
          rows={payables.map(({ supplierId, supplierName, balance }, index) => ({
            key: supplierId,
            rank: index + 1,
            title: supplierName,
            valueText: formatInr(balance),
            fraction: balance / first.balance,
          }))}
          onPressRow={({ key }) => onOpen(key)}
        />
      </DisclosureSection>
    </AppCard>
  );
}

/**
 * The two groups of chips share a line and wrap when it gets too narrow. React Native doesn't
 * shrink items by default, so flexShrink lets the sort group become narrower than its chips, which
 * then scroll.
 */
const styles = StyleSheet.create({
  sorts: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm, flexShrink: 1 },
  choices: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', gap: spacing.sm },
});
