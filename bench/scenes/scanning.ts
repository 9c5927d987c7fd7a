/*
 * Measures how long a scanned product takes to appear on the bill, from the arrival of the
 * product's data to the painted row. The yardstick adds a row to a bare bill of the same length.
 * Both phones start with four lines, and both bills grow by one row per turn.
 */
import { openCounter } from '../openCounter';
import { slowDown } from '../openPhone';
import { byId, inTurn, type Scene } from '../scene';

const OPEN_BILLS = 10;
const LINES = 4;

export const scanning: Scene = async ({ app, bare, products, times }) => {
  // The open bills share out the first forty products, four each: bill 2 has products 8 to 11.
  // Scanning goes on from product 40, so no scan repeats a product of these bills.
  const bills = Array.from({ length: OPEN_BILLS }, (_, bill) =>
    products.slice(bill * LINES, (bill + 1) * LINES),
  );
  const scanned = products.slice(OPEN_BILLS * LINES);
  await openCounter(app, bills);
  await bare.goto('/yardsticks.html?BareBill');
  await bare.evaluate((shelf) => window.tools.fillShelf(shelf), products);
  for (let line = 0; line < LINES; line += 1) await bare.getByTestId('add').tap();
  await slowDown(app);
  await slowDown(bare);

  // The index of the next row on both bills. `scan` reads it and `addRow` moves it on, so the scan
  // must come first in each turn: at 4 it scans `scanned[0]` and waits for `cart-4`.
  let line = LINES;
  const scan = async () => {
    await app.getByTestId('billing-add').tap();
    const field = app.getByTestId('product-picker-search');
    await field.fill(scanned[line - LINES]?.barcodes[0]?.code ?? '');
    await app.waitForTimeout(1000);
    // Not awaited yet, so that the page can already be watching for the row when Enter is pressed.
    const waited = app.evaluate(
      async (newLine) => {
        performance.clearResourceTimings();
        const shown = await window.painted(newLine);
        const answers = performance.getEntriesByType('resource') as PerformanceResourceTiming[];
        const product = answers.find(({ name }) => name.includes('/catalog/products/'));
        // Both times count from the page's start, so their difference leaves out the service's
        // share of the wait.
        return shown - (product?.responseEnd ?? NaN);
      },
      byId(`cart-${line}`),
    );
    await field.press('Enter');
    const ms = await waited;
    await app.waitForTimeout(1000);
    return ms;
  };
  const addRow = async () => {
    const ms = await bare.evaluate(
      async (newLine) => {
        const from = performance.now();
        document.querySelector<HTMLElement>('[data-testid="add"]')?.click();
        return (await window.painted(newLine)) - from;
      },
      byId(`cart-${line}`),
    );
    line += 1;
    return ms;
  };
  const figures = await inTurn(times, scan, addRow);
  return [
    {
      feeling: 'A scanned product on the bill, ten bills open',
      unit: 'ms',
      ...figures,
      goal: { times: 2.5 },
    },
  ];
};
