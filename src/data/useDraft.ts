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
 * What the user changes about a loaded record. The draft follows the newest load and takes the changes along, except
 * where a colleague has changed the very same: then it stays with the record that it began from. So a colleague's edit
 * is never undone unseen: the server refuses the old version.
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
  if (draft.newest !== loaded) {
    const next = begin(loaded);
    const changes = withoutUnchanged(draft.changes, next.original);
    const isFree = (name: string) =>
      saysTheSame(next.original[name as keyof Fields], draft.original[name as keyof Fields]);
    setDraft(Object.keys(changes).every(isFree) ? { ...next, changes } : { ...draft, newest: loaded });
  }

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
