interface Identified {
  id: string;
}

/** The records of one kind. A record is never changed in place, only replaced: so each change is saved. */
export interface Records<Row extends Identified> {
  get: (id: string) => Row | undefined;
  /** The records that have these very values; quick however many records there are. */
  where: (values: Partial<Row>) => Row[];
  /** The records to which `keysOf`, always the same function, gives this key; as quick as `where`. */
  under: (keysOf: KeysOf<Row>, key: string) => Row[];
  /**
   * What `sumUp` makes of the records that have these very values; worked out anew only when one of them has changed.
   */
  digest: <Digest>(values: Partial<Row>, sumUp: (rows: Row[]) => Digest) => Digest;
  /** Looks at every record: only for kinds of which there are few. */
  find: (isWanted: (row: Row) => boolean) => Row | undefined;
  /** Looks at every record: only for kinds of which there are few. */
  filter: (isWanted: (row: Row) => boolean) => Row[];
  all: () => Row[];
  put: (row: Row) => Row;
  /** Puts a record that was kept elsewhere, perhaps by an older version. */
  putBack: (row: Row) => Row;
  /** Replaces some fields of the record as it stands now; a record that is gone stays gone. */
  change: (id: string, changes: Partial<Row>) => void;
  remove: (id: string) => void;
  /** Takes over records that were kept elsewhere. */
  load: (rows: Row[]) => void;
  /** Tells of every record that is put, and of null when one is removed; with what stood there before. */
  watch: (note: Note<Row>) => void;
}

type Note<Row> = (id: string, row: Row | null, earlier: Row | undefined) => void;

type KeysOf<Row> = (row: Row) => string[];

/** The records by the values of some fields, or by other keys that are worked out of them. */
interface Index<Row> {
  keysOf: KeysOf<Row>;
  groups: Map<string, Map<string, Row>>;
  /** What `sumUp` functions have made of each group, by the function. */
  digests: Map<string, Map<unknown, unknown>>;
}

/** An empty table of records. `added` has the values of fields that older records lack. */
export function createRecords<Row extends Identified>(added: Partial<Row> = {}): Records<Row> {
  const rows = new Map<string, Row>();
  const indexes = new Map<string | KeysOf<Row>, Index<Row>>();
  let note: Note<Row> = () => undefined;

  const completed = (row: Row): Row =>
    Object.keys(added).every((field) => field in row) ? row : { ...added, ...row };

  /** Made when it is first asked for, and kept up from then on. */
  function indexOf(name: string | KeysOf<Row>, keysOf: KeysOf<Row>): Index<Row> {
    const known = indexes.get(name);
    if (known) return known;
    const index: Index<Row> = { keysOf, groups: new Map(), digests: new Map() };
    for (const row of rows.values()) addTo(index, row);
    indexes.set(name, index);
    return index;
  }

  function indexOfFields(fields: (keyof Row)[]): Index<Row> {
    return indexOf(fields.join(' '), (row) => [keyOf(row, fields)]);
  }

  function put(row: Row): Row {
    const earlier = rows.get(row.id);
    rows.set(row.id, Object.freeze(row));
    for (const index of indexes.values()) {
      if (earlier) removeFrom(index, earlier, index.keysOf(row));
      addTo(index, row);
    }
    note(row.id, row, earlier);
    return row;
  }

  function where(values: Partial<Row>): Row[] {
    const fields = Object.keys(values) as (keyof Row)[];
    return rowsUnder(indexOfFields(fields), keyOf(values, fields));
  }

  return {
    get: (id) => rows.get(id),
    where,
    under: (keysOf, key) => rowsUnder(indexOf(keysOf, keysOf), key),
    digest<Digest>(values: Partial<Row>, sumUp: (rows: Row[]) => Digest): Digest {
      const fields = Object.keys(values) as (keyof Row)[];
      const { digests } = indexOfFields(fields);
      const key = keyOf(values, fields);
      const made = digests.get(key) ?? new Map<unknown, unknown>();
      digests.set(key, made);
      if (!made.has(sumUp)) made.set(sumUp, sumUp(where(values)));
      return made.get(sumUp) as Digest;
    },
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
    putBack: (row) => put(completed(row)),
    change(id, changes) {
      const row = rows.get(id);
      if (row) put({ ...row, ...changes });
    },
    remove(id) {
      const row = rows.get(id);
      if (!row) return;
      rows.delete(id);
      for (const index of indexes.values()) removeFrom(index, row);
      note(id, null, row);
    },
    load(kept) {
      for (const row of kept) rows.set(row.id, Object.freeze(completed(row)));
      indexes.clear();
    },
    watch(listener) {
      note = listener;
    },
  };
}

function keyOf<Row>(row: Partial<Row>, fields: (keyof Row)[]): string {
  return fields.map((field) => String(row[field])).join('\n');
}

function rowsUnder<Row>({ groups }: Index<Row>, key: string): Row[] {
  return [...(groups.get(key)?.values() ?? [])];
}

function addTo<Row extends Identified>({ keysOf, groups, digests }: Index<Row>, row: Row): void {
  for (const key of keysOf(row)) {
    digests.delete(key);
    const group = groups.get(key);
    if (group) group.set(row.id, row);
    else groups.set(key, new Map([[row.id, row]]));
  }
}

/** Takes a record away from all keys but those that its next version keeps: there it is replaced in its place. */
function removeFrom<Row extends Identified>(
  { keysOf, groups, digests }: Index<Row>,
  row: Row,
  kept: string[] = [],
): void {
  for (const key of keysOf(row)) {
    if (kept.includes(key)) continue;
    digests.delete(key);
    const group = groups.get(key);
    group?.delete(row.id);
    if (group?.size === 0) groups.delete(key);
  }
}

interface Owned {
  id: string;
  organizationId: string;
}

interface Owner {
  organizationId: string;
}

/** The records of the user's own pharmacy. */
export function ownRecords<Row extends Owned>(records: Records<Row>, user: Owner): Row[] {
  return records.where({ organizationId: user.organizationId } as Partial<Row>);
}

/** The record with an id; undefined when there is none, or when it belongs to another pharmacy. */
export function ownRecord<Row extends Owned>(
  records: Records<Row>,
  user: Owner,
  id: string,
): Row | undefined {
  const record = records.get(id);
  return record?.organizationId === user.organizationId ? record : undefined;
}
