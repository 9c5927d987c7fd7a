/*
 * Shows the customer list, and beside it the page of the chosen customer where there is room for
 * two panes. The selected id from `useMasterDetail` ties the halves together: a pressed row sets
 * off `open`, the id marks its row and picks the detail. Inside the list, typed text becomes a
 * delayed term, `searchCustomers` answers it, and the rows, counts and empty state follow from the
 * answer. The screen does the navigating, so the list gets callbacks and ready-made tiles. A
 * `selectId` route parameter opens a customer from outside, and is cleared as it is used.
 */
import { memo, useEffect, useEffectEvent, useRef, useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppIconButton } from '@/components/buttons/AppIconButton';
import { QuickActionTile } from '@/components/cards/QuickActionTile';
import { StatusChip } from '@/components/display/StatusChip';
import { Fab } from '@/components/layout/Fab';
import { MasterDetail } from '@/components/layout/MasterDetail';
import { useRoomyRows } from '@/components/layout/useCrowded';
import { useMasterDetail } from '@/components/layout/useMasterDetail';
import { scrollToTop } from '@/components/layout/useReveal';
import { useScreenLayout } from '@/components/layout/useScreenLayout';
import { useShownChoice } from '@/components/lists/FilterChips';
import { ListFootnote } from '@/components/lists/ListFootnote';
import { ListRow } from '@/components/lists/ListRow';
import { RecordList } from '@/components/lists/RecordList';
import { RowWithButtons } from '@/components/lists/RowWithButtons';
import { useReducedMotion } from '@/components/motion/useMotion';
import { EmptyState } from '@/components/states/EmptyState';
import { useDebouncedValue } from '@/data/useDebouncedValue';
import { useScreenData } from '@/data/useScreenData';
import { AppSearch } from '@/devices/search/AppSearch';
import { formatQuantity } from '@/format/money';
import { formatMobile } from '@/format/phoneAndEmail';
import { useT } from '@/i18n/useLanguage';
import { hasScreen } from '@/navigation/openScreen';
import type { RecordNavigation, ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';

import { CustomerDetail } from '../account/CustomerDetail';
import { callNumber } from '../callNumber';
import { MOST_LISTED, searchCustomers, type CustomerSummary } from '../customer';
import { startedFrom, type NewCustomer } from '../form/customerFields';

/** Everybody who has an account with the pharmacy; on a tablet with the page of the chosen one beside the list. */
export function CustomersScreen({ navigation, route }: ScreenProps<'Customers'>) {
  const t = useT();
  // `openAlone` pushes the customer's page as a screen of its own, for a layout that has no second
  // pane.
  const { selectedId, open, twoPane } = useMasterDetail({
    openAlone: (id) => navigation.navigate('CustomerDetail', { id }),
  });

  const selectId = route.params?.selectId;
  // The parameter is cleared before the customer is opened. If it stayed, a later navigation with
  // the same id would leave `selectId` unchanged and the effect below wouldn't run. As an effect
  // event it uses the current `navigation` and `open` without making them dependencies.
  const openSaved = useEffectEvent((id: string) => {
    navigation.setParams({ selectId: undefined });
    open(id);
  });
  // Clearing the parameter runs this effect once more with `undefined`, which the check lets pass
  // without opening anything.
  useEffect(() => {
    if (selectId) openSaved(selectId);
  }, [selectId]);

  // The `key` on the detail mounts a fresh page for another customer, so no state of the previous
  // one is carried over. `onAdd` passes a begun name and mobile as route parameters; spreading an
  // absent `begun`, or the `false` of a single pane, adds none, so `fromSplit` is set just with
  // two panes.
  return (
    <MasterDetail
      testID="customers-screen"
      list={
        <CustomerList
          openId={selectedId}
          onOpen={open}
          onAdd={(begun) =>
            navigation.navigate('CustomerForm', { ...begun, ...(twoPane && { fromSplit: true }) })
          }
          ways={<Ways navigation={navigation} />}
        />
      }
      detail={
        selectedId ? (
          <CustomerDetail key={selectedId} id={selectedId} navigation={navigation} embedded />
        ) : null
      }
      emptyDetail={{
        icon: 'account-outline',
        title: t('customers.list.selectTitle'),
        body: t('customers.list.selectBody'),
      }}
    />
  );
}

/**
 * An entry without `right` is open to whoever has the screen. `text` is used three times, as label
 * key, as description key with `Body` appended and in the test id, so `import` needs
 * `customers.list.import` and `customers.list.importBody`.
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
  // Both conditions must hold: a user with `customers.manage` still gets no import tile when
  // `hasScreen` denies the route.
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

interface CustomerListProps {
  /** The customer whose page stands beside the list. */
  openId: string | null;
  onOpen: (id: string) => void;
  /**
   * `begun` carries what an unsuccessful search had typed; "ram" arrives as the name `ram` with an
   * empty mobile.
   */
  onAdd: (begun?: NewCustomer) => void;
  /** What else there is to do about customers. */
  ways: ReactNode;
}

/** Finds a customer. */
function CustomerList({ openId, onOpen, onAdd, ways }: CustomerListProps) {
  const t = useT();
  const { api, can } = useAuth();
  const [search, setSearch] = useState('');
  // The request follows this delayed term and not `search`, so "ra" quickly followed by "ram "
  // leads to one search, for "ram".
  const term = useDebouncedValue(search.trim());
  const canManage = can('customers.manage');
  const customers = useScreenData(() => searchCustomers(api, term, MOST_LISTED), [term]);
  // Until data is there the list counts as empty with a total of 0, so it isn't taken for a cut
  // one.
  const { items = [], totalCount = 0 } = customers.data ?? {};
  // The wording below uses this value in place of `term`. It is derived from the term together
  // with the switching flag, since the rows on screen may still belong to the previous search.
  const searched = useShownChoice(customers.switching, term);
  const shown = items.length;
  // The server's total is compared with the rows received, not with `MOST_LISTED`, so one row of
  // 120 counts as cut too.
  const isCapped = totalCount > shown;

  // `onAdd` is called through an arrow function, as the press event would otherwise be taken for
  // `begun`. Without `customers.manage` the add button is gone and the empty state gets no action
  // label, which leaves clearing the search as the way on.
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
            ? t('customers.list.shownOf', { shown, total: formatQuantity(totalCount) })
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
          <View style={styles.ways}>{ways}</View>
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
          <ListFootnote>
            {t('customers.list.capped', { shown, total: formatQuantity(totalCount) })}
          </ListFootnote>
        ) : undefined
      }
    />
  );
}

interface CustomerRowProps {
  customer: CustomerSummary;
  /** Whether the page of this record stands beside the list. */
  isOpen: boolean;
  onOpen: (id: string) => void;
}

/**
 * Typing renders the list anew on each keystroke; `memo` spares the rows whose customer, `isOpen`
 * and `onOpen` are the same as before.
 */
const CustomerRow = memo(function CustomerRow({ customer, isOpen, onOpen }: CustomerRowProps) {
  const t = useT();
  const { id, name, mobile, gstin } = customer;
  // The empty fallback satisfies the type: both the button and the accessibility action are
  // offered just when there is a number.
  const call = () => callNumber(mobile ?? '');
  const callLabel = t('customers.list.callA11y', { name });
  const chip = gstin && <StatusChip size="sm" tone="info" label="GST" />;
  const isRoomy = useRoomyRows();

  // The description drops missing parts before joining, so a customer without a GSTIN gets no
  // dangling dot.
  return (
    <RowWithButtons
      selected={isOpen}
      buttons={mobile && <AppIconButton icon="phone-outline" accessibilityLabel={callLabel} onPress={call} />}
    >
      <ListRow
        leading={{ avatar: name }}
        title={name}
        description={[formatMobile(mobile), gstin].filter(Boolean).join(' · ')}
        below={!isRoomy && chip}
        trailing={isRoomy && chip}
        selected={isOpen}
        onPress={() => onOpen(id)}
        accessibilityActions={mobile ? [{ name: 'call', label: callLabel }] : undefined}
        onAccessibilityAction={call}
        testID={`customer-${id}`}
      />
    </RowWithButtons>
  );
});

/** Above the first customer. On a phone a keyboard leaves room for the ways alone, so a search scrolls past them. */
function ListStart({ searched }: { searched: string }) {
  const { scrollRef } = useScreenLayout();
  const reduced = useReducedMotion();
  const start = useRef<View>(null);

  // Reading `reduced` in an effect event keeps it out of the dependencies, so a changed motion
  // setting alone causes no scrolling.
  const showMatches = useEffectEvent(() => scrollToTop(scrollRef, start, !reduced));
  // Runs for a new, non-empty term; going back to the full list doesn't move it.
  useEffect(() => {
    if (searched) showMatches();
  }, [searched]);

  // This empty view is the scroll target. `collapsable={false}` keeps Android from optimising it
  // away, which would leave the ref without a native view.
  return <View ref={start} collapsable={false} style={styles.start} />;
}

/**
 * The top margin is taken back by the first part of the bottom one, which leaves minus
 * `spacing.lg` in total. A change to one margin has to be matched in the other.
 */
const styles = StyleSheet.create({
  ways: { gap: spacing.sm },
  // The element takes no room of its own, and stands clear of the last way's shadow.
  start: { marginTop: spacing.sm, marginBottom: -spacing.sm - spacing.lg },
});
