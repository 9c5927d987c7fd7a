/** One page of a long list of the server, or several of them put together. */
export interface PagedResult<Row extends { id: string }> {
  items: Row[];
  /** The number of the page, from 1. */
  page: number;
  /** How many rows there are on all pages together. */
  totalCount: number;
}

/** How many records the server gives at a time of a list that is read page by page. */
export const PAGE_SIZE = 50;

/** The filters of a list. Those that are off or empty aren't sent. */
export type ListFilters = Record<string, string | number | boolean | null | undefined>;

/** The paths of a list's pages. Filters that are off or empty are left out, and so is the number of the first page. */
export function pagePaths(list: string, filters: ListFilters = {}): (page: number) => string {
  return (page) => {
    const query = { pageSize: PAGE_SIZE, ...filters, page: page > 1 && page };
    const parts = Object.entries(query)
      .filter(([, value]) => value)
      .map(([name, value]) => `${name}=${encodeURIComponent(String(value))}`);
    return `${list}?${parts.join('&')}`;
  };
}
