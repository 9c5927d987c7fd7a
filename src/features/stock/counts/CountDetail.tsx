import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { formMessage } from '@/api/formErrors';
import { newId } from '@/api/newId';
import { ProgressBar } from '@/charts/ProgressBar';
import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { DangerZone } from '@/components/cards/DangerZone';
import { TableChip } from '@/components/display/TableChip';
import { Text } from '@/components/display/Text';
import { FormError } from '@/components/feedback/FormError';
import { InfoNote } from '@/components/feedback/InfoNote';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { AddRowButton } from '@/components/forms/AddRowButton';
import { StickyActionBar } from '@/components/layout/StickyActionBar';
import { FilterChips } from '@/components/lists/FilterChips';
import { ListHeaderFrame } from '@/components/lists/ListHeaderFrame';
import type { ListEntry } from '@/components/lists/listSections';
import { sectionedList } from '@/components/lists/sectionedList';
import { useScrollToRow } from '@/components/lists/useScrollToRow';
import { ConfirmDialog } from '@/components/overlays/ConfirmDialog';
import { useDialogAbout } from '@/components/overlays/useDialogAbout';
import { DataScreen } from '@/components/states/DataScreen';
import { EmptyState } from '@/components/states/EmptyState';
import { useAction } from '@/data/useAction';
import { useRecordAction } from '@/data/useRecordAction';
import { useScreenData } from '@/data/useScreenData';
import { useStore } from '@/data/useStore';
import { ProductPicker } from '@/features/catalog/picker/ProductPicker';
import type { Product } from '@/features/catalog/products/product';
import { useT } from '@/i18n/useLanguage';
import type { RecordNavigation } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';
import { layout, spacing } from '@/theme/tokens';

import {
  cancelCount,
  COUNT_STATUS,
  differenceOf,
  fetchCount,
  saveCounted,
  submitCount,
  type StockCount,
  type StockCountLine,
} from './count';
import { readTyped, type CountDrafts } from './countDrafts';
import { CountRow } from './CountRow';
import { FoundDialog } from './FoundDialog';
import { momentText } from '../adjustments/historyTexts';

interface CountDetailProps {
  id: string;
  navigation: RecordNavigation;
  drafts: CountDrafts;
  /** It stands beside the list, under the list's title. */
  embedded?: boolean;
  /** Tells the list beside it. */
  onChange?: () => void;
}

type Filter = 'todo' | 'diff' | 'all';

const isUncounted = ({ counted }: StockCountLine) => counted === null;
const differs = (line: StockCountLine) => Boolean(differenceOf(line));

/** One count: what is expected at a place, and what somebody finds there. */
export function CountDetail({ id, navigation, drafts, embedded = false, onChange }: CountDetailProps) {
  const t = useT();
  const { api, can } = useAuth();
  const { show } = useSnackbar();
  const { run, busy, error } = useAction();
  const [filter, setFilter] = useState<Filter>('all');
  const [justSaved, setJustSaved] = useState<ReadonlySet<string>>(new Set());
  const [isPicking, setIsPicking] = useState(false);
  const found = useDialogAbout<{ key: string; product: Product }>();
  const count = useScreenData(() => fetchCount(api, id), [id]);
  const { list, onScrollToIndexFailed, scrollToRow } = useScrollToRow<ListEntry<StockCountLine>>(0.5);

  const lines = count.data?.lines ?? [];
  const isOpen = count.data?.status === 'Open';
  // A counted line that is typed into once more stays in sight until that is saved.
  const countedIds = new Set(lines.filter((line) => !isUncounted(line)).map(({ batchId }) => batchId));
  const recounted = useStore(drafts, () =>
    filter === 'todo' ? Object.keys(drafts.of(id).typed).filter((batchId) => countedIds.has(batchId)) : [],
  );
  const shown = lines.filter((line) => {
    if (filter === 'todo') return isUncounted(line) || recounted.includes(line.batchId);
    return filter === 'all' || differs(line);
  });

  /** What has been typed, ready to be sent; nothing when some of it is no count. */
  function collect(loaded: StockCount) {
    const { typed } = drafts.of(id);
    const { counted, faulty } = readTyped(loaded, typed);
    drafts.mark(id, faulty);
    if (faulty.length === 0) return { typed, counted };
    show(t('stock.counts.enterCount'), { tone: 'error' });
    showFirst(loaded.lines, faulty);
    return null;
  }

  /** Among hundreds of batches nobody would find the one that is marked. */
  function showFirst(all: readonly StockCountLine[], batchIds: readonly string[]) {
    const isMarked = ({ batchId }: StockCountLine) => batchIds.includes(batchId);
    const isInSight = shown.some(isMarked);
    if (!isInSight) setFilter('all');
    const place = (isInSight ? shown : all).findIndex(isMarked);
    setTimeout(() => scrollToRow(place));
  }

  async function send({ typed, counted }: NonNullable<ReturnType<typeof collect>>): Promise<void> {
    if (counted.length > 0) {
      count.setData(await saveCounted(api, id, counted));
      setJustSaved(new Set(counted.map(({ batchId }) => batchId)));
    }
    drafts.settle(id, typed);
  }

  const save = async (loaded: StockCount) => {
    const typed = collect(loaded);
    if (!typed) return;
    const done = await run(async () => {
      await send(typed);
      return true;
    });
    // It may be kept all the same, and then it is no longer new.
    if (!done) return void count.reload();
    if (typed.counted.length === 0) return show(t('stock.counts.nothingNew'));
    show(t('stock.counts.saved'), { tone: 'success' });
    onChange?.();
  };

  const submission = useRecordAction({
    async send(typed: NonNullable<ReturnType<typeof collect>>) {
      await send(typed);
      return submitCount(api, id);
    },
    onDone(submitted) {
      drafts.drop(id);
      count.setData(submitted);
      show(t(submitted.adjustmentId ? 'stock.counts.sentForApproval' : 'stock.counts.matched'), {
        tone: 'success',
      });
      onChange?.();
    },
    onRefused: count.reload,
    outcome: () => count.data?.status === 'Submitted' && count.data,
  });
  const isBusy = busy || submission.dialog.busy;
  const submit = (loaded: StockCount) => {
    const typed = collect(loaded);
    if (typed) submission.actAtOnce(typed);
  };

  const cancel = useRecordAction({
    send: () => cancelCount(api, id),
    onDone: (cancelled: StockCount) => {
      drafts.drop(id);
      count.setData(cancelled);
      show(t('stock.counts.cancelled'));
      onChange?.();
    },
    onRefused: count.reload,
    outcome: () => count.data?.status === 'Cancelled' && count.data,
  });

  const showAdded = (answer: StockCount, batchId: string) => {
    found.dialog.onDismiss();
    const typed = drafts.of(id).typed[batchId];
    if (typed) drafts.settle(id, { [batchId]: typed });
    count.setData(answer);
    setJustSaved(new Set([batchId]));
    show(t('stock.counts.saved'), { tone: 'success' });
    onChange?.();
  };

  return (
    <>
      <DataScreen
        testID="count-detail-screen"
        query={count}
        skeleton="detail"
        refreshable
        scrollRef={list}
        maxWidth={embedded ? 'content' : 'list'}
        header={
          lines.length > 0 && (
            <ListHeaderFrame maxWidth={embedded ? layout.maxContentWidth : undefined}>
              <FilterChips
                scroll
                accessibilityLabel={t('stock.expiring.filterLabel')}
                options={[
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
                  { value: 'all', label: t('stock.counts.filter.all') },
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
                onPress={() => count.data && void save(count.data)}
                testID="count-save"
              />
              <AppButton
                title={t('stock.counts.submit')}
                loading={isBusy}
                onPress={() => count.data && submit(count.data)}
                testID="count-submit"
              />
            </StickyActionBar>
          )
        }
        list={(loaded) => ({
          onScrollToIndexFailed,
          ...sectionedList({
            sections: [{ key: 'lines', items: shown }],
            keyOf: ({ batchId }) => batchId,
            inset: 0,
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
                <FormError message={formMessage(error ?? submission.dialog.error)} />
                <Progress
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
      <ProductPicker
        visible={isPicking}
        onPick={(product) => {
          setIsPicking(false);
          found.open({ key: newId(), product });
        }}
        onDismiss={() => setIsPicking(false)}
      />
      {found.item && (
        <FoundDialog
          {...found.dialog}
          key={found.item.key}
          countId={id}
          product={found.item.product}
          onAdded={showAdded}
        />
      )}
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

interface ProgressProps {
  count: StockCount;
  onOpenAdjustment: (id: string) => void;
}

/** Where and since when it is counted, and how far that has come. */
function Progress({ count, onOpenAdjustment }: ProgressProps) {
  const t = useT();
  const { locationName, startedAt, status, adjustmentId, lines } = count;
  const total = lines.length;
  const counted = total - lines.filter(isUncounted).length;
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

/** Null when the count has no lines at all. */
function NothingToShow({ filter }: { filter: Filter | null }) {
  const t = useT();
  if (!filter) {
    return (
      <EmptyState
        icon="package-variant"
        title={t('stock.counts.nothingExpected')}
        body={t('stock.counts.nothingExpectedBody')}
      />
    );
  }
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

const styles = StyleSheet.create({ danger: { marginTop: spacing.lg } });
