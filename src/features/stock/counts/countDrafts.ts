import { useState } from 'react';

import { useSnackbar } from '@/components/feedback/useSnackbar';
import { useAction } from '@/data/useAction';
import { useRecordAction } from '@/data/useRecordAction';
import type { ScreenQuery } from '@/data/useScreenData';
import { createStore, type Store } from '@/data/useStore';
import { parseDecimal } from '@/format/typed';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import {
  cancelCount,
  saveCounted,
  submitCount,
  type CountedLine,
  type StockCount,
  type StockCountLine,
} from './count';

/** Sent perhaps an hour later, when some of it has been sold. */
export interface TypedCount {
  readonly text: string;
  readonly typedAt: number;
}

export function typedNow(text: string): TypedCount {
  return { text, typedAt: Date.now() };
}

/** A batch with the quantity that was typed for it, as it is sent. */
export function countedLine(
  { productId, batchId }: Pick<CountedLine, 'productId' | 'batchId'>,
  { text, typedAt }: TypedCount,
): CountedLine {
  return { productId, batchId, newBatch: null, counted: Number(text), msAgo: Date.now() - typedAt };
}

/** What has been typed into the lines of a count and isn't saved yet. */
interface CountDraft {
  /** By batch. */
  readonly typed: Readonly<Record<string, TypedCount>>;
  /** The batches whose text is no count. */
  readonly faulty: readonly string[];
}

type Drafts = Readonly<Record<string, CountDraft>>;

/**
 * The drafts of all counts that a screen shows one after another: looking at another count loses nothing. Read them
 * with `useStore`, and a typed digit draws one row.
 */
export interface CountDrafts extends Pick<Store<Drafts>, 'get' | 'subscribe'> {
  of: (countId: string) => CountDraft;
  type: (countId: string, batchId: string, text: string) => void;
  mark: (countId: string, faulty: readonly string[]) => void;
  /** Forgets what the server has by now, unless it has been changed since it was sent. */
  settle: (countId: string, sent: CountDraft['typed']) => void;
  /** Forgets what can't be saved any more. */
  drop: (countId: string) => void;
}

const EMPTY: CountDraft = { typed: {}, faulty: [] };

function createCountDrafts(): CountDrafts {
  const { get, set, subscribe } = createStore<Drafts>({});
  const of = (countId: string) => get()[countId] ?? EMPTY;
  const change = (countId: string, changes: Partial<CountDraft>) =>
    set({ ...get(), [countId]: { ...of(countId), ...changes } });

  return {
    get,
    subscribe,
    of,
    type(countId, batchId, text) {
      const { typed, faulty } = of(countId);
      change(countId, {
        typed: { ...typed, [batchId]: typedNow(text) },
        faulty: faulty.filter((marked) => marked !== batchId),
      });
    },
    mark: (countId, faulty) => change(countId, { faulty }),
    settle(countId, sent) {
      const left = Object.entries(of(countId).typed).filter(([batchId, typed]) => typed !== sent[batchId]);
      change(countId, { typed: Object.fromEntries(left) });
    },
    drop: (countId) => change(countId, EMPTY),
  };
}

export function useCountDrafts(): CountDrafts {
  const [drafts] = useState(createCountDrafts);
  return drafts;
}

/** Whether leaving would lose something, for the leave guard. */
export function hasUnsaved(drafts: Drafts): boolean {
  return Object.values(drafts).some(({ typed }) =>
    Object.values(typed).some(({ text }) => text.trim() !== ''),
  );
}

/** What of the typed texts is new to the server, and the batches whose text is no count. */
function readTyped(
  lines: readonly StockCountLine[],
  typed: CountDraft['typed'],
): { counted: CountedLine[]; faulty: string[] } {
  const counted: CountedLine[] = [];
  const faulty: string[] = [];
  for (const line of lines) {
    const entry = typed[line.batchId];
    const found = parseDecimal(entry?.text);
    if (Number.isNaN(found)) faulty.push(line.batchId);
    else if (entry && found !== null && found !== line.counted) counted.push(countedLine(line, entry));
  }
  return { counted, faulty };
}

interface CountActionsOptions {
  id: string;
  count: Pick<ScreenQuery<StockCount>, 'data' | 'setData' | 'reload'>;
  drafts: CountDrafts;
  /** Some of what is typed is no count, so nothing is sent. */
  onFaulty: (batchIds: readonly string[]) => void;
  /** It was submitted or cancelled. */
  onEnded: () => void;
  /** Tells the list beside it. */
  onChange?: () => void;
}

/** What can be done with an open count: save what is typed, submit it, cancel it. */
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
    drafts.mark(id, faulty);
    if (faulty.length === 0) return { typed, counted };
    show(t('stock.counts.enterCount'), { tone: 'error' });
    onFaulty(faulty);
    return null;
  }
  type Collected = NonNullable<ReturnType<typeof collect>>;

  async function send({ typed, counted }: Collected): Promise<void> {
    if (counted.length > 0) {
      const answer = await saveCounted(api, id, counted);
      showSaved(
        answer,
        counted.map(({ batchId }) => batchId),
      );
    }
    drafts.settle(id, typed);
  }

  async function save(): Promise<void> {
    const collected = collect();
    if (!collected) return;
    const done = await run(async () => {
      await send(collected);
      return true;
    });
    // It may be kept all the same, and then it is no longer new.
    if (!done) return count.reload();
    if (collected.counted.length === 0) show(t('stock.counts.nothingNew'));
    else tellSaved();
  }

  const submission = useRecordAction({
    async send(collected: Collected) {
      await send(collected);
      return submitCount(api, id);
    },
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
    send: () => cancelCount(api, id),
    onDone(cancelled: StockCount) {
      showEnded(cancelled);
      show(t('stock.counts.cancelled'));
    },
    onRefused: count.reload,
    outcome: () => count.data?.status === 'Cancelled' && count.data,
  });

  return {
    save,
    submit() {
      const collected = collect();
      if (collected) submission.actAtOnce(collected);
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
