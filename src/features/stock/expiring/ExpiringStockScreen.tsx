/*
 * Loads the expiring stock of the current branch and shows it as a list in sections, with filter
 * chips and a chart above it and a sheet of actions for a single batch. The server's rows are one
 * per batch and location; they are grouped into batches first, and counts, filter and sections
 * work on those, while the chart gets the ungrouped rows. The chosen filter and the batch whose
 * sheet is open are the state kept here. What the sheet offers depends on the user's permissions
 * and on which screens exist.
 */
import { useState } from 'react';

import { figureLine, figureParts } from '@/components/display/figureLine';
import { FilterChips } from '@/components/lists/FilterChips';
import { RecordList } from '@/components/lists/RecordList';
import { ActionSheet, type SheetAction } from '@/components/overlays/ActionSheet';
import { useDialogAbout } from '@/components/overlays/useDialogAbout';
import { EmptyState } from '@/components/states/EmptyState';
import { useScreenData } from '@/data/useScreenData';
import { todayIst } from '@/format/dates';
import { useNow } from '@/format/useNow';
import { useT } from '@/i18n/useLanguage';
import { hasScreen } from '@/navigation/openScreen';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';
import { useAppTheme } from '@/theme/useAppTheme';

import { ExpiringRow } from './ExpiringRow';
import {
  fetchExpiringStock,
  filterExpiring,
  groupExpiring,
  isExpired,
  USUAL_FILTER,
  type ExpiringBatch,
} from './expiringStock';
import { expirySections } from './expiringTexts';
import { ExpiryChart } from './ExpiryChart';
import { fullestPlace } from '../batches/batch';

/** The stock that has expired or soon will, so that it is sold, sent back or taken off the shelf in time. */
export function ExpiringStockScreen({ navigation }: ScreenProps<'ExpiringStock'>) {
  const t = useT();
  const theme = useAppTheme();
  const { api, branch, can } = useAuth();
  // Worked out once here and passed to the rows, so that the whole list is judged by one day.
  const today = todayIst(useNow());
  // The filter is applied to batches already loaded and isn't part of the request.
  const [filter, setFilter] = useState(USUAL_FILTER);
  // Holds the batch whose menu was pressed; the sheet at the end takes its title and its actions
  // from menu.item.
  const menu = useDialogAbout<ExpiringBatch>();
  const stock = useScreenData(() => fetchExpiringStock(api, branch?.branchId ?? ''));

  // Until data arrives this is an empty list, so the counts below are 0; the chips therefore check
  // stock.data before they show a count.
  const rows = stock.data ?? [];
  const batches = groupExpiring(rows);
  // Counted before the filter is applied, so the chips and the header line keep their figures
  // whichever chip is chosen.
  const expired = batches.filter(isExpired).length;
  // Whatever isn't expired counts as soon, batches without a date included: of 5 batches with 2
  // expired, 3 are soon.
  const soon = batches.length - expired;
  const shown = filterExpiring(batches, filter);
  // True only once an answer has come and holds no batch. Without the check for undefined, a list
  // that is still loading would count as having nothing that expires.
  const isEmpty = stock.data !== undefined && batches.length === 0;

  // Each action needs both the permission and a screen to lead to. Where both actions are ruled
  // out, the rows get no onMore and so no menu button.
  const canWriteOff = can('inventory.adjust') && hasScreen('AdjustmentForm');
  const canReturn = can('purchases.create') && hasScreen('Receipts');

  // Builds the actions for the batch whose sheet is open. Product name and batch number are
  // renamed because the hint for the receipts takes its values under the names batch and product.
  function actionsFor({
    productId,
    productName: product,
    batchId,
    batchNumber: batch,
    locations,
  }: ExpiringBatch) {
    const writeOff: SheetAction = {
      key: 'write-off',
      label: t('stock.product.writeOff'),
      description: t('stock.expiring.writeOffDescription'),
      icon: 'package-variant-remove',
      tone: 'rose',
      // A batch may lie in several places, but the form is opened for one: the place that
      // fullestPlace picks. If it gives none, locationId stays undefined.
      onPress: () =>
        navigation.navigate('AdjustmentForm', {
          productId,
          batchId,
          locationId: fullestPlace(locations)?.locationId,
          reason: 'ExpiryWriteOff',
        }),
    };
    const findReceipt: SheetAction = {
      key: 'receipt',
      label: t('stock.expiring.findReceipt'),
      description: t('stock.expiring.findReceiptDescription'),
      icon: 'file-search-outline',
      tone: 'indigo',
      // The receipts aren't narrowed to the batch: the list opens with its filter on all, and the
      // hint carries the batch and product to look for.
      onPress: () =>
        navigation.navigate('Receipts', {
          filter: 'all',
          hint: t('stock.expiring.receiptHint', { batch, product }),
        }),
    };
    // The write-off comes first where both are allowed.
    return [...(canWriteOff ? [writeOff] : []), ...(canReturn ? [findReceipt] : [])];
  }

  // Once loaded, the list can be empty in two ways. With no batches at all, chips and header go
  // and the success message stands alone. With a filter that matches nothing, they stay, and the
  // compact message offers the way back to 'all': 'Expired' when nothing has expired, or
  // 'NearExpiry' when everything has.
  return (
    <>
      <RecordList
        testID="expiring-screen"
        query={stock}
        filters={
          !isEmpty && (
            <FilterChips
              scroll
              accessibilityLabel={t('stock.expiring.filterLabel')}
              options={[
                { value: 'all', label: t('stock.expiring.filterAll') },
                {
                  value: 'Expired',
                  label: t('stock.expiring.filterExpired'),
                  count: stock.data && expired,
                },
                { value: 'NearExpiry', label: t('stock.expiring.filterSoon'), count: stock.data && soon },
              ]}
              value={filter}
              onChange={setFilter}
              testID="expiring-filter"
            />
          )
        }
        listKey={filter}
        sections={expirySections(shown)}
        keyOf={({ key }) => key}
        renderRow={(batch) => (
          <ExpiringRow
            batch={batch}
            today={today}
            onOpen={(productId) => navigation.navigate('ProductStock', { productId })}
            onMore={canWriteOff || canReturn ? menu.open : undefined}
          />
        )}
        header={
          !isEmpty && (
            <>
              {figureLine(theme, figureParts(t('stock.home.expiryLine'), { expired, soon }))}
              <ExpiryChart
                rows={rows}
                title={t('stock.expiring.chartTitle')}
                subtitle={t('stock.expiring.chartSubtitle')}
              />
            </>
          )
        }
        empty={
          isEmpty ? (
            <EmptyState
              icon="calendar-check"
              tone="success"
              title={t('stock.expiring.emptyTitle')}
              body={t('stock.expiring.emptyBody')}
            />
          ) : (
            <EmptyState
              compact
              icon="filter-variant-remove"
              title={t(filter === 'Expired' ? 'stock.expiring.noneExpired' : 'stock.expiring.emptyTitle')}
              body={t(
                filter === 'Expired' ? 'stock.expiring.noneExpiredBody' : 'stock.expiring.allExpiredBody',
              )}
              actionLabel={t('stock.expiring.showAll')}
              onAction={() => setFilter('all')}
              actionTestID="expiring-empty-action"
            />
          )
        }
      />
      <ActionSheet
        {...menu.dialog}
        title={t('stock.product.batch', { batch: menu.item?.batchNumber })}
        actions={menu.item ? actionsFor(menu.item) : []}
      />
    </>
  );
}
