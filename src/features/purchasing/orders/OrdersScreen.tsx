/*
 * Shows the branch's purchase orders in sections, with the chosen order beside the list where
 * there is room. OrdersScreen owns the filter, the paged list and the selection; OrderList
 * arranges the loaded orders and draws them as rows. A press on a row goes up through onOpen to
 * the master-detail hook, and a change made in the detail beside the list reloads the list.
 */
import { memo, useState } from 'react';

import { StatusChip } from '@/components/display/StatusChip';
import { TableChip } from '@/components/display/TableChip';
import { Fab } from '@/components/layout/Fab';
import { MasterDetail } from '@/components/layout/MasterDetail';
import { useRoomyRows } from '@/components/layout/useCrowded';
import { useMasterDetail } from '@/components/layout/useMasterDetail';
import { FilterChips } from '@/components/lists/FilterChips';
import { ListRow } from '@/components/lists/ListRow';
import { sectionsOf } from '@/components/lists/listSections';
import { PagedFooter } from '@/components/lists/PagedFooter';
import { pagePaths } from '@/components/lists/pagePaths';
import { RecordList } from '@/components/lists/RecordList';
import { usePagedList } from '@/components/lists/usePagedList';
import { EmptyState } from '@/components/states/EmptyState';
import { todayIst } from '@/format/dates';
import { useNow } from '@/format/useNow';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';

import { OrderDetail } from './OrderDetail';
import { dueInfo } from './orderTexts';
import {
  arranged,
  isAwaited,
  ORDER_STATUS,
  ORDERS,
  sectionOf,
  USUAL_FILTER,
  type OrderFilter,
  type PurchaseOrderSummary,
} from './purchaseOrder';
import { shortDate } from '../dateTexts';

/** The branch's purchase orders, those that wait for goods first. */
export function OrdersScreen({ navigation }: ScreenProps<'Orders'>) {
  const t = useT();
  const { branch } = useAuth();
  // Kept here and not in the list. It isn't part of the request below, so switching it rearranges
  // what is loaded without asking the server.
  const [filter, setFilter] = useState(USUAL_FILTER);
  // The branch is part of the page path, so the list is asked for one branch.
  const orders = usePagedList<PurchaseOrderSummary>(pagePaths(ORDERS, { branchId: branch?.branchId }));
  // selectedId decides whether a detail is drawn beside the list, and also serves as its key:
  // choosing another order mounts a new page, so no state of the former one is carried over.
  // openAlone is the way to the order's own page.
  const { selectedId, open } = useMasterDetail({
    openAlone: (id) => navigation.navigate('OrderDetail', { id }),
  });

  return (
    <MasterDetail
      testID="orders-split"
      list={
        <OrderList
          orders={orders}
          filter={filter}
          onFilter={setFilter}
          openId={selectedId}
          onOpen={open}
          onAdd={() => navigation.navigate('OrderForm')}
        />
      }
      detail={
        selectedId ? (
          <OrderDetail
            key={selectedId}
            id={selectedId}
            navigation={navigation}
            embedded
            onChange={() => void orders.query.reload()}
          />
        ) : null
      }
      emptyDetail={{
        icon: 'clipboard-text-outline',
        title: t('purchasing.orders.selectTitle'),
        body: t('purchasing.orders.selectBody'),
      }}
    />
  );
}

interface OrderListProps {
  /**
   * The whole paged list and not only its items, because RecordList needs its query and the footer
   * needs the list itself.
   */
  orders: ReturnType<typeof usePagedList<PurchaseOrderSummary>>;
  filter: OrderFilter;
  onFilter: (filter: OrderFilter) => void;
  /** The order whose page stands beside the list. */
  openId: string | null;
  /**
   * Takes the id, so that one function can serve all rows.
   */
  onOpen: (id: string) => void;
  onAdd: () => void;
}

/** Orders by how far they have come; the filter looks through those that are loaded. */
function OrderList({ orders, filter, onFilter, openId, onOpen, onAdd }: OrderListProps) {
  const t = useT();
  const { can } = useAuth();
  // Worked out once for the list and passed to the rows as text. Though useNow may renew the time,
  // a row sees a new value only when the day changes.
  const today = todayIst(useNow());
  // Until the first page is there, data is undefined and the list works with no items.
  const { items = [] } = orders.query.data ?? {};
  // Without this right the button for a new order is missing, and the empty list uses a text for
  // viewers.
  const canOrder = can('purchases.create');

  // The orders are arranged under the filter first and then cut into sections, whose titles come
  // from the first order in each. The footer is told when the filter is open, since orders that
  // are loaded may then be out of sight.
  return (
    <RecordList
      testID="orders-screen"
      query={orders.query}
      filters={
        <FilterChips
          accessibilityLabel={t('purchasing.orders.show')}
          options={[
            { value: 'open', label: t('purchasing.orders.filterOpen') },
            { value: 'all', label: t('purchasing.orders.filterAll') },
          ]}
          value={filter}
          onChange={onFilter}
          testID="orders-filter"
        />
      }
      fab={
        canOrder && (
          <Fab
            icon="clipboard-plus-outline"
            label={t('purchasing.orders.newOrder')}
            onPress={onAdd}
            testID="order-new"
          />
        )
      }
      listKey={filter}
      sections={sectionsOf(arranged(items, filter), sectionOf, (first) =>
        t(`purchasing.orders.sections.${sectionOf(first)}`),
      )}
      keyOf={({ id }) => id}
      renderRow={(order) => (
        <OrderRow order={order} today={today} isShown={order.id === openId} onOpen={onOpen} />
      )}
      empty={<NoOrders filter={filter} canOrder={canOrder} />}
      footer={
        <PagedFooter
          list={orders}
          filtered={filter === 'open'}
          noun={t('purchasing.orders.noun')}
          testID="orders-more"
        />
      }
    />
  );
}

interface OrderRowProps {
  order: PurchaseOrderSummary;
  today: string;
  /** Whether the page of this record stands beside the list. */
  isShown: boolean;
  onOpen: (id: string) => void;
}

/**
 * Memoized to spare rows when the list renders again. This works only while order and onOpen stay
 * the same objects, which is why the row adds its id itself instead of being given a function of
 * its own.
 */
const OrderRow = memo(function OrderRow({ order, today, isShown, onOpen }: OrderRowProps) {
  const t = useT();
  const isRoomy = useRoomyRows();
  const { id, number, status, supplierName, expectedOn, lineCount } = order;
  // Rows of orders that aren't awaited get no due chip. A draft with a date shows the wanted day
  // as its meta text instead.
  const due = isAwaited(order) ? dueInfo(expectedOn, today) : null;
  // An order without a number is described as not sent, and a missing line count is shown as 0
  // products.
  return (
    <ListRow
      leading={{ avatar: supplierName }}
      title={supplierName}
      description={t('purchasing.orders.rowDescription', {
        number: number ?? t('purchasing.orders.notSent'),
        products: t('purchasing.orders.productCount', { count: lineCount ?? 0 }),
      })}
      meta={
        status === 'Draft' && expectedOn
          ? t('purchasing.orders.wantedBy', { date: shortDate(expectedOn) })
          : undefined
      }
      below={
        <>
          <TableChip table={ORDER_STATUS} value={status} />
          {due && <StatusChip size="sm" {...due} />}
        </>
      }
      // On a phone the number needs its room.
      chevron={isRoomy}
      selected={isShown}
      onPress={() => onOpen(id)}
      testID={`order-${id}`}
    />
  );
});

/**
 * An empty open filter doesn't mean that there are no orders at all, so it has its own texts. Each
 * case also has a wording for users who can't create orders.
 */
function NoOrders({ filter, canOrder }: { filter: OrderFilter; canOrder: boolean }) {
  const t = useT();
  return filter === 'open' ? (
    <EmptyState
      icon="clipboard-check-outline"
      title={t('purchasing.orders.emptyOpenTitle')}
      body={t(canOrder ? 'purchasing.orders.emptyOpenBody' : 'purchasing.orders.emptyOpenViewer')}
    />
  ) : (
    <EmptyState
      icon="clipboard-text-outline"
      title={t('purchasing.orders.emptyAllTitle')}
      body={t(canOrder ? 'purchasing.orders.emptyAllBody' : 'purchasing.orders.emptyAllViewer')}
    />
  );
}
