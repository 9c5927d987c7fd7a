/** Some rows of a list under a heading of their own. */
export interface ListSection<Item> {
  key: string;
  title?: string;
  subtitle?: string;
  testID?: string;
  items: readonly Item[];
}

/** What one place of a long list shows. */
export type ListEntry<Item> =
  | { type: 'header'; key: string; title: string; subtitle?: string; testID?: string; first: boolean }
  | { type: 'row'; key: string; item: Item; first: boolean; last: boolean };

/** Puts sections one after another, as a windowed list needs them. A section without a title has no heading. */
export function sectionEntries<Item>(
  sections: readonly ListSection<Item>[],
  keyOf: (item: Item) => string,
): ListEntry<Item>[] {
  const entries: ListEntry<Item>[] = [];
  for (const { key, title, subtitle, testID, items } of sections) {
    if (title)
      entries.push({ type: 'header', key: `h:${key}`, title, subtitle, testID, first: entries.length === 0 });
    items.forEach((item, index) =>
      entries.push({
        type: 'row',
        key: `r:${keyOf(item)}`,
        item,
        first: index === 0,
        last: index === items.length - 1,
      }),
    );
  }
  return entries;
}

/**
 * Groups rows that have a key in common, in the order in which the keys first appear. Large groups are cut into
 * pieces, of which only the first has the title.
 */
export function sectionsOf<Item>(
  rows: readonly Item[],
  keyOf: (row: Item) => string,
  titleOf: (first: Item, key: string) => string,
  size = 15,
): ListSection<Item>[] {
  const groups = new Map<string, Item[]>();
  for (const row of rows) {
    const key = keyOf(row);
    const group = groups.get(key);
    if (group) group.push(row);
    else groups.set(key, [row]);
  }
  return [...groups].flatMap(([key, group]) => {
    const [first] = group as [Item];
    const pieces: ListSection<Item>[] = [{ key, title: titleOf(first, key), items: group.slice(0, size) }];
    for (let start = size; start < group.length; start += size) {
      pieces.push({ key: `${key}#${start}`, items: group.slice(start, start + size) });
    }
    return pieces;
  });
}
