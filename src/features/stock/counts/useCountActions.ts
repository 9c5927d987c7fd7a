import { useState } from 'react';

import { useSnackbar } from '@/components/feedback/useSnackbar';
import { useAction } from '@/data/useAction';
import { useRecordAction } from '@/data/useRecordAction';
import type { ScreenQuery } from '@/data/useScreenData';
import { message } from '@/i18n/message';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import { cancelCount, saveCounted, submitCount, type StockCount } from './count';
import { countedByOthers, readTyped, type CountDrafts } from './countDrafts';

interface CountActionsOptions {
  id: string;
  count: Pick<ScreenQuery<StockCount>, 'data' | 'setData' | 'reload'>;
  drafts: CountDrafts;
  /** Called with the batches whose text is no number; nothing is sent then. */
  onFaulty: (batchIds: readonly string[]) => void;
  /** Called when the count was submitted or cancelled. */
  onEnded: () => void;
  /** Called after a change, for the list beside the page. */
  onChange?: () => void;
}

/** The actions of an open count: save what is typed, submit, cancel. */
export function useCountActions({ id, count, drafts, onFaulty, onEnded, onChange }: CountActionsOptions) {
  const t = useT();
  const { api } = useAuth();
  const { show } = useSnackbar();
  const { run, busy, error } = useAction();
  const [justSaved, setJustSaved] = useState<ReadonlySet<string>>(new Set());

  const showSaved = (answer: StockCount, batchIds: readonly string[]) => {
    count.setData(answer);
    setJustSaved(new Set(batchIds));
  };
  const tellSaved = () => {
    show(t('stock.counts.saved'), { tone: 'success' });
    onChange?.();
  };
  const showEnded = (ended: StockCount) => {
    drafts.drop(id);
    count.setData(ended);
    onEnded();
    onChange?.();
  };

  /** What has been typed, ready to be sent; nothing when some of it is no count. */
  function collect() {
    const { typed } = drafts.of(id);
    const { counted, faulty } = readTyped(count.data?.lines ?? [], typed);
    const enterCount = message('stock.counts.enterCount');
    drafts.mark(id, Object.fromEntries(faulty.map((batchId) => [batchId, enterCount])));
    if (faulty.length === 0) return { typed, counted };
    show(t('stock.counts.enterCount'), { tone: 'error' });
    onFaulty(faulty);
    return null;
  }
  type Collected = NonNullable<ReturnType<typeof collect>>;

  async function send({ typed, counted }: Collected): Promise<void> {
    if (counted.length > 0) {
      const theirs = countedByOthers((await count.reload())?.lines ?? [], typed);
      if (Object.keys(theirs).length > 0) {
        drafts.overtake(id, theirs);
        onFaulty(Object.keys(theirs));
        throw new Error(t('common.form.changedMeanwhile'));
      }
      const answer = await saveCounted(api, id, counted);
      showSaved(
        answer,
        counted.map(({ batchId }) => batchId),
      );
    }
    drafts.settle(id, typed);
  }

  async function saveTyped(collected: Collected | null): Promise<boolean> {
    if (!collected) return false;
    const isSaved = await run(async () => {
      await send(collected);
      return true;
    });
    // The count may be saved all the same, and then what was typed is no longer new.
    if (!isSaved) void count.reload();
    return Boolean(isSaved);
  }

  async function save(): Promise<void> {
    const collected = collect();
    if (!(await saveTyped(collected))) return;
    if (collected?.counted.length === 0) show(t('stock.counts.nothingNew'));
    else tellSaved();
  }

  const submission = useRecordAction({
    send: (countId: string, { idempotencyKey }) => submitCount(api, countId, idempotencyKey),
    onDone(submitted) {
      showEnded(submitted);
      show(t(submitted.adjustmentId ? 'stock.counts.sentForApproval' : 'stock.counts.matched'), {
        tone: 'success',
      });
    },
    onRefused: count.reload,
    outcome: () => count.data?.status === 'Submitted' && count.data,
  });

  const cancel = useRecordAction({
    send: (_asked: StockCount, { idempotencyKey }) => cancelCount(api, id, idempotencyKey),
    onDone(cancelled: StockCount) {
      showEnded(cancelled);
      show(t('stock.counts.cancelled'));
    },
    onRefused: count.reload,
    outcome: () => count.data?.status === 'Cancelled' && count.data,
  });

  return {
    save,
    async submit() {
      if (await saveTyped(collect())) submission.actAtOnce(id);
    },
    cancel,
    /** A batch that was found and counted in a dialog of its own has been saved. */
    takeFound(answer: StockCount, batchId: string) {
      const typed = drafts.of(id).typed[batchId];
      if (typed) drafts.settle(id, { [batchId]: typed });
      showSaved(answer, [batchId]);
      tellSaved();
    },
    justSaved,
    isBusy: busy || submission.dialog.busy,
    error: error ?? submission.dialog.error,
  };
}
