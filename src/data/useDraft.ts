import { useState } from 'react';

import { ApiError, isOvertaken, isUnanswered } from '@/api/ApiError';
import { t } from '@/i18n/translate';

import { saysTheSame } from './keepUnchanged';
import { bothChanged, mergeEdits, type Known } from './mergeEdits';
import { outcomeOf } from './outcomeOf';
import { useSavedOnce, type SavedOnce, type SecondOne } from './useSavedOnce';

interface Keeping<Loaded, Fields> {
  /** Loads the record again: a colleague has saved it meanwhile. */
  reload: () => Promise<unknown>;
  /**
   * Gives the record as it is by now, undefined when nobody knows. It is asked before each save, for requests that name
   * no version: the server wouldn't notice that a colleague was faster.
   */
  latest?: () => Promise<Loaded | undefined>;
  /** Where to look when the answer to a new record was lost. */
  maybeSaved?: string;
  /** Names a new record by what makes it this one; see `useSavedOnce`. */
  about?: (fields: Fields) => string;
  secondOne?: SecondOne;
}

interface Draft<Loaded, Fields> {
  /** The record that the draft was made from: its version, and what counts as changed, are judged by it. */
  base: Loaded;
  fields: Fields;
  /** Only what the user changed. */
  changes: Partial<Fields>;
  isChanged: boolean;
  change: (changes: Partial<Fields>) => void;
  /** Begins anew from the newest record, or from what a save has just answered. */
  restart: (saved?: Loaded) => void;
  save: Omit<SavedOnce, 'run'> & {
    /** `send` gets all fields as they are to be saved, what a colleague has changed elsewhere included. */
    run: <T>(send: (idempotencyKey: string, fields: Fields) => Promise<T>) => Promise<T | undefined>;
  };
}

/**
 * Holds what the user changes about a loaded record, and saves it. When the record is loaded again, the
 * changes go onto the newest version. Where a colleague has changed the same field, the first save is refused
 * and the form shows the colleague's value; the next save overwrites it. So nobody's edit is undone unseen,
 * and nobody is stuck.
 */
export function useDraft<Loaded, Fields extends object>(
  loaded: Loaded,
  fieldsOf: (record: Loaded, known?: Known<Fields>) => Fields,
  { reload, latest, maybeSaved = '', about, secondOne }: Keeping<Loaded, Fields>,
): Draft<Loaded, Fields> {
  const [draft, setDraft] = useState(() => beginDraft(loaded, fieldsOf(loaded)));
  const fields = fieldsNow(draft);
  const { run, error, ...saving } = useSavedOnce(maybeSaved, about?.(fields), secondOne);
  const follow = (current: typeof draft, newest: Loaded) => {
    const { original: before, sent } = current;
    return followRecord(current, newest, fieldsOf(newest, { before, mine: fieldsNow(current), sent }));
  };
  if (draft.newest !== loaded) setDraft(follow(draft, loaded));

  return {
    base: draft.base,
    fields,
    changes: draft.changes,
    isChanged: Object.keys(draft.changes).length > 0,
    change(changes) {
      // Pressed again as it is, a save gets its first answer. What is corrected is another one, and needs the record as
      // it is by now.
      if (draft.isUnanswered) void outcomeOf(reload);
      setDraft((current) => changeDraft(current, changes));
    },
    restart: (saved) =>
      setDraft(({ newest }) => {
        const record = saved ?? newest;
        return { ...beginDraft(record, fieldsOf(record)), newest };
      }),
    save: {
      ...saving,
      error: draft.hasArrived ? null : error && (draft.refusal ?? error),
      run: (send) =>
        run(async (idempotencyKey) => {
          setDraft((current) => ({ ...current, hasArrived: false, isOvertaken: false, refusal: null }));
          const { result, failure } = await outcomeOf(async () => {
            const { original: before, sent } = draft;
            const newest = await latest?.();
            const now = newest === undefined ? before : fieldsOf(newest);
            if (Object.keys(bothChanged({ before, mine: fields, now, sent })).length > 0) throw overtaken();
            return send(idempotencyKey, mergeEdits({ before, mine: fields, now, sent }));
          });
          if (!failure) return result;
          if (isOvertaken(failure)) {
            setDraft((current) => follow({ ...current, isOvertaken: true }, current.newest));
            await outcomeOf(reload);
          } else {
            const isOpen = isUnanswered(failure);
            setDraft((current) => ({
              ...current,
              sent: isOpen ? fields : current.sent,
              isUnanswered: isOpen,
            }));
          }
          throw failure;
        }),
    },
  };
}

/** A draft over a loaded record, from one moment to the next; see `useDraft`. */
interface DraftState<Loaded, Fields> {
  /** The latest load. The draft stays with `base` while a colleague would lose something by a newer one. */
  newest: Loaded;
  base: Loaded;
  original: Fields;
  changes: Partial<Fields>;
  /** What the last save without an answer said, else `original`: it may not be a colleague who has changed that. */
  sent: Fields;
  /** No answer has come to the last save, so the record may be newer than the draft's. */
  isUnanswered: boolean;
  /** The record as it was loaded since has all that was sent without an answer. */
  hasArrived: boolean;
  /** The server had a newer record than the last save. */
  isOvertaken: boolean;
  /** Says what a colleague has changed; null as long as nobody was faster. */
  refusal: ApiError | null;
}

export function beginDraft<Loaded, Fields>(record: Loaded, original: Fields): DraftState<Loaded, Fields> {
  return {
    newest: record,
    base: record,
    original,
    changes: {},
    sent: original,
    isUnanswered: false,
    hasArrived: false,
    isOvertaken: false,
    refusal: null,
  };
}

export function fieldsNow<Fields>({ original, changes }: DraftState<unknown, Fields>): Fields {
  return { ...original, ...changes };
}

/** Adds what the user has typed to a draft. A field that has its first value again is no change. */
export function changeDraft<Loaded, Fields extends object>(
  draft: DraftState<Loaded, Fields>,
  changes: Partial<Fields>,
): DraftState<Loaded, Fields> {
  const all = { ...draft.changes, ...changes };
  return { ...draft, isUnanswered: false, changes: withoutUnchanged(all, draft.original) };
}

/**
 * Puts a draft's changes on a newer record. Changes that would undo a colleague's wait until a save was
 * refused.
 */
export function followRecord<Loaded, Fields extends object>(
  draft: DraftState<Loaded, Fields>,
  newest: Loaded,
  now: Fields,
): DraftState<Loaded, Fields> {
  const { original: before, sent, isOvertaken } = draft;
  const mine = fieldsNow(draft);
  const theirs = bothChanged({ before, mine, now, sent });
  if (!isOvertaken && Object.keys(theirs).length > 0) return { ...draft, newest };
  const changes = withoutUnchanged(mergeEdits({ before, mine, now, sent }), now);
  return {
    ...beginDraft(newest, now),
    changes,
    hasArrived: draft.isUnanswered && Object.keys(changes).length === 0,
    sent: saysTheSame(now, before) ? sent : now,
    isOvertaken,
    refusal: isOvertaken ? overtakenBy(theirs) : draft.refusal,
  };
}

/** What the server says to a save that names an older version. */
function overtaken(): ApiError {
  return new ApiError({ status: 409, code: 'concurrency_conflict' });
}

/** `theirs` holds, by field, what a colleague has saved where the user has typed something else. */
function overtakenBy(theirs: Record<string, unknown>): ApiError {
  const message = t('common.form.changedMeanwhile');
  return new ApiError({ status: 409, message, problem: { theirs } });
}

function withoutUnchanged<Fields extends object>(
  changes: Partial<Fields>,
  original: Fields,
): Partial<Fields> {
  const changed = Object.entries(changes).filter(
    ([name, value]) => !saysTheSame(value, original[name as keyof Fields]),
  );
  return Object.fromEntries(changed) as Partial<Fields>;
}
