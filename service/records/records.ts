interface Identified {
  id: string;
}

/** The records of one kind, by id. A record is never changed in place, only replaced: so each change is saved. */
export interface Records<Row extends Identified> {
  get: (id: string) => Row | undefined;
  find: (isWanted: (row: Row) => boolean) => Row | undefined;
  filter: (isWanted: (row: Row) => boolean) => Row[];
  all: () => Row[];
  put: (row: Row) => void;
  /** Replaces some fields of the record as it stands now; a record that is gone stays gone. */
  change: (id: string, changes: Partial<Row>) => void;
  remove: (id: string) => void;
}

/** `note` hears of every record that is put, and of null when one is removed. */
export function createRecords<Row extends Identified>(
  beginning: Row[],
  note: (id: string, row: Row | null) => void,
): Records<Row> {
  const rows = new Map(beginning.map((row) => [row.id, Object.freeze(row)]));

  function put(row: Row) {
    rows.set(row.id, Object.freeze(row));
    note(row.id, row);
  }

  return {
    get: (id) => rows.get(id),
    find(isWanted) {
      for (const row of rows.values()) if (isWanted(row)) return row;
      return undefined;
    },
    filter(isWanted) {
      const found: Row[] = [];
      for (const row of rows.values()) if (isWanted(row)) found.push(row);
      return found;
    },
    all: () => [...rows.values()],
    put,
    change(id, changes) {
      const row = rows.get(id);
      if (row) put({ ...row, ...changes });
    },
    remove(id) {
      if (rows.delete(id)) note(id, null);
    },
  };
}
