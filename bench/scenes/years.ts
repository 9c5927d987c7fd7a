/*
 * Compares how long two pharmacies take for the same requests, one begun with 100,000 bills and
 * the other with 1,000. openShop gives each its own quote, sell and read, which share the last
 * payable amount and a count of sales. The quotes have to come first, because a sale pays what the
 * last quote left behind. Figures from compare become results through note, and both shops are
 * closed at the end.
 */
import { BRANCHES } from '../../service/demo/organizations';
import { SHOWCASE } from '../../service/demo/showcase';
import { openTestPharmacy } from '../../service/testPharmacy';
import { monthRange } from '../../src/features/reports/periods/reportPeriod';
import { addDays, todayIst } from '../../src/format/dates';
import { pharmacyWithBills } from '../pharmacyWithBills';
import { inTurn, type Result, type Scene } from '../scene';

const FEW = 1_000;
const MANY = 100_000;
const BRANCH = BRANCHES[0].id;
/**
 * A fixed clock gives both shops the same day on each run. 09:00 UTC is 14:30 in India, so the
 * date is 10 March either way.
 */
const NOW = Date.parse('2026-03-10T09:00:00Z');
const TODAY = todayIst(NOW);
const MONTH = TODAY.slice(0, 7);
const CUSTOMER = 'c-12';

/** The requests that come all day long, by what the user waits for. */
const QUESTIONS: Record<string, string[]> = {
  'finding a product': ['/catalog/products?search=para'],
  'Home with its figures': ['/reports/dashboard'],
  "the day's invoices": ['/sales/invoices'],
  "a month's sales": [`/reports/sales-summary?from=${monthRange(MONTH).from}&to=${TODAY}`],
  "a customer's page": ['', '/statement', '/medicines'].map((part) => `/customers/${CUSTOMER}${part}`),
  'low stock': ['/inventory/low-stock'],
  'what to reorder': ['/reorder/suggestions'],
  forecasts: ['/forecasts/sales?days=7', '/forecasts/demand?days=7'],
  "a month's GST returns": ['gstr1', 'gstr3b'].map(
    (gstReturn) => `/reports/gst/${gstReturn}?month=${MONTH}&registrationId=gst-27`,
  ),
};

/**
 * Counting both ends, 364 days back makes 365 days: 11 March 2025 to 10 March 2026.
 */
const YEAR = `from=${addDays(TODAY, -364)}&to=${TODAY}`;
const BOOKS = [
  'sales-summary',
  'top-products',
  'doctors',
  'profit',
  'cash-book',
  'day-book',
  'sales-register.csv',
];

/** How much longer the service takes for the same things after years of work. */
export const years: Scene = async ({ times }) => {
  const [old, young] = [await openShop(MANY), await openShop(FEW)];
  const compare = async (run: (shop: typeof old) => Promise<number>) => {
    // The first question after a start sums up what later ones find.
    await run(old);
    await run(young);
    return inTurn(
      times,
      () => run(old),
      () => run(young),
    );
  };

  const results: Result[] = [];
  const note = (what: string, figures: Pick<Result, 'app' | 'yardstick'>, goal: Result['goal']) =>
    results.push({ feeling: `After 100,000 bills: ${what}`, unit: 'ms', ...figures, goal });

  // Until a quote has been asked for, payable is 0 and a sale would offer no money.
  note('the price of a bill', await compare(({ quote }) => quote()), { times: 2 });
  note('a sale', await compare(({ sell }) => sell()), { times: 2 });
  for (const [what, paths] of Object.entries(QUESTIONS)) {
    // Each sale changes what was known of the day.
    const figures = await compare(async ({ sell, read }) => {
      // Its time is left out of the figure, which is the reading alone.
      await sell();
      return read(paths);
    });
    note(what, figures, { times: 2 });
  }
  const books = BOOKS.map((book) => `/reports/${book}?${YEAR}`);
  note(`a year's ${books.length} reports`, await compare(({ read }) => read(books)), { most: 2000 });
  await Promise.all([old.close(), young.close()]);
  return results;
};

/** A pharmacy that answers without a network and tells how long it took. */
async function openShop(bills: number) {
  const { ask, state, close } = await openTestPharmacy({
    now: () => NOW,
    begin: () => pharmacyWithBills(bills, NOW),
  });
  const product = state.products.find(({ name }) => name === SHOWCASE.everyday);
  const line = { productId: product?.id, packId: null, quantity: 1, batchId: null, discountPercent: null };
  const bill = { branchId: BRANCH, customerId: CUSTOMER, prescription: null, lines: [line] };
  let payable = 0;
  let sales = 0;

  // Throws at any status but 200, so a refused request can't pass for a quick one. The clock stops
  // before the check.
  async function time(method: 'GET' | 'POST', path: string, sent: Parameters<typeof ask>[2] = {}) {
    const from = performance.now();
    const answer = await ask(method, path, { as: 'owner', branch: BRANCH, ...sent });
    const ms = performance.now() - from;
    if (answer.status !== 200) throw new Error(`${path}: ${JSON.stringify(answer.body)}`);
    return { ms, answer: answer.body };
  }

  return {
    close,
    async quote() {
      const { ms, answer } = await time('POST', '/sales/quote', { body: bill });
      ({ payable } = answer);
      return ms;
    },
    async sell() {
      const payments = [
        { paymentMethodId: 'nirogdhara-cash', amount: payable, reference: null, tendered: null },
      ];
      // Raised before the request, so no two sales in a shop share an idempotency key: the first
      // is sale-no-1, the next sale-no-2. A repeated key would stand for the same sale sent again.
      sales += 1;
      const { ms } = await time('POST', '/sales/invoices', {
        body: { ...bill, payments, expectedPayable: payable },
        headers: { 'idempotency-key': `sale-no-${sales}` },
      });
      return ms;
    },
    async read(paths: string[]) {
      let sum = 0;
      // One request after another, so three of 4 ms each count as 12 ms.
      for (const path of paths) sum += (await time('GET', path)).ms;
      return sum;
    },
  };
}
