import { useState } from 'react';

import { createStore, type Store } from '@/data/useStore';
import { parseDecimal } from '@/format/typed';

import type { CountedLine, StockCountLine } from './count';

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
export function readTyped(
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
