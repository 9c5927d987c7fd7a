/*
 * Measures how many frames a typed digit takes in two very long forms, beside a bare input field.
 * It signs in as the owner on a phone of its own and has the service create a stock count and a
 * purchase receipt to type into. The bare phone keeps its one field focused throughout, while the
 * app moves from form to form.
 */
import type { Page } from '@playwright/test';

import { now } from '../../e2e/clock';
import { serviceAs } from '../../e2e/serviceAs';
import type { Product } from '../../src/features/catalog/products/product';
import { todayIst } from '../../src/format/dates';
import { openApp } from '../openApp';
import { slowDown } from '../openPhone';
import { inTurn, type Scene } from '../scene';
import { typeDigit } from '../typeDigit';

const RECEIPT_LINES = 60;

/** A digit in the longest lists of fields that a pharmacy fills in. */
export const longForms: Scene = async ({ url, bare, products, times }) => {
  const app = await openApp(url, { as: 'owner' });
  await bare.goto('/yardsticks.html?BareInput');
  await bare.getByTestId('input').tap();
  await slowDown(bare);

  async function measure(feeling: string, field: string) {
    // The name is only a beginning, as the ids of count entries go on after it; the first match
    // takes the focus and the digits.
    await app.locator(`[data-testid^="${field}"]`).first().tap();
    // A long form goes on drawing its last lines while nobody waits.
    await app.waitForTimeout(3000);
    // The slow speed holds just for the typing. Back at full speed, the way to the next form
    // doesn't take six times as long.
    await slowDown(app);
    const typeInto = (page: Page) => async () => (await typeDigit(page)).frames;
    const figures = await inTurn(times, typeInto(app), typeInto(bare));
    await slowDown(app, 1);
    return { feeling, unit: 'frames', ...figures, goal: { more: 1 } } as const;
  }
  // Loads the app anew, then presses its way through the screens by test id.
  const open = async (...way: string[]) => {
    await app.goto('/');
    for (const step of way) await app.getByTestId(step).tap();
  };

  // The count is created while the arguments are worked out, so it exists before the app loads and
  // looks for its row.
  await open('tab-Stock', 'stock-counts', `count-${await startCount(url)}`);
  const inCount = await measure('A digit in a count of 2,100 batches', 'count-entry-');
  // Here too the receipt must be stored before the app is loaded. With fewer than 60 products on
  // hand it has fewer lines.
  const receipt = await enterReceipt(url, products.slice(0, RECEIPT_LINES));
  await open('tab-More', 'purchasing-item', 'purchasing-receipts', `receipt-${receipt}`, 'receipt-edit');
  const inReceipt = await measure('A digit in a receipt of 60 lines', 'rline-0-quantity');
  await app.context().close();
  return [inCount, inReceipt];
};

/** Counts the shop floor, where nearly all batches lie. */
async function startCount(url: string): Promise<string> {
  const { ask, read } = await serviceAs(url, 'owner');
  return (await read<{ id: string }>(ask('/inventory/counts', { locationId: 'kothrud-shop' }))).id;
}

async function enterReceipt(url: string, products: Product[]): Promise<string> {
  const { ask, read } = await serviceAs(url, 'owner');
  const { items } = await read<{ items: { id: string }[] }>(ask('/suppliers'));
  // Each line gets a batch number of its own, B0, B1 and so on; the other figures are the same on
  // all lines.
  const lines = products.map(({ id: productId, packs: [pack] }, index) => ({
    productId,
    packId: pack?.id,
    batchNumber: `B${index}`,
    expiryDate: '2035-12-31',
    mrp: 100,
    mrpPackId: null,
    quantity: 10,
    freeQuantity: 0,
    ratePerPack: 50,
    discount: 0,
    treatment: null,
    ratePercent: null,
    cessPercent: null,
    sellPrice: null,
  }));
  const receipt = {
    branchId: 'kothrud',
    supplierId: items[0]?.id,
    supplierInvoiceNumber: 'BENCH/60',
    supplierInvoiceDate: todayIst(now()),
    receivingLocationId: null,
    supplierInvoiceTotal: null,
    notes: null,
    purchaseOrderId: null,
    lines,
  };
  return (await read<{ id: string }>(ask('/purchasing/receipts', receipt))).id;
}
