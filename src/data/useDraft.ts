import { useState } from 'react';

import { saysTheSame } from './keepUnchanged';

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
}

/**
 * What the user changes about a loaded record. Until then the draft follows the newest load; from the first change
 * on it stays with the record that it began from, however often the screen reloads behind it. So a colleague's
 * edit is never undone unseen: the server refuses the old version.
 */
export function useDraft<Loaded, Fields extends object>(
  loaded: Loaded,
  fieldsOf: (record: Loaded) => Fields,
): Draft<Loaded, Fields> {
  const begin = (record: Loaded) => ({
    newest: record,
    base: record,
    original: fieldsOf(record),
    changes: {} as Partial<Fields>,
  });
  const [draft, setDraft] = useState(() => begin(loaded));
  const isChanged = Object.keys(draft.changes).length > 0;
  if (draft.newest !== loaded) setDraft(isChanged ? { ...draft, newest: loaded } : begin(loaded));

  return {
    base: draft.base,
    fields: { ...draft.original, ...draft.changes },
    changes: draft.changes,
    isChanged,
    change: (changes) =>
      setDraft((current) => ({
        ...current,
        changes: withoutUnchanged({ ...current.changes, ...changes }, current.original),
      })),
    restart: (saved) =>
      setDraft((current) => ({ ...begin(saved ?? current.newest), newest: current.newest })),
  };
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
