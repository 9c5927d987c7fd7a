import { useRef, useState } from 'react';

import { useScreenData, type ScreenQuery } from '@/data/useScreenData';
import { useAuth } from '@/session/useAuth';

import { appendPage } from './appendPage';
import type { PagedResult } from './pagePaths';

interface PagedList<Row extends { id: string }, Page extends PagedResult<Row>> {
  /** All pages loaded so far as one. */
  query: ScreenQuery<Page>;
  /** Loads the next page; where only some rows are wanted, as many pages as it takes to find a few. */
  loadMore: (isWanted?: (row: Row) => boolean) => Promise<void>;
  loadingMore: boolean;
  moreError: Error | null;
}

/** The rows on screen, with the list and the number of pages that they come from. */
interface Shown<Page> {
  list: string;
  pages: number;
  result: Page;
}

interface MoreState {
  list: string;
  busy: boolean;
  error: Error | null;
}

/** How many of the wanted rows fill a screen. */
const A_FEW = 12;

/**
 * A long list of the server, read page by page. A reload asks for every page that has been loaded; other
 * inputs (a search, a filter) begin another list at its first page.
 */
export function usePagedList<Row extends { id: string }, Page extends PagedResult<Row> = PagedResult<Row>>(
  pathOf: (page: number) => string,
  inputs: readonly unknown[] = [],
  ask?: (path: string) => Promise<Page>,
): PagedList<Row, Page> {
  const { api } = useAuth();
  const list = inputs.join('\u0001');
  const [more, setMore] = useState<MoreState>({ list, busy: false, error: null });
  /** What a reload asks for. While one runs, the rows on screen can come from fewer pages or from more. */
  const wanted = useRef({ list, pages: 1 });

  const fetchPage = (page: number) => (ask ?? api.get<Page>)(pathOf(page));

  const {
    data: shown,
    setData: setShown,
    ...loading
  } = useScreenData<Shown<Page>>(async () => {
    if (wanted.current.list !== list) wanted.current = { list, pages: 1 };
    const first = await fetchPage(1);
    const later: Promise<Page>[] = [];
    for (
      let page = 2;
      page <= wanted.current.pages && (page - 1) * first.items.length < first.totalCount;
      page += 1
    ) {
      later.push(fetchPage(page));
    }
    const result = (await Promise.all(later)).reduce(appendPage, first);
    return { list, pages: 1 + later.length, result };
  }, inputs);

  const fetchLater = async (from: Shown<Page>, isWanted?: (row: Row) => boolean) => {
    let loaded = from.result.items.length;
    let found = 0;
    let isDone = false;
    for (let page = from.pages + 1; !isDone; page += 1) {
      const next = await fetchPage(page);
      if (wanted.current.list !== list) return;
      wanted.current.pages = Math.max(wanted.current.pages, page);
      setShown((now) => withPage(now, list, page, next));
      loaded += next.items.length;
      if (isWanted) found += next.items.filter(isWanted).length;
      isDone = !isWanted || found >= A_FEW || next.items.length === 0 || loaded >= next.totalCount;
    }
  };

  const loadMore = async (isWanted?: (row: Row) => boolean) => {
    if (shown?.list !== list) return;
    const started = { list, busy: true, error: null };
    const finish = (error: Error | null) =>
      setMore((latest) => (latest === started ? { list, busy: false, error } : latest));
    setMore(started);
    try {
      await fetchLater(shown, isWanted);
      finish(null);
    } catch (error) {
      finish(wanted.current.list === list ? (error as Error) : null);
    }
  };

  const isCurrent = more.list === list;
  return {
    query: {
      ...loading,
      data: shown?.result,
      reload: async () => (await loading.reload())?.result,
      setData: (next) =>
        setShown((now) => {
          const result = typeof next === 'function' ? next(now?.result) : next;
          return result && { list, pages: 1, ...now, result };
        }),
    },
    loadMore,
    loadingMore: isCurrent && more.busy,
    moreError: isCurrent ? more.error : null,
  };
}

/** A reload in the meantime can have left fewer pages on screen; behind those this one would leave a gap. */
function withPage<Page extends PagedResult<{ id: string }>>(
  shown: Shown<Page> | undefined,
  list: string,
  page: number,
  next: Page,
): Shown<Page> | undefined {
  if (!shown || shown.list !== list || page > shown.pages + 1) return shown;
  return { list, pages: Math.max(shown.pages, page), result: appendPage(shown.result, next) };
}
