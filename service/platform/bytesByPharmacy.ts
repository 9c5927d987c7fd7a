import type { Records } from '../records/records';
import type { State } from '../records/state';

interface Row {
  id: string;
  [field: string]: unknown;
}

/** A record is never changed in place, so its length is worked out once. */
const lengths = new WeakMap<Row, number>();

/** How much each pharmacy's records take, written as JSON. */
export function bytesByPharmacy(state: State): Map<string, number> {
  const ownerOf = new Map<unknown, string>(state.organizations.all().map(({ id }) => [id, id]));
  const bytes = new Map<string, number>();
  for (const records of Object.values(state) as unknown as Records<Row>[]) {
    for (const row of records.all()) {
      // Most records name their pharmacy by a branch, a person or a product.
      const field = Object.keys(row).find((name) => /^id$|Id$/.test(name) && ownerOf.has(row[name]));
      const owner = field && ownerOf.get(row[field]);
      if (!owner) continue;
      ownerOf.set(row.id, owner);
      bytes.set(owner, (bytes.get(owner) ?? 0) + lengthOf(row));
    }
  }
  return bytes;
}

function lengthOf(row: Row): number {
  const length = lengths.get(row) ?? Buffer.byteLength(JSON.stringify(row));
  lengths.set(row, length);
  return length;
}
