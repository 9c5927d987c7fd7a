import { useState } from 'react';

/** A text that changes whenever one of the fields of one of the items does. */
export function dataKeyOf<Item extends object>(
  items: readonly Item[] | null | undefined,
  fields: readonly (keyof Item)[],
): string {
  return (items ?? []).map((item) => fields.map((field) => String(item[field] ?? '')).join(':')).join('|');
}

/**
 * Gives the same object for as long as `dataKey` stays the same, however often the screen makes the data
 * anew. Whatever is worked out and drawn from it is then kept as well.
 */
export function useSteadyData<Data>(data: Data, dataKey: string): Data {
  const [drawn, setDrawn] = useState({ data, dataKey });
  if (drawn.dataKey === dataKey) return drawn.data;
  setDrawn({ data, dataKey });
  return data;
}
