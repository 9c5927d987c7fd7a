import { useState } from 'react';

/** One text that differs whenever one of the fields of one of the items does. */
export function dataKeyOf<Item extends object>(
  items: readonly Item[] | null | undefined,
  fields: readonly (keyof Item)[],
): string {
  return (items ?? []).map((item) => fields.map((field) => String(item[field] ?? '')).join(':')).join('|');
}

/**
 * The items with their data key. While the key stays the same so does the list, and with it all that is
 * worked out and drawn from it, however often the screen makes the list anew.
 */
export function useChartData<Item extends object>(
  items: readonly Item[],
  fields: readonly (keyof Item)[],
): [items: readonly Item[], dataKey: string] {
  const dataKey = dataKeyOf(items, fields);
  const [drawn, setDrawn] = useState({ items, dataKey });
  if (drawn.dataKey === dataKey) return [drawn.items, dataKey];
  setDrawn({ items, dataKey });
  return [items, dataKey];
}
