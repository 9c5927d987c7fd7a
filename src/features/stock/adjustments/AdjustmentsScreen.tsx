/*
 * Shows the branch's stock corrections as a list with a detail pane. The screen owns the filter
 * and the query, while AdjustmentList displays both and reports a new filter or an opened row back
 * up. A matching notification or a change made in the detail pane reloads that same query, so the
 * rows and the waiting count are renewed together. The loaded items are grouped by daySections,
 * and each becomes a row with a badge for its reason.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { IconBadge } from '@/components/display/IconBadge';
import { SilentIcon } from '@/components/display/SilentIcon';
import { statusColors } from '@/components/display/statusTone';
import { TableChip } from '@/components/display/TableChip';
import { Text } from '@/components/display/Text';
import { SegmentedField } from '@/components/fields/SegmentedField';
import { Fab } from '@/components/layout/Fab';
import { MasterDetail } from '@/components/layout/MasterDetail';
import { useCrowded, useRoomyRows } from '@/components/layout/useCrowded';
import { useMasterDetail } from '@/components/layout/useMasterDetail';
import { useShownChoice } from '@/components/lists/FilterChips';
import { ListRow } from '@/components/lists/ListRow';
import { RecordList } from '@/components/lists/RecordList';
import { EmptyState } from '@/components/states/EmptyState';
import { useScreenData, type ScreenQuery } from '@/data/useScreenData';
import { formatRelative } from '@/format/dates';
import { useNow } from '@/format/useNow';
import { useT } from '@/i18n/useLanguage';
import { useNotificationEffect } from '@/live/useNotificationEffect';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';
import { useAppTheme } from '@/theme/useAppTheme';

import {
  ADJUSTMENT_EVENTS,
  ADJUSTMENT_STATUS,
  directionLook,
  fetchAdjustments,
  reasonMeta,
  USUAL_FILTER,
  type AdjustmentFilter,
  type AdjustmentSummary,
} from './adjustment';
import { AdjustmentDetail } from './AdjustmentDetail';
import { daySections, reasonLabel } from './adjustmentTexts';
import { countOf } from '../stockTexts';

/** The branch's corrections of stock, those that wait for a decision first. */
export function AdjustmentsScreen({ navigation }: ScreenProps<'Adjustments'>) {
  const t = useT();
  const { api, branch } = useAuth();
  const [filter, setFilter] = useState(USUAL_FILTER);
  // The choice 'all' is no status of an adjustment, so it is sent as no status at all. The filter
  // is listed as a dependency because the fetch reads it.
  const adjustments = useScreenData(
    () => fetchAdjustments(api, branch?.branchId ?? '', { status: filter === 'all' ? undefined : filter }),
    [filter],
  );
  // The void drops the promise of the reload, so the handler returns nothing to its caller.
  useNotificationEffect(ADJUSTMENT_EVENTS, () => void adjustments.reload());
  // The selected id fills the pane on this screen, while openAlone goes to the detail as a screen
  // of its own.
  const { selectedId, open } = useMasterDetail({
    openAlone: (id) => navigation.navigate('AdjustmentDetail', { id }),
  });

  // The key makes React mount a fresh detail for each record, so no state of the previous one,
  // such as something half typed, carries over to the next. Its onChange reloads the list, which
  // would otherwise keep showing the old status.
  return (
    <MasterDetail
      testID="adjustments-split"
      list={
        <AdjustmentList
          query={adjustments}
          filter={filter}
          onFilter={setFilter}
          openId={selectedId}
          onOpen={open}
          onAdd={() => navigation.navigate('AdjustmentForm')}
        />
      }
      detail={
        selectedId ? (
          <AdjustmentDetail
            key={selectedId}
            id={selectedId}
            navigation={navigation}
            embedded
            onChange={adjustments.reload}
          />
        ) : null
      }
      emptyDetail={{
        icon: 'scale-balance',
        title: t('stock.adjust.selectTitle'),
        body: t('stock.adjust.selectBody'),
      }}
    />
  );
}

/**
 * Derived from the fetch, so it follows that function's result. The list relies on two parts of
 * it: the loaded items and the total count, which can be larger.
 */
type Adjustments = Awaited<ReturnType<typeof fetchAdjustments>>;

interface AdjustmentListProps {
  query: ScreenQuery<Adjustments>;
  filter: AdjustmentFilter;
  onFilter: (filter: AdjustmentFilter) => void;
  /**
   * Null while nothing is selected, and then no row is marked as open.
   */
  openId: string | null;
  onOpen: (id: string) => void;
  onAdd: () => void;
}

function AdjustmentList({ query, filter, onFilter, openId, onOpen, onAdd }: AdjustmentListProps) {
  const t = useT();
  const { can } = useAuth();
  // Read once for the whole list and handed to the rows, so that their relative times are measured
  // from the same moment.
  const now = useNow();
  const { data } = query;
  // During a switch of filter, the rows on show can still belong to the earlier choice. Whatever
  // describes those rows (the waiting count, the list key and the empty state) uses this value,
  // while the segmented field shows the new choice at once. Mixing them up could label old rows
  // with the new filter.
  const shownFilter = useShownChoice(query.switching, filter);
  // Decides both whether the add button appears and whether the empty state's text invites the
  // user to create an adjustment.
  const canAdjust = can('inventory.adjust');

  return (
    <RecordList
      testID="adjustments-screen"
      query={query}
      filters={
        <SegmentedField
          hideLabel
          label={t('stock.expiring.filterLabel')}
          options={[
            {
              value: 'Submitted',
              label: t('stock.adjust.filterWaiting'),
              count: data && waitingCount(data, shownFilter),
            },
            { value: 'all', label: t('stock.expiring.filterAll') },
          ]}
          value={filter}
          onChange={onFilter}
          testID="adjustments-filter"
        />
      }
      fab={
        canAdjust && <Fab icon="plus" label={t('stock.adjust.new')} onPress={onAdd} testID="adjustment-new" />
      }
      listKey={shownFilter}
      sections={daySections(data?.items ?? [])}
      keyOf={({ id }) => id}
      renderRow={(adjustment) => (
        <AdjustmentRow adjustment={adjustment} isOpen={adjustment.id === openId} onOpen={onOpen} now={now} />
      )}
      empty={
        shownFilter === 'Submitted' ? (
          <EmptyState
            icon="check-circle-outline"
            tone="success"
            title={t('stock.adjust.noneWaiting')}
            body={t('stock.adjust.caughtUp')}
          />
        ) : (
          <EmptyState
            icon="scale-balance"
            title={t('stock.adjust.nothingHere')}
            body={t(canAdjust ? 'stock.adjust.emptyCreate' : 'stock.adjust.emptyView')}
          />
        )
      }
    />
  );
}

/** How many wait for a decision; nobody knows while some of all adjustments are missing. */
function waitingCount({ items, totalCount }: Adjustments, filter: AdjustmentFilter): number | undefined {
  // Under this filter the total already covers just the waiting ones, including those not loaded
  // yet.
  if (filter === 'Submitted') return totalCount;
  // Under 'all' they are counted by hand, which is right only when everything is loaded. With 30
  // of 30 loaded and 4 submitted the count is 4; with 30 of 80 it is undefined, since the other 50
  // could hold more.
  return items.length >= totalCount ? items.filter(({ status }) => status === 'Submitted').length : undefined;
}

interface AdjustmentRowProps {
  adjustment: AdjustmentSummary;
  isOpen: boolean;
  onOpen: (id: string) => void;
  now: Date;
}

function AdjustmentRow({ adjustment, isOpen, onOpen, now }: AdjustmentRowProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const isRoomy = useRoomyRows();
  const { id, reason, number, status, requestedAt, requestedByName: name, lineCount } = adjustment;
  // Built once for two possible places: beside the time when the row is roomy, below the text when
  // it isn't.
  const chip = <TableChip short table={ADJUSTMENT_STATUS} value={status} />;
  // An adjustment without a number gets the reason alone as its title, without a separator.
  return (
    <ListRow
      title={[reasonLabel(reason), number].filter(Boolean).join(' · ')}
      description={t('stock.adjust.rowDescription', { lines: countOf(lineCount, 'line'), name })}
      leading={<ReasonBadge reason={reason} />}
      below={!isRoomy && chip}
      wordy
      trailing={
        <>
          {isRoomy && chip}
          <Text variant="bodySmall" style={{ color: colors.onSurfaceVariant }}>
            {formatRelative(requestedAt, { now })}
          </Text>
        </>
      }
      selected={isOpen}
      onPress={() => onOpen(id)}
      testID={`adjustment-${id}`}
    />
  );
}

/** Why stock was corrected, and whether that adds to it. */
function ReasonBadge({ reason }: { reason: string }) {
  const { colors } = useAppTheme();
  const isCrowded = useCrowded();
  const { icon, direction } = reasonMeta(reason);
  // The direction gives one status that colours both the badge and the small arrow, so the two
  // can't disagree.
  const { status, arrow } = directionLook(direction);
  const { container, content } = statusColors(colors, status);
  // Has to stay below the hooks, which React must meet in the same order on each render. When
  // space is short the whole badge goes, and the row's title still names the reason.
  if (isCrowded) return null;
  return (
    <View>
      <IconBadge icon={icon} status={status} />
      <View style={[styles.arrow, { backgroundColor: container, borderColor: colors.surface }]}>
        <SilentIcon icon={arrow} size={12} color={content} />
      </View>
    </View>
  );
}

/**
 * The radius is half of the 18 point size, which makes the arrow's backing a circle. The negative
 * offsets let it hang 4 points over the badge's lower right corner, and its border in the surface
 * colour sets it apart from the badge.
 */
const styles = StyleSheet.create({
  arrow: {
    position: 'absolute',
    right: -4,
    bottom: -4,
    width: 18,
    height: 18,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: 9,
  },
});
