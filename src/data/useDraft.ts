import { useState } from 'react';

import { isOffline, isOvertaken } from '@/api/ApiError';

import { beginDraft, changeDraft, fieldsNow, followRecord } from './draftState';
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
  const [draft, setDraft] = useState(() => beginDraft(loaded, fieldsOf(loaded)));
  const fields = fieldsNow(draft);
  if (draft.newest !== loaded) setDraft(followRecord(draft, loaded, fieldsOf(loaded)));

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
      error: error && (draft.refusal ?? error),
      run: (send) =>
        run(async (idempotencyKey) => {
          setDraft((current) => ({ ...current, isOvertaken: false, refusal: null }));
          const { result, failure } = await outcomeOf(() => send(idempotencyKey));
          if (!failure) return result;
          if (isOvertaken(failure)) {
            setDraft((current) =>
              followRecord({ ...current, isOvertaken: true }, current.newest, fieldsOf(current.newest)),
            );
            await outcomeOf(reload);
          } else {
            setDraft((current) => ({ ...current, sent: fields, isUnanswered: isOffline(failure) }));
          }
          throw failure;
        }),
    },
  };
}
