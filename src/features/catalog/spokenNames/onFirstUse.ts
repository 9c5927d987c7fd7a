/** Builds a table when it is first asked for, and keeps it. */
export function onFirstUse<Table extends object>(build: () => Table): () => Table {
  let table: Table | undefined;
  return () => (table ??= build());
}
