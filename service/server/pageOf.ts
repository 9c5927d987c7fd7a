import type { PagedResult } from '@/components/lists/pagePaths';

type Query = Record<string, string | undefined>;
type Identified = { id: string };

const PAGE_SIZE = 20;

/**
 * One page of a list, as the request's "page" (from 1) and "pageSize" ask for it. `answer` turns each record
 * into what is sent.
 */
export function pageOf<Row extends Identified>(rows: Row[], query: Query): PagedResult<Row>;
export function pageOf<Row, Answer extends Identified>(
  rows: Row[],
  query: Query,
  answer: (row: Row) => Answer,
): PagedResult<Answer>;
export function pageOf(rows: Identified[], query: Query, answer = (row: Identified) => row) {
  const page = Math.max(1, Number(query.page) || 1);
  const pageSize = Math.max(1, Number(query.pageSize) || PAGE_SIZE);
  const start = (page - 1) * pageSize;
  const items = rows.slice(start, start + pageSize).map((row) => answer(row));
  return { items, page, totalCount: rows.length };
}
