/*
 * Runs `usePagedList` in a small screen against a fake server with 230 rows, and checks paging,
 * reloading, searching and failing. The screen's texts trigger the hook's calls, and the footer's
 * "Showing x of y" tells how many rows have been joined. Since the server can hold back or refuse
 * a single page, the tests decide in which order answers arrive. The `drawn` mock counts the
 * renders of rows, which shows whether unchanged rows keep their identity.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { memo, useState } from 'react';
import { Text } from 'react-native';

import { fakeServer, refusal } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import { PagedFooter } from './PagedFooter';
import { pagePaths } from './pagePaths';
import { usePagedList } from './usePagedList';

interface Medicine {
  id: string;
  /**
   * The server builds this array anew for each answer, so a shallow comparison of two equal rows
   * would find a change.
   */
  packs: { size: number }[];
}

const drawn = jest.fn();

const MedicineRow = memo(function MedicineRow({ medicine }: { medicine: Medicine }) {
  // Behind `memo` this runs only when a row is new or its `medicine` is another object.
  drawn(medicine.id);
  return <Text>{medicine.id}</Text>;
});

function Medicines() {
  const [search, setSearch] = useState('');
  const list = usePagedList<Medicine>(pagePaths('/api/v1/catalog/products', { search }), [search]);
  const { items = [] } = list.query.data ?? {};
  return (
    <>
      {items.map((medicine) => (
        <MedicineRow key={medicine.id} medicine={medicine} />
      ))}
      <PagedFooter list={list} noun="products" />
      <Text onPress={list.query.reload}>Reload</Text>
      <Text onPress={() => void list.loadMore(({ id }) => /1[5-9]\d$/.test(id))}>Find those from 150 on</Text>
      <Text onPress={() => setSearch('syrup')}>Find syrups</Text>
    </>
  );
}

/** Serves 230 medicines by the page. A page can be held back until the test lets it go, or refused once. */
function pharmacy() {
  // Keyed by kind and page, such as "tablet 2", so a held page of one search doesn't hold up the
  // same page of another.
  const arrivals = new Map<string, Promise<void>>();
  const server = fakeServer({
    'GET /api/v1/catalog/products': async ({ path }) => {
      const query = new URLSearchParams(path.split('?')[1]);
      const page = Number(query.get('page') ?? 1);
      const kind = query.get('search') ?? 'tablet';
      const arrival = arrivals.get(`${kind} ${page}`);
      // Removed before the wait, so that holding or refusing touches one request and the next for
      // that page is answered normally.
      arrivals.delete(`${kind} ${page}`);
      // For a page without an entry this awaits undefined and goes on; a rejected promise throws
      // here and so refuses the request.
      await arrival;
      // Four pages of 50 and a last one of 30 make the 230; the ids run on, so page 3 starts at
      // 101.
      const items = Array.from({ length: page < 5 ? 50 : 30 }, (_, index) => ({
        id: `${kind}-${(page - 1) * 50 + index + 1}`,
        packs: [{ size: 10 }],
      }));
      return { items, page, totalCount: 230 };
    },
  });
  return {
    server,
    hold: (page: string) => {
      let letGo = () => {};
      // A promise runs its callback at once, so `letGo` is already the resolver when the returned
      // function is called.
      arrivals.set(page, new Promise((resolve) => (letGo = resolve)));
      return () => act(async () => letGo());
    },
    refuse: (page: string) => arrivals.set(page, Promise.reject(refusal(400, { detail: 'Try later.' }))),
  };
}

async function openList() {
  drawn.mockClear();
  const shop = pharmacy();
  await renderInApp(<Medicines />, { server: shop.server });
  await screen.findByText('Showing 50 of 230');
  return shop;
}

/**
 * The async `act` lets answers that are ready reach the screen before the test goes on; a held
 * page stays pending.
 */
const press = (title: string) => act(async () => void fireEvent.press(screen.getByText(title)));

it('adds page to page, and a reload that changes nothing draws no row again', async () => {
  const { server } = await openList();
  await press('Load more');
  await press('Load more');
  expect(screen.getByText('Showing 150 of 230')).toBeOnTheScreen();
  // One draw for each row: adding a page must leave the earlier row objects as they are.
  expect(drawn).toHaveBeenCalledTimes(150);

  await press('Reload');
  // Once for "Load more" and once for the reload, which asks for all the loaded pages again.
  expect(server.sent('GET /api/v1/catalog/products?pageSize=50&page=3')).toHaveLength(2);
  expect(screen.getByText('tablet-150')).toBeOnTheScreen();
  expect(drawn).toHaveBeenCalledTimes(150);
});

it('looks on, page by page, until it has found a few of the rows that are wanted', async () => {
  const { server } = await openList();
  // The pattern fits 150 to 199. Page 2 has none of them, page 3 has one and page 4 has 49, which
  // passes the dozen that ends the search, at 200 rows.
  await press('Find those from 150 on');
  expect(screen.getByText('Showing 200 of 230')).toBeOnTheScreen();
  // Page 5 holds no match, but with it all 230 rows are loaded, which ends the search too.
  await press('Find those from 150 on');
  expect(screen.getByText('tablet-230')).toBeOnTheScreen();
  // Five requests for five pages: the second search goes on behind page 4 instead of starting
  // over.
  expect(server.sent('GET /api/v1/catalog/products')).toHaveLength(5);
});

it('keeps a further page that arrives while a reload of fewer pages runs', async () => {
  const { hold } = await openList();
  await press('Load more');
  // Held only now, as the first "Load more" would otherwise have used up the entry. The reload
  // asks for pages 1 and 2 and waits, while page 3 arrives.
  const letGo = hold('tablet 2');
  await press('Reload');
  await press('Load more');
  expect(screen.getByText('Showing 150 of 230')).toBeOnTheScreen();
  await letGo();
  expect(screen.getByText('Showing 150 of 230')).toBeOnTheScreen();
  // Row 151 is the first of page 4, so the count of pages must still be 3 after the late reload.
  await press('Load more');
  expect(screen.getByText('tablet-151')).toBeOnTheScreen();
});

it('drops a further page that arrives after another search has begun', async () => {
  const { hold } = await openList();
  const letGo = hold('tablet 2');
  await press('Load more');
  // The new search makes its own list current before page 2 of the tablets is let go, so that page
  // must not be added to the syrups.
  await press('Find syrups');
  await letGo();
  expect(screen.getByText('syrup-1')).toBeOnTheScreen();
  expect(screen.getByText('Showing 50 of 230')).toBeOnTheScreen();
});

it('keeps the rows when a further page fails, and asks for the same page again', async () => {
  const { refuse } = await openList();
  refuse('tablet 2');
  await press('Load more');
  expect(screen.getByText('Try later.')).toBeOnTheScreen();
  expect(screen.getByText('Showing 50 of 230')).toBeOnTheScreen();
  // The failure left the number of loaded pages at 1, so the retry asks for page 2 again, and the
  // refusal has been used up.
  await press('Try again');
  expect(screen.getByText('tablet-51')).toBeOnTheScreen();
});
