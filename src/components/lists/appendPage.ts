import type { PagedResult } from './pagePaths';

/** Puts a later page behind what is loaded; a record that moved down in the meantime isn't shown twice. */
export function appendPage<Row extends { id: string }, Page extends PagedResult<Row>>(
  loaded: Page,
  later: Page,
): Page {
  const known = new Set(loaded.items.map(({ id }) => id));
  const added = later.items.filter(({ id }) => !known.has(id));
  return { ...loaded, items: [...loaded.items, ...added], totalCount: later.totalCount };
}
