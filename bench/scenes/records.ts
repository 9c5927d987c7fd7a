/*
 * Measures two kinds of moving about in the app: opening a record from its list, and changing
 * between sections that are already open. A record's yardstick is the service's own answer time,
 * taken from the same opening. A section's yardstick is the drawing of a plain list on the bare
 * phone. The app runs on a phone of its own, signed in as the owner, which is closed at the end.
 */
import type { Page } from '@playwright/test';

import { openApp } from '../openApp';
import { slowDown } from '../openPhone';
import { byId, inTurn, type Result, type Scene } from '../scene';

interface Kind {
  /** What to press, one after the other, to get to the list. */
  way: string[];
  /** How the rows' names begin. */
  row: string;
  /** Stands on the record's page once it is loaded. */
  shown: string;
  /**
   * Part of the address that the record is asked from, by which its request is found among the
   * others.
   */
  path: string;
}

const KINDS: Record<string, Kind> = {
  'An invoice, opened from its list': {
    way: ['tab-Billing', 'billing-invoices'],
    row: 'invoice-i-',
    shown: 'invoice-payable',
    path: '/sales/invoices/',
  },
  'A product, opened from its list': {
    way: ['tab-Products'],
    row: 'product-p-',
    shown: 'product-hero',
    path: '/catalog/products/',
  },
  'A customer, opened from the list': {
    way: ['tab-More', 'customers-item'],
    row: 'customer-b-',
    shown: 'customer-balance',
    path: '/customers/',
  },
};

export const records: Scene = async ({ url, bare, times }) => {
  const app = await openApp(url, { as: 'owner' });
  const results: Result[] = [];
  for (const [feeling, kind] of Object.entries(KINDS)) {
    // A page shown after 400 ms whose answer took 180 ms is 220 ms more, and so within the goal.
    results.push({ feeling, unit: 'ms', ...(await openRecords(app, kind, times)), goal: { more: 250 } });
  }

  await bare.goto('/yardsticks.html?LaterList');
  await slowDown(app);
  await slowDown(bare);
  const sections = ['Products', 'Stock'];
  // Turning the pair round at each call makes the calls alternate: the first opens Stock, the
  // second Products, the third Stock again.
  const change = async () => {
    sections.reverse();
    return app.evaluate(
      async ([tab, title]) => {
        const from = performance.now();
        document.querySelector<HTMLElement>(tab)?.click();
        // Waits for the screen to be in front, not merely painted, since the section left behind
        // stays on the page.
        return (await window.inFront(title)) - from;
      },
      [byId(`tab-${sections[0]}`), byId(SCREENS[sections[0] ?? ''] ?? '')] as const,
    );
  };
  const drawList = () =>
    bare.evaluate(
      async ([button, list]) => {
        const from = performance.now();
        document.querySelector<HTMLElement>(button)?.click();
        const to = await window.painted(list);
        // Presses the button again after the time is taken, so that the list is gone and the next
        // turn draws it anew.
        document.querySelector<HTMLElement>(button)?.click();
        return to - from;
      },
      [byId('show'), byId('list')] as const,
    );
  // Two changes that aren't counted open both sections once; from then on each change returns to a
  // section that was open.
  await change();
  await change();
  const figures = await inTurn(times, change, drawList);
  await app.context().close();
  return [
    ...results,
    { feeling: 'From one section to another that was open', unit: 'ms', ...figures, goal: { times: 2.5 } },
  ];
};

/** How the sections' screens are called. */
const SCREENS: Partial<Record<string, string>> = { Products: 'catalog-screen', Stock: 'stock-screen' };

/**
 * Goes to the list at full speed, then opens its first record again and again at the slow one,
 * returning to the list after each time.
 */
async function openRecords(app: Page, { way, row, shown, path }: Kind, times: number) {
  await slowDown(app, 1);
  await app.goto('/');
  for (const step of way) await app.getByTestId(step).tap();
  const rows = `[data-testid^="${row}"]`;
  await app.locator(rows).first().waitFor();
  await slowDown(app);

  let answered = 0;
  const open = async () => {
    const { page, answer } = await app.evaluate(
      async ([first, loaded, asked]) => {
        performance.clearResourceTimings();
        const from = performance.now();
        document.querySelector<HTMLElement>(first)?.click();
        const to = await window.painted(loaded);
        const answers = performance.getEntriesByType('resource') as PerformanceResourceTiming[];
        const record = answers.find(({ name }) => name.includes(asked));
        // Without a request for the record the answer counts as 0, and the whole wait is the
        // app's.
        return { page: to - from, answer: record ? record.responseEnd - record.requestStart : 0 };
      },
      [rows, byId(shown), path] as const,
    );
    answered = answer;
    await app.goBack();
    // Until the old page is gone, the next opening would find it still there and stop its clock at
    // once.
    await app.locator(byId(shown)).waitFor({ state: 'detached' });
    return page;
  };
  // A browser fetches the screen's file with the first one.
  await open();
  return inTurn(times, open, async () => answered);
}
