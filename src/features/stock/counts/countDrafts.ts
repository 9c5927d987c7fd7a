import { useState } from 'react';

import { createStore, type Store } from '@/data/useStore';
import { parseDecimal } from '@/format/typed';
import { message, type MessageDescriptor } from '@/i18n/message';

import type { CountedLine, StockCountLine } from './count';

/**
 * A typed quantity with the time of typing: it may be sent an hour later, when some of the stock has been
 * sold.
 */
export interface TypedCount {
  readonly text: string;
  readonly typedAt: number;
  /** The saved number that is typed over. A colleague may count the batch, too: then it is another one. */
  readonly over: number | null;
}

export function typedNow(text: string, over: number | null = null): TypedCount {
  return { text, typedAt: Date.now(), over };
}

/** A typed quantity of a batch as the server takes it. */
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
  /** What is wrong with a batch's text. */
  readonly problems: Readonly<Record<string, MessageDescriptor>>;
}

type Drafts = Readonly<Record<string, CountDraft>>;

/**
 * The unsaved quantities of all counts that a screen shows one after another, so that looking at another
 * count loses nothing. Read them with `useStore`: a typed digit then draws one row.
 */
export interface CountDrafts extends Pick<Store<Drafts>, 'get' | 'subscribe'> {
  of: (countId: string) => CountDraft;
  type: (countId: string, line: StockCountLine, text: string) => void;
  mark: (countId: string, problems: CountDraft['problems']) => void;
  /**
   * Shows under each batch what a colleague has counted meanwhile. A save after that counts, whether or not somebody
   * typed again.
   */
  overtake: (countId: string, counted: Readonly<Record<string, number>>) => void;
  /** Forgets what the server has by now, unless it has been changed since it was sent. */
  settle: (countId: string, sent: CountDraft['typed']) => void;
  /** Forgets what can't be saved any more. */
  drop: (countId: string) => void;
}

const EMPTY: CountDraft = { typed: {}, problems: {} };

function createCountDrafts(): CountDrafts {
  const { get, set, subscribe } = createStore<Drafts>({});
  const of = (countId: string) => get()[countId] ?? EMPTY;
  const change = (countId: string, changes: Partial<CountDraft>) =>
    set({ ...get(), [countId]: { ...of(countId), ...changes } });

  return {
    get,
    subscribe,
    of,
    type(countId, { batchId, counted }, text) {
      const { typed, problems } = of(countId);
      const { [batchId]: _mended, ...others } = problems;
      const { over = counted } = typed[batchId] ?? {};
      change(countId, { typed: { ...typed, [batchId]: typedNow(text, over) }, problems: others });
    },
    mark: (countId, problems) => change(countId, { problems }),
    overtake(countId, counted) {
      const entries = Object.entries(of(countId).typed).map(
        ([batchId, typed]) => [batchId, { ...typed, over: counted[batchId] ?? typed.over }] as const,
      );
      const problems = Object.entries(counted).map(
        ([batchId, value]) => [batchId, message('common.form.changedTo', { value })] as const,
      );
      change(countId, { typed: Object.fromEntries(entries), problems: Object.fromEntries(problems) });
    },
    settle(countId, sent) {
      const left = Object.entries(of(countId).typed).filter(([batchId, typed]) => typed !== sent[batchId]);
      const overSent = left.map(([batchId, typed]) => {
        const { [batchId]: saved } = sent;
        return [batchId, saved ? { ...typed, over: Number(saved.text) } : typed] as const;
      });
      change(countId, { typed: Object.fromEntries(overSent) });
    },
    drop: (countId) => change(countId, EMPTY),
  };
}

export function useCountDrafts(): CountDrafts {
  const [drafts] = useState(createCountDrafts);
  return drafts;
}

/** Whether leaving the screen would lose typed quantities. */
export function hasUnsaved(drafts: Drafts): boolean {
  return Object.values(drafts).some(({ typed }) =>
    Object.values(typed).some(({ text }) => text.trim() !== ''),
  );
}

/** What colleagues have counted since somebody typed another quantity for the same batch. */
export function countedByOthers(
  lines: readonly StockCountLine[],
  typed: CountDraft['typed'],
): Record<string, number> {
  const theirs = lines.flatMap(({ batchId, counted }) => {
    const entry = typed[batchId];
    const isTheirs = entry && counted != null && counted !== entry.over && counted !== Number(entry.text);
    return isTheirs ? [[batchId, counted] as const] : [];
  });
  return Object.fromEntries(theirs);
}

/** The typed quantities that are new to the server, and the batches whose text is no quantity. */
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
