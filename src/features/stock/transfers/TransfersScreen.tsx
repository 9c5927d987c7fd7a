/*
 * Lists the transfers of the user's branch in segments and shows the selected one beside the list
 * where there is room. TransfersScreen loads the list once and shares it: TransferList filters the
 * loaded rows by segment without a new request, and a change made in the detail reloads it. The
 * direction of a transfer depends on the branch that looks at it, so the branch id goes into every
 * sorting step.
 */
import { useState } from 'react';

import { TableChip } from '@/components/display/TableChip';
import { InlineBanner } from '@/components/feedback/InlineBanner';
import { SegmentedField } from '@/components/fields/SegmentedField';
import { Fab } from '@/components/layout/Fab';
import { MasterDetail } from '@/components/layout/MasterDetail';
import { useMasterDetail } from '@/components/layout/useMasterDetail';
import { useResponsive } from '@/components/layout/useResponsive';
import { ListRow } from '@/components/lists/ListRow';
import type { PagedResult } from '@/components/lists/pagePaths';
import { RecordList } from '@/components/lists/RecordList';
import { EmptyState } from '@/components/states/EmptyState';
import { useScreenData, type ScreenQuery } from '@/data/useScreenData';
import { todayIst } from '@/format/dates';
import { breakable } from '@/format/lineBreaks';
import { useNow } from '@/format/useNow';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';

import {
  fetchTransfers,
  firstSegment,
  mayReceive,
  SEGMENT_LOOKS,
  TRANSFER_STATUS,
  transferSegment,
  type TransferSegment,
  type TransferSummary,
} from './transfer';
import { TransferDetail } from './TransferDetail';
import { sentText } from './transferTexts';
import { countOf } from '../stockTexts';

/**
 * The order of the keys in SEGMENT_LOOKS is the order of the segments on the screen. The cast is
 * needed because Object.keys returns plain strings.
 */
const SEGMENTS = Object.keys(SEGMENT_LOOKS) as TransferSegment[];

/** The transfers of the branch: between its shelves, to other branches and from them. */
export function TransfersScreen({ navigation }: ScreenProps<'Transfers'>) {
  const t = useT();
  const { api, branch } = useAuth();
  const transfers = useScreenData(() => fetchTransfers(api, branch?.branchId ?? ''));
  // selectedId fills the pane beside the list, while openAlone leads to the TransferDetail page.
  const { selectedId, open } = useMasterDetail({
    openAlone: (id) => navigation.navigate('TransferDetail', { id }),
  });

  // The key on TransferDetail mounts it afresh for each transfer, so a location picked or a dialog
  // opened for one doesn't stay for the next. Its onChange reloads the list, as receiving or
  // calling back changes the status shown there.
  return (
    <MasterDetail
      testID="transfers-split"
      list={
        <TransferList
          query={transfers}
          here={branch?.branchId ?? ''}
          openId={selectedId}
          onOpen={open}
          onAdd={() => navigation.navigate('TransferForm')}
        />
      }
      detail={
        selectedId ? (
          <TransferDetail
            key={selectedId}
            id={selectedId}
            navigation={navigation}
            onChange={transfers.reload}
          />
        ) : null
      }
      emptyDetail={{
        icon: 'swap-horizontal',
        title: t('stock.transfers.selectTitle'),
        body: t('stock.transfers.selectBody'),
      }}
    />
  );
}

interface TransferListProps {
  query: ScreenQuery<PagedResult<TransferSummary>>;
  /** The selected branch. */
  here: string;
  openId: string | null;
  onOpen: (id: string) => void;
  onAdd: () => void;
}

function TransferList({ query, here, openId, onOpen, onAdd }: TransferListProps) {
  const t = useT();
  const { can } = useAuth();
  // Worked out once here and given to each row, so all of them word their sent date against the
  // same day.
  const today = todayIst(useNow());
  // Undefined until the user taps a segment or the banner. Up to then firstSegment picks one from
  // the loaded rows, so the opening segment can change when the data arrives; after a tap it stays
  // put.
  const [chosen, setChosen] = useState<TransferSegment>();
  const canMove = can('inventory.transfer');

  // Before the first load these defaults would make an empty list look complete, as 0 >= 0. That
  // is why isWhole also asks for the data itself. With 50 rows loaded of 120, the segments show no
  // counts.
  const { items = [], totalCount = 0 } = query.data ?? {};
  // Sorts by the view of this branch: one and the same transfer can be outgoing for its sender and
  // incoming for its receiver.
  const rowsOf = (segment: TransferSegment) => items.filter((row) => transferSegment(row, here) === segment);
  // Looks at all loaded rows and not only at the open segment, so the banner can point to arrivals
  // from any segment. On 'incoming' the banner has no action, as the user is already there.
  const waiting = items.filter((transfer) => mayReceive(transfer, here)).length;
  const segment = chosen ?? firstSegment(items, here);
  // Of a list that isn't whole nobody knows the counts.
  const isWhole = query.data !== undefined && items.length >= totalCount;

  // The empty text tells two cases apart: no transfers at all, or none in this segment. Its second
  // sentence depends on whether the user may move stock, just like the button for a new transfer.
  return (
    <RecordList
      testID="transfers-screen"
      query={query}
      filters={
        <SegmentedField
          hideLabel
          label={t('stock.expiring.filterLabel')}
          options={SEGMENTS.map((value) => ({
            value,
            label: t(`stock.transfers.segment.${value}`),
            count: isWhole ? rowsOf(value).length : undefined,
          }))}
          value={segment}
          onChange={setChosen}
          testID="transfers-segment"
        />
      }
      fab={
        canMove && (
          <Fab
            icon="swap-horizontal"
            label={t('stock.product.moveStock')}
            onPress={onAdd}
            testID="transfer-new"
          />
        )
      }
      listKey={segment}
      sections={[{ key: segment, items: rowsOf(segment) }]}
      keyOf={({ id }) => id}
      renderRow={(transfer) => (
        <TransferRow
          transfer={transfer}
          segment={segment}
          today={today}
          isOpen={transfer.id === openId}
          onOpen={onOpen}
        />
      )}
      header={
        waiting > 0 && (
          <InlineBanner
            icon="truck-delivery-outline"
            message={t('stock.transfers.waiting', { count: waiting })}
            action={
              segment === 'incoming'
                ? undefined
                : { label: t('stock.expiring.filterLabel'), onPress: () => setChosen('incoming') }
            }
          />
        )
      }
      empty={
        <EmptyState
          icon="swap-horizontal"
          title={t(items.length === 0 ? 'stock.transfers.none' : `stock.transfers.segmentEmpty.${segment}`)}
          body={t(canMove ? 'stock.transfers.emptyMove' : 'stock.transfers.emptyView')}
        />
      }
    />
  );
}

interface TransferRowProps {
  transfer: TransferSummary;
  segment: TransferSegment;
  today: string;
  isOpen: boolean;
  onOpen: (id: string) => void;
}

/**
 * The open segment decides the icon and the description. A shelf move has the same branch at both
 * ends, so it gets a fixed text where the others show "A → B".
 */
function TransferRow({ transfer, segment, today, isOpen, onOpen }: TransferRowProps) {
  const t = useT();
  const { id, number, fromBranchCode, toBranchCode, lineCount, dispatchedOn, status } = transfer;
  const isPhone = useResponsive().sizeClass === 'compact';
  // Built once and placed in one of two slots: below the text on a phone, where the row is narrow,
  // and at the end of the row otherwise. The unused slot gets false, which renders nothing.
  const chip = <TableChip size="sm" table={TRANSFER_STATUS} value={status} />;
  return (
    <ListRow
      title={breakable(number)}
      description={
        segment === 'shelf' ? t('stock.transfers.shelfMove') : `${fromBranchCode} → ${toBranchCode}`
      }
      meta={t('stock.transfers.meta', {
        lines: countOf(lineCount, 'line'),
        sent: sentText(dispatchedOn, today),
      })}
      leading={SEGMENT_LOOKS[segment]}
      below={isPhone && chip}
      trailing={!isPhone && chip}
      selected={isOpen}
      onPress={() => onOpen(id)}
      testID={`transfer-${id}`}
    />
  );
}
