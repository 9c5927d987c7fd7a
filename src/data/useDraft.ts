import { useState } from 'react';

import { ApiError, isOffline, isOvertaken } from '@/api/ApiError';
import { t } from '@/i18n/translate';

import { saysTheSame } from './keepUnchanged';
import { mergeDraft, overlapsOf } from './mergeDraft';
import { outcomeOf } from './outcomeOf';
import { useSavedOnce, type SavedOnce } from './useSavedOnce';

interface Keeping {
  /** Loads the record again: a colleague has saved it meanwhile. */
  reload: () => Promise<unknown>;
  /** Where to look when the answer to a new record was lost. */
  mayBeSaved?: string;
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
  save: SavedOnce;
}

interface State<Loaded, Fields> {
  newest: Loaded;
  base: Loaded;
  original: Fields;
  changes: Partial<Fields>;
  /** What the last save said. When its answer was lost, it is not a colleague who has changed that. */
  sent: Fields | null;
  /** No answer has come to the last save, so the record may be newer than the draft's. */
  isUnanswered: boolean;
  /** The server had a newer record than the last save. */
  isOvertaken: boolean;
  /** Says what a colleague has changed; null as long as nobody was faster. */
  refusal: ApiError | null;
}

/**
 * What the user changes about a loaded record, and its save. The draft follows the newest load and takes the changes
 * along. Where a colleague has changed the very same, the save is refused once: the form then says to what, and the
 * next save means it. So nobody's edit is undone unseen, and nobody is stuck.
 */
export function useDraft<Loaded, Fields extends object>(
  loaded: Loaded,
  fieldsOf: (record: Loaded) => Fields,
  { reload, mayBeSaved = '' }: Keeping,
): Draft<Loaded, Fields> {
  const { run, error, ...saving } = useSavedOnce(mayBeSaved);
  const begin = (record: Loaded): State<Loaded, Fields> => ({
    newest: record,
    base: record,
    original: fieldsOf(record),
    changes: {},
    sent: null,
    isUnanswered: false,
    isOvertaken: false,
    refusal: null,
  });
  const [draft, setDraft] = useState(() => begin(loaded));
  const fields = { ...draft.original, ...draft.changes };

  /** Puts the changes on a newer record; those that a colleague would lose by it wait for a refusal. */
  const follow = (current: State<Loaded, Fields>, newest: Loaded): State<Loaded, Fields> => {
    const { original, changes, sent } = current;
    const next = begin(newest);
    const mine = { ...original, ...changes };
    const overlaps = overlapsOf({ before: original, mine, now: next.original, sent });
    if (!current.isOvertaken && Object.keys(overlaps).length > 0) return { ...current, newest };
    const merged = mergeDraft(original, mine, next.original);
    const refusal = current.isOvertaken ? overtakenBy(overlaps) : current.refusal;
    return {
      ...next,
      changes: withoutUnchanged(merged, next.original),
      sent,
      isOvertaken: current.isOvertaken,
      refusal,
    };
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
      setDraft((current) => ({
        ...current,
        isUnanswered: false,
        changes: withoutUnchanged({ ...current.changes, ...changes }, current.original),
      }));
    },
    restart: (saved) =>
      setDraft((current) => ({ ...begin(saved ?? current.newest), newest: current.newest })),
    save: {
      ...saving,
      error: error && (draft.refusal ?? error),
      run: (send) =>
        run(async (idempotencyKey) => {
          setDraft((current) => ({ ...current, isOvertaken: false, refusal: null }));
          try {
            return await send(idempotencyKey);
          } catch (failure) {
            const isUnanswered = isOffline(failure);
            if (!isOvertaken(failure)) setDraft((current) => ({ ...current, sent: fields, isUnanswered }));
            else {
              setDraft((current) => follow({ ...current, isOvertaken: true }, current.newest));
              await outcomeOf(reload);
            }
            throw failure;
          }
        }),
    },
  };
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
