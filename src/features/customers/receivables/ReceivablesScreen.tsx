/*
 * Lists the customers with a balance, under totals and with a choice of filter and sort order. The
 * loaded receivables stay as fetched; arranged derives the visible rows from them at each render,
 * while Totals takes the whole list, so its sums do not change with the filter. Each row calls by
 * itself but hands opening and reminding back to the screen, which has the navigation, the branch
 * name and the snackbar.
 */
import { memo, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { ProgressBar } from '@/charts/ProgressBar';
import { AppIconButton } from '@/components/buttons/AppIconButton';
import type { IconName } from '@/components/display/icons';
import { MoneyText } from '@/components/display/MoneyText';
import { StatusChip } from '@/components/display/StatusChip';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { useRoomyRows } from '@/components/layout/useCrowded';
import { FilterChips } from '@/components/lists/FilterChips';
import { ListRow } from '@/components/lists/ListRow';
import { RecordList } from '@/components/lists/RecordList';
import { RowWithButtons } from '@/components/lists/RowWithButtons';
import { EmptyState } from '@/components/states/EmptyState';
import { outcomeOf } from '@/data/outcomeOf';
import { useScreenData } from '@/data/useScreenData';
import { shortDate } from '@/format/dates';
import { formatInr } from '@/format/money';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';

import { sendDuesReminder } from './duesReminder';
import {
  arranged,
  fetchReceivables,
  RECEIVABLE_FILTERS,
  RECEIVABLE_SORTS,
  USUAL_FILTER,
  USUAL_SORT,
  type Receivable,
  type ReceivableSort,
} from './receivable';
import { ageingOf } from '../../ledger/ageing';
import { AgeingCards } from '../../ledger/AgeingCards';
import { callNumber } from '../callNumber';

/**
 * Typed as a Record, so a new ReceivableSort does not compile until it has an icon here.
 */
const SORT_ICONS: Record<ReceivableSort, IconName> = {
  largest: 'sort-descending',
  oldest: 'sort-calendar-ascending',
};

/** Who owes the pharmacy money, how much and since when. */
export function ReceivablesScreen({ navigation }: ScreenProps<'Receivables'>) {
  const t = useT();
  const { api, branch } = useAuth();
  const { show } = useSnackbar();
  const receivables = useScreenData(() => fetchReceivables(api));
  const [filter, setFilter] = useState(USUAL_FILTER);
  const [sort, setSort] = useState(USUAL_SORT);
  // Empty until the data has arrived, which also keeps the filters and the totals away until there
  // is something to count.
  const owed = receivables.data ?? [];

  const openCustomer = (id: string) => navigation.navigate('CustomerDetail', { id });
  // outcomeOf hands back the failure as a value, so nothing has to be caught here. Success is
  // silent. The message follows the mobile number, just as the row's icon does: with a number it
  // speaks of WhatsApp, without one of sharing.
  const remind = async (receivable: Receivable) => {
    const { failure } = await outcomeOf(() => sendDuesReminder(receivable, branch?.name));
    if (!failure) return;
    show(t(receivable.mobile ? 'printing.whatsAppFailed' : 'customers.receivables.shareFailed'), {
      tone: 'error',
    });
  };

  // The two empty states answer different questions. If nobody is listed at all, that is good
  // news; if only the filter leaves no rows, a button brings back the usual filter and leaves the
  // sort order alone. The listKey joins both choices, so a change of either gives a new key.
  return (
    <RecordList
      testID="receivables-screen"
      query={receivables}
      filters={
        owed.length > 0 && (
          <View style={styles.choices}>
            <FilterChips
              accessibilityLabel={t('customers.receivables.show')}
              options={RECEIVABLE_FILTERS.map((value) => ({
                value,
                label: t(`customers.receivables.filter.${value}`),
              }))}
              value={filter}
              onChange={setFilter}
              testID="receivables-filter"
            />
            <FilterChips
              accessibilityLabel={t('customers.receivables.sortBy')}
              options={RECEIVABLE_SORTS.map((value) => ({
                value,
                icon: SORT_ICONS[value],
                label: t(`customers.receivables.sort.${value}`),
              }))}
              value={sort}
              onChange={setSort}
              testID="receivables-sort"
            />
          </View>
        )
      }
      listKey={`${filter} ${sort}`}
      sections={[{ key: 'customers', items: arranged(owed, filter, sort) }]}
      keyOf={({ customerId }) => customerId}
      renderRow={(receivable) => (
        <ReceivableRow receivable={receivable} onOpen={openCustomer} onRemind={remind} />
      )}
      header={owed.length > 0 && <Totals receivables={owed} />}
      empty={
        owed.length === 0 ? (
          <EmptyState
            tone="success"
            icon="cash-check"
            title={t('customers.receivables.emptyTitle')}
            body={t('customers.receivables.emptyBody')}
          />
        ) : (
          <EmptyState
            compact
            icon="account-search-outline"
            title={t('customers.receivables.noneTitle')}
            body={t('customers.receivables.noneBody')}
            actionLabel={t('customers.receivables.showAll')}
            onAction={() => setFilter(USUAL_FILTER)}
          />
        )
      }
    />
  );
}

/** What all customers owe together, and when it falls due. */
function Totals({ receivables }: { receivables: readonly Receivable[] }) {
  const t = useT();
  // The sums are worked out once and used twice: as plain numbers for the chart's segments and as
  // formatted text for the pills and the summary.
  const ageing = ageingOf(receivables);
  const { overdue, week, later } = ageing;
  const amounts = {
    owed: formatInr(ageing.owed),
    overdue: formatInr(overdue),
    week: formatInr(week),
  };
  // Serves as both the visible summary and the spoken one, so they cannot drift apart.
  const spoken = t('customers.receivables.spoken', amounts);

  return (
    <AgeingCards
      ageing={ageing}
      total={{ label: t('customers.receivables.kpi'), testID: 'receivables-owed' }}
      pills={{
        overdue: { text: t('customers.receivables.pillOverdue', { amount: amounts.overdue }) },
        week: { text: t('customers.receivables.pillWeek', { amount: amounts.week }) },
      }}
      chart={{
        title: t('customers.receivables.chartTitle'),
        summary: spoken,
        accessibilitySummary: spoken,
      }}
      segments={[
        { key: 'overdue', label: t('customers.receivables.segmentOverdue'), value: overdue, color: 'error' },
        { key: 'week', label: t('customers.receivables.segmentWeek'), value: week, color: 'warning' },
        { key: 'later', label: t('customers.receivables.segmentLater'), value: later, color: 'success' },
      ]}
    />
  );
}

interface ReceivableRowProps {
  receivable: Receivable;
  onOpen: (customerId: string) => void;
  /**
   * Gets the whole receivable, as the reminder and its failure message need more than the id.
   */
  onRemind: (receivable: Receivable) => void;
}

/**
 * memo spares a row from rendering again while its props are the same references; the hooks inside
 * can still make it render.
 */
const ReceivableRow = memo(function ReceivableRow({ receivable, onOpen, onRemind }: ReceivableRowProps) {
  const t = useT();
  const isRoomy = useRoomyRows();
  const { customerId, customerName: name, mobile, balance } = receivable;
  // Converted once, for the comparison and the division below. A null becomes 0 and so draws no
  // bar.
  const overdue = Number(receivable.overdue);
  const call = {
    name: 'call',
    label: t('customers.receivables.callA11y', { name }),
    icon: 'phone-outline',
    isOffered: Boolean(mobile),
    // Reached only with a mobile number, as isOffered drops the action otherwise; the fallback is
    // there for the type.
    act: () => callNumber(mobile ?? ''),
  };
  // Offered without a mobile number too, then with a message icon, because the reminder can be
  // shared another way. A balance of exactly 0 gets no reminder either.
  const remind = {
    name: 'remind',
    label: t('customers.receivables.remindA11y', { name }),
    icon: mobile ? 'whatsapp' : 'message-text-outline',
    // Who has paid in advance has nothing to be reminded of.
    isOffered: balance > 0,
    act: () => onRemind(receivable),
  };
  // Feeds the buttons and the accessibility actions alike, so an action that is not offered is
  // missing from both.
  const actions = [call, remind].filter(({ isOffered }) => isOffered);
  // The sign is dropped because tone and chip already mark an advance: -350 appears as 350 in the
  // success tone.
  const amount = (
    <MoneyText
      size="title"
      amount={Math.abs(balance)}
      tone={balance < 0 ? 'success' : undefined}
      style={styles.atEnd}
    />
  );

  // The amount appears in one of two places: at the end of a roomy row, or on the chip's line in a
  // narrow one. The bar shows overdue as a part of the balance, so 250 of 1000 gives 0.25; without
  // a balance above 0 there is nothing to divide by. An accessibility action is looked up by its
  // name, and an unknown name does nothing.
  return (
    <RowWithButtons
      buttons={
        <View style={isRoomy && styles.besideEachOther}>
          {actions.map(({ name: key, icon, label, act }) => (
            <AppIconButton key={key} icon={icon} accessibilityLabel={label} onPress={act} />
          ))}
        </View>
      }
    >
      <ListRow
        leading={{ avatar: name }}
        title={name}
        trailing={isRoomy && amount}
        below={
          <View style={styles.dues}>
            <View style={styles.line}>
              <DueChip receivable={receivable} />
              {!isRoomy && amount}
            </View>
            {balance > 0 && overdue > 0 && (
              <ProgressBar
                height={4}
                tone="error"
                animate={false}
                value={overdue / balance}
                accessibilityLabel={t('customers.receivables.shareOverdue')}
              />
            )}
          </View>
        }
        onPress={() => onOpen(customerId)}
        accessibilityActions={actions.map(({ name: action, label }) => ({ name: action, label }))}
        onAccessibilityAction={({ nativeEvent }) =>
          actions.find(({ name: action }) => action === nativeEvent.actionName)?.act()
        }
        testID={`receivable-${customerId}`}
      />
    </RowWithButtons>
  );
});

/** How urgent it is. */
function DueChip({ receivable }: { receivable: Receivable }) {
  const t = useT();
  const { balance, overdue, dueWithin7Days, oldestUnpaidDueDate } = receivable;
  // Tested first, so a customer in advance is never shown as overdue, whatever the other amounts
  // say.
  if (balance < 0) return <StatusChip size="sm" tone="success" label={t('customers.receivables.advance')} />;
  if (Number(overdue) > 0) {
    // Without a due date the chip still says overdue, just not since when.
    const label = oldestUnpaidDueDate
      ? t('customers.receivables.overdueSince', { date: shortDate(oldestUnpaidDueDate) })
      : t('customers.receivables.overdue');
    return <StatusChip size="sm" variant="solid" tone="error" label={label} />;
  }
  // Only reached with nothing overdue. If nothing falls due within 7 days either, the result is
  // false, which React draws as nothing.
  return (
    Number(dueWithin7Days) > 0 && (
      <StatusChip size="sm" tone="warning" label={t('customers.receivables.dueThisWeek')} />
    )
  );
}

const styles = StyleSheet.create({
  choices: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', gap: spacing.sm },
  besideEachOther: { flexDirection: 'row' },
  dues: { width: '100%', gap: spacing.xs },
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: spacing.xs },
  atEnd: { marginLeft: 'auto' },
});
