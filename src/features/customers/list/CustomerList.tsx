/*
 * Lists customers under a search field, with tiles above the rows that lead to other customer
 * screens. Typed text is trimmed and delayed into a term, which `searchCustomers` answers with
 * some rows and a total; the headings, the footnote and the empty state follow from that answer.
 * Permissions decide whether adding is offered and which tiles appear. Opening and adding are left
 * to the parent through callbacks, and `ListStart` scrolls to the rows when the searched term
 * changes.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { QuickActionTile } from '@/components/cards/QuickActionTile';
import { Fab } from '@/components/layout/Fab';
import { scrollToTop } from '@/components/layout/useReveal';
import { useScreenLayout } from '@/components/layout/useScreenLayout';
import { ListFootnote } from '@/components/lists/ListFootnote';
import { RecordList } from '@/components/lists/RecordList';
import { useShownChoice } from '@/components/lists/useShownChoice';
import { useReducedMotion } from '@/components/motion/useMotion';
import { EmptyState } from '@/components/states/EmptyState';
import { useDebouncedValue } from '@/data/useDebouncedValue';
import { useScreenData } from '@/data/useScreenData';
import { AppSearch } from '@/devices/search/AppSearch';
import { useT } from '@/i18n/useLanguage';
import { hasScreen } from '@/navigation/hasScreen';
import type { RecordNavigation } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';

import { CustomerRow } from './CustomerRow';
import { searchCustomers } from '../customer';
import { startedFrom, type NewCustomer } from '../picker/newCustomer';

interface CustomerListProps {
  /** The customer whose page stands beside the list. */
  openId: string | null;
  onOpen: (id: string) => void;
  /**
   * Called without fields by the add button, and with the unmatched search as a name or mobile
   * number by the empty state.
   */
  onAdd: (begun?: NewCustomer) => void;
  navigation: RecordNavigation;
}

const LIMIT = 50;

/** Finds a customer, and leads to those who owe money or need a refill. */
export function CustomerList({ openId, onOpen, onAdd, navigation }: CustomerListProps) {
  const t = useT();
  const { api, can } = useAuth();
  const [search, setSearch] = useState('');
  // Trimming comes before the delay, so a space typed after "ram" leaves the term as it is and
  // asks for nothing new.
  const term = useDebouncedValue(search.trim());
  const canManage = can('customers.manage');
  const customers = useScreenData(() => searchCustomers(api, term, LIMIT), [term]);
  const { items = [], totalCount = 0 } = customers.data ?? {};
  const searched = useShownChoice(customers.switching, term);
  const shown = items.length;
  // With 50 rows of 120 the subtitle and the footnote both tell that the list is cut; with 50 of
  // 50 the subtitle is a plain count.
  const isCapped = totalCount > shown;

  // The add button wraps `onAdd` so that its press event can't arrive as `begun`. The search field
  // counts as loading as soon as its text differs from the delayed term, before any request has
  // started.
  return (
    <RecordList
      testID="customer-list"
      query={customers}
      filters={
        <AppSearch
          value={search}
          onChangeText={setSearch}
          placeholder={t('customers.list.searchPlaceholder')}
          loading={search.trim() !== term || customers.switching}
          voice
          testID="customer-list-search"
        />
      }
      fab={
        canManage && (
          <Fab
            icon="account-plus-outline"
            label={t('customers.list.add')}
            onPress={() => onAdd()}
            testID="customer-list-add"
          />
        )
      }
      sections={[
        {
          key: 'found',
          title: t(searched ? 'customers.list.matches' : 'customers.list.title'),
          subtitle: isCapped
            ? t('customers.list.shownOf', { shown, total: totalCount })
            : t('customers.list.count', { count: shown }),
          items,
        },
      ]}
      keyOf={({ id }) => id}
      renderRow={(customer) => (
        <CustomerRow customer={customer} isOpen={customer.id === openId} onOpen={onOpen} />
      )}
      header={
        <>
          <View style={styles.ways}>
            <Ways navigation={navigation} />
          </View>
          <ListStart searched={searched} />
        </>
      }
      empty={
        searched ? (
          <EmptyState
            icon="account-search-outline"
            title={t('customers.list.noMatchTitle', { term: searched })}
            body={t('customers.list.noMatchBody')}
            actionLabel={canManage ? t('customers.list.addNamed', { term: searched }) : undefined}
            onAction={() => onAdd(startedFrom(searched))}
            secondaryActionLabel={t('customers.list.clearSearch')}
            onSecondaryAction={() => setSearch('')}
          />
        ) : (
          <EmptyState
            icon="account-group-outline"
            title={t('customers.list.emptyTitle')}
            body={t('customers.list.emptyBody')}
          />
        )
      }
      footer={
        isCapped ? (
          <ListFootnote>{t('customers.list.capped', { shown, total: totalCount })}</ListFootnote>
        ) : undefined
      }
    />
  );
}

/**
 * `right` is set just where a permission is needed, and `as const` keeps the literals from which
 * routes and message keys are typed. `refills` as a `text` needs both `customers.list.refills` and
 * `customers.list.refillsBody`.
 */
const WAYS = [
  { route: 'Receivables', text: 'receivables', icon: 'cash-clock', tone: 'rose' },
  { route: 'Refills', text: 'refills', icon: 'pill', tone: 'teal' },
  {
    route: 'CustomerImport',
    text: 'import',
    icon: 'account-multiple-plus-outline',
    tone: 'teal',
    right: 'customers.manage',
  },
  {
    route: 'CustomerInsights',
    text: 'insights',
    icon: 'account-heart-outline',
    tone: 'plum',
    right: 'ai.customer_insights',
  },
] as const;

/** What else there is to do about customers. */
function Ways({ navigation }: { navigation: RecordNavigation }) {
  const t = useT();
  const { can } = useAuth();
  // The `in` check comes first because some entries have no `right`; those depend on `hasScreen`
  // alone.
  return WAYS.filter((way) => (!('right' in way) || can(way.right)) && hasScreen(way.route)).map(
    ({ route, text, icon, tone }) => (
      <QuickActionTile
        key={route}
        layout="row"
        icon={icon}
        tone={tone}
        label={t(`customers.list.${text}`)}
        description={t(`customers.list.${text}Body`)}
        onPress={() => navigation.navigate(route)}
        testID={`customers-${text}`}
      />
    ),
  );
}

/** Above the first customer. On a phone a keyboard leaves room for the ways alone, so a search scrolls past them. */
function ListStart({ searched }: { searched: string }) {
  const { scrollRef } = useScreenLayout();
  const reduced = useReducedMotion();
  const start = useRef<View>(null);

  // As an effect event this reads the current motion setting without being a dependency, so
  // changing that setting doesn't scroll the list again.
  const showMatches = useEffectEvent(() => {
    if (scrollRef?.current && start.current) scrollToTop(scrollRef.current, start.current, !reduced);
  });
  // Clearing the search gives an empty term, which leaves the scroll position alone.
  useEffect(() => {
    if (searched) showMatches();
  }, [searched]);

  // Without `collapsable={false}` Android may flatten an empty view away, and the ref would have
  // nothing to scroll to.
  return <View ref={start} collapsable={false} style={styles.start} />;
}

/**
 * The two margins of `start` add up to minus `spacing.lg`, whatever `spacing.sm` is.
 */
const styles = StyleSheet.create({
  ways: { gap: spacing.sm },
  // It takes no room of its own, and stands clear of the last way's shadow.
  start: { marginTop: spacing.sm, marginBottom: -spacing.sm - spacing.lg },
});
