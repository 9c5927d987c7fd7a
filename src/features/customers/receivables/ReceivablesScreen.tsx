import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { IconName } from '@/components/display/icons';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { FilterChips } from '@/components/lists/FilterChips';
import { RecordList } from '@/components/lists/RecordList';
import { EmptyState } from '@/components/states/EmptyState';
import { outcomeOf } from '@/data/outcomeOf';
import { useScreenData } from '@/data/useScreenData';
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
import { ReceivableRow } from './ReceivableRow';
import { ageingOf } from '../../ledger/ageing';
import { AgeingCards } from '../../ledger/AgeingCards';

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
  const owed = receivables.data ?? [];

  const openCustomer = (id: string) => navigation.navigate('CustomerDetail', { id });
  const remind = async (receivable: Receivable) => {
    const { failure } = await outcomeOf(() => sendDuesReminder(receivable, branch?.name));
    if (!failure) return;
    show(t(receivable.mobile ? 'printing.whatsAppFailed' : 'customers.receivables.shareFailed'), {
      tone: 'error',
    });
  };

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
  const ageing = ageingOf(receivables);
  const { overdue, week, later } = ageing;
  const amounts = {
    owed: formatInr(ageing.owed),
    overdue: formatInr(overdue),
    week: formatInr(week),
  };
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

const styles = StyleSheet.create({
  choices: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', gap: spacing.sm },
});
