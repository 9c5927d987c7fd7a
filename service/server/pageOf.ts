const PAGE_SIZE = 20;

/** One page of a list, as the request's "page" (from 1) and "pageSize" ask for it. */
export function pageOf<Item>(items: Item[], query: Record<string, string | undefined>) {
  const page = Math.max(1, Number(query.page) || 1);
  const pageSize = Math.max(1, Number(query.pageSize) || PAGE_SIZE);
  const start = (page - 1) * pageSize;
  return { items: items.slice(start, start + pageSize), page, pageSize, totalCount: items.length };
}
