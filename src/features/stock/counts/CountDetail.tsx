/*
 * Shows one stock count as a filtered list of batches with its progress above and its actions
 * below. The loaded count holds the saved quantities, while those being typed live in a draft
 * store that the caller owns and that the rows and the actions share. The actions call back into
 * the page to move the list: to a marked batch when an entry is faulty, and to the top when the
 * count has ended. Saving, submitting, adding a found batch and cancelling are offered only while
 * the count can still be changed.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { formMessage } from '@/api/formErrors';
import { ProgressBar } from '@/charts/ProgressBar';
import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { DangerZone } from '@/components/cards/DangerZone';
import { TableChip } from '@/components/display/TableChip';
import { Text } from '@/components/display/Text';
import { FormError } from '@/components/feedback/FormError';
import { InfoNote } from '@/components/feedback/InfoNote';
import { LeaveGuard } from '@/components/fields/useLeaveGuard';
import { AddRowButton } from '@/components/forms/AddRowButton';
import { StickyActionBar } from '@/components/layout/StickyActionBar';
import { FilterChips } from '@/components/lists/FilterChips';
import { ListHeaderFrame } from '@/components/lists/ListHeaderFrame';
import type { ListEntry } from '@/components/lists/listSections';
import { sectionedList } from '@/components/lists/sectionedList';
import { useScrollToRow } from '@/components/lists/useScrollToRow';
import { ConfirmDialog } from '@/components/overlays/ConfirmDialog';
import { DataScreen } from '@/components/states/DataScreen';
import { EmptyState } from '@/components/states/EmptyState';
import { useScreenData } from '@/data/useScreenData';
import { useStore } from '@/data/useStore';
import { useT } from '@/i18n/useLanguage';
import type { RecordNavigation, ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';

import {
  differs,
  fetchCount,
  filterLines,
  isUncounted,
  mayChange,
  USUAL_FILTER,
  type CountFilter,
  type StockCountLine,
  COUNT_STATUS,
  type StockCount,
} from './count';
import { hasUnsaved, useCountDrafts, type CountDrafts } from './countDrafts';
import { CountRow } from './CountRow';
import { FoundBatch } from './FoundBatch';
import { useCountActions } from './useCountActions';
import { momentText } from '../stockTexts';

/**
 * The drafts come from outside because they must outlive this component: beside the list it is
 * mounted anew for each selected count, and what was typed into the one before has to stay.
 */
interface CountDetailProps {
  id: string;
  navigation: RecordNavigation;
  /**
   * Entries are looked up by count id and then by batch id, so one store can serve several counts.
   */
  drafts: CountDrafts;
  /** Called after a change, for the list beside the page. */
  onChange?: () => void;
}

/**
 * The count as a page of its own. It passes no onChange, as no list stands beside it.
 */
export function CountDetailScreen({ navigation, route }: ScreenProps<'CountDetail'>) {
  // Created here and not inside the detail, so that the leave guard next to it watches the same
  // entries.
  const drafts = useCountDrafts();
  const isUnsaved = useStore(drafts, hasUnsaved);
  return (
    <>
      <CountDetail id={route.params.id} navigation={navigation} drafts={drafts} />
      <LeaveGuard navigation={navigation} dirty={isUnsaved} />
    </>
  );
}

/** One count of a place: the expected batches, and the quantities that somebody finds there. */
export function CountDetail({ id, navigation, drafts, onChange }: CountDetailProps) {
  const t = useT();
  const { api, can } = useAuth();
  const [filter, setFilter] = useState(USUAL_FILTER);
  const [isPicking, setIsPicking] = useState(false);
  const count = useScreenData(() => fetchCount(api, id), [id]);
  const { list, onScrollToIndexFailed, scrollToRow } = useScrollToRow<ListEntry<StockCountLine>>(0.5);

  // An empty array until the count is loaded, which also keeps the filter chips away until there
  // is something to filter.
  const lines = count.data?.lines ?? [];
  // False while loading, so the action bar doesn't appear before the state of the count is known.
  const isOpen = count.data !== undefined && mayChange(count.data);
  // Goes by the saved quantities alone: a batch with a typed but unsaved number isn't in this set.
  const countedIds = new Set(lines.filter((line) => !isUncounted(line)).map(({ batchId }) => batchId));
  // Batches that have a saved quantity and a typed one as well. With a saved, b not, and entries
  // typed for both, this gives only a. They matter just under the filter for what is still to do,
  // where a saved quantity would otherwise count as done while somebody is still correcting it.
  const recountedIds = useStore(drafts, () =>
    filter === 'todo' ? Object.keys(drafts.of(id).typed).filter((batchId) => countedIds.has(batchId)) : [],
  );
  const shown = filterLines(lines, filter, recountedIds);

  /** Among hundreds of batches nobody would find the one that is marked. */
  function showFirst(batchIds: readonly string[]) {
    // Matches any of the given batches, so the search below finds the one that stands first in the
    // list, whatever the order of the ids.
    const isMarked = ({ batchId }: StockCountLine) => batchIds.includes(batchId);
    const isInSight = shown.some(isMarked);
    // If one of the marked batches is already shown, the filter stays as the user set it. Only
    // when the filter hides them all does it give way to the full list.
    if (!isInSight) setFilter('all');
    // The index has to fit the list that will be on the screen. With lines a, b, c, d and b and d
    // shown, a marked d is at 1 of the shown ones; a marked c switches the filter, and its index
    // is 2 of all lines. This relies on the filter for all keeping every line in its order.
    const place = (isInSight ? shown : lines).findIndex(isMarked);
    // Waits for the next task, because a new filter takes effect only with the next render;
    // scrolling at once would aim at the rows of the old one.
    setTimeout(() => scrollToRow(place));
  }

  // The results feed different parts of the page: the error goes above the lines, justSaved holds
  // the batch ids whose rows play their animation, takeFound receives what the picker has added,
  // and cancel has both the call that asks and the props of the dialog that it opens.
  const { save, submit, cancel, takeFound, justSaved, isBusy, error } = useCountActions({
    id,
    count,
    drafts,
    onFaulty: showFirst,
    // Above the lines stands what has become of the count.
    onEnded: () => list.current?.scrollToOffset({ offset: 0 }),
    onChange,
  });

  // The numbers on the filter chips are taken from all lines and not from those shown, so they
  // stay the same whichever filter is chosen: with 4 of 10 batches uncounted, the chip says 4
  // under each of them.
  return (
    <>
      <DataScreen
        testID="count-detail-screen"
        query={count}
        skeleton="detail"
        refreshable
        scrollRef={list}
        maxWidth="list"
        header={
          lines.length > 0 && (
            <ListHeaderFrame>
              <FilterChips
                scroll
                accessibilityLabel={t('stock.expiring.filterLabel')}
                options={[
                  { value: 'all', label: t('stock.counts.filter.all') },
                  {
                    value: 'todo',
                    label: t('stock.counts.filter.todo'),
                    count: lines.filter(isUncounted).length,
                  },
                  {
                    value: 'diff',
                    label: t('stock.counts.filter.diff'),
                    count: lines.filter(differs).length,
                  },
                ]}
                value={filter}
                onChange={setFilter}
                testID="count-filter"
              />
            </ListHeaderFrame>
          )
        }
        footer={
          isOpen && (
            <StickyActionBar>
              <AppButton
                variant="secondary"
                title={t('stock.counts.save')}
                disabled={isBusy}
                onPress={() => void save()}
                testID="count-save"
              />
              <AppButton
                title={t('stock.counts.submit')}
                loading={isBusy}
                onPress={submit}
                testID="count-submit"
              />
            </StickyActionBar>
          )
        }
        list={(loaded) => ({
          onScrollToIndexFailed,
          ...sectionedList({
            sections: [{ key: 'lines', items: shown }],
            // Drafts and justSaved know a line by the same id, so a batch may stand only once in a
            // count.
            keyOf: ({ batchId }) => batchId,
            inset: 0,
            // The typed text isn't handed down. The row reads its own entry from the store, which
            // leaves its props as they are while somebody types.
            renderRow: (line) => (
              <CountRow
                countId={id}
                line={line}
                drafts={drafts}
                isOpen={isOpen}
                wasJustSaved={justSaved.has(line.batchId)}
              />
            ),
            header: (
              <>
                <FormError message={formMessage(error)} />
                <CountProgress
                  count={loaded}
                  onOpenAdjustment={(adjustmentId) =>
                    navigation.navigate('AdjustmentDetail', { id: adjustmentId })
                  }
                />
                {isOpen && (
                  <AddRowButton
                    title={t('stock.counts.addFound')}
                    onPress={() => setIsPicking(true)}
                    testID="count-add-found"
                  />
                )}
              </>
            ),
            empty: <NothingToShow filter={lines.length > 0 ? filter : null} />,
            footer:
              isOpen && can('inventory.count') ? (
                <DangerZone testID="count-danger" style={styles.danger}>
                  <Text variant="bodyMedium">{t('stock.counts.mistake')}</Text>
                  <AppButton
                    variant="destructive"
                    title={t('stock.counts.cancel')}
                    onPress={() => cancel.ask(loaded)}
                    testID="count-cancel"
                  />
                </DangerZone>
              ) : undefined,
          }),
        })}
      />
      <FoundBatch
        countId={id}
        isPicking={isPicking}
        onPickingDone={() => setIsPicking(false)}
        onAdded={takeFound}
      />
      <ConfirmDialog
        {...cancel.dialog}
        destructive
        title={t('stock.counts.cancelTitle')}
        message={t('stock.counts.cancelMessage')}
        confirmLabel={t('stock.counts.cancel')}
        cancelLabel={t('stock.counts.keepCounting')}
        testID="count-cancel-dialog"
      />
    </>
  );
}

/** Null when the count has no lines at all. */
function NothingToShow({ filter }: { filter: CountFilter | null }) {
  const t = useT();
  // Tells a count without lines from a filter that leaves none over: the first has nothing to
  // praise, so it gets a neutral state instead of the success tone.
  if (!filter) {
    return (
      <EmptyState
        icon="package-variant"
        title={t('stock.counts.nothingExpected')}
        body={t('stock.counts.nothingExpectedBody')}
      />
    );
  }
  // The filter for all has something to show whenever there are lines, so the other text is worded
  // for the filter for differences.
  const isDone = filter === 'todo';
  return (
    <EmptyState
      icon="check-circle-outline"
      tone="success"
      title={t(isDone ? 'stock.counts.allCounted' : 'stock.counts.noDifferences')}
      body={t(isDone ? 'stock.counts.allCountedBody' : 'stock.counts.noDifferencesBody')}
    />
  );
}

interface CountProgressProps {
  count: StockCount;
  onOpenAdjustment: (id: string) => void;
}

/** Where and since when it is counted, and how far that has come. */
function CountProgress({ count, onOpenAdjustment }: CountProgressProps) {
  const t = useT();
  const { locationName, startedAt, status, adjustmentId, lines } = count;
  const total = lines.length;
  // Worked out from the lines that are left: 8 lines with 3 uncounted make 5, and the bar stands
  // at 0.625.
  const counted = total - lines.filter(isUncounted).length;
  // A count without lines would divide 0 by 0, so the bar gets 0. It doesn't turn to success
  // either, although 0 of 0 are equal.
  return (
    <AppCard
      title={locationName}
      subtitle={t('stock.counts.started', { when: momentText(startedAt) })}
      right={<TableChip size="md" table={COUNT_STATUS} value={status} />}
    >
      <ProgressBar
        value={total > 0 ? counted / total : 0}
        tone={total > 0 && counted === total ? 'success' : 'primary'}
        label={t('stock.counts.batchesCounted', { counted, total })}
      />
      {status === 'Open' && <InfoNote compact>{t('stock.counts.countNow')}</InfoNote>}
      {adjustmentId && (
        <AppButton
          variant="secondary"
          title={t('stock.counts.openAdjustment')}
          onPress={() => onOpenAdjustment(adjustmentId)}
          testID="count-adjustment"
        />
      )}
    </AppCard>
  );
}

const styles = StyleSheet.create({
  danger: { marginTop: spacing.lg },
});
