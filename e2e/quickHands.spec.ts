/*
 * Presses controls twice in quick succession, or just as the screen changes, and checks that the
 * app does what one deliberate press would do. Most of the tests measure where a control lies and
 * then send raw touches to that point, because a locator's own tap would wait for the control and
 * follow it. The double taps are repeated for several pauses, and each round puts the screen back
 * as the next one needs it. The plus button is the exception: there both taps must count.
 */
import type { Locator, Page } from '@playwright/test';

import { lookAround } from './calmHands';
import { counterOn } from './counter';
import { expect, test } from './journey';
import { SHOWCASE } from '../service/demo/showcase';

test.use({ hasTouch: true });

/** From one touch to the next, as nervous hands make them. */
const PAUSES_MS = [60, 150, 250, 450];

interface Point {
  x: number;
  y: number;
}

async function middleOf(control: Locator): Promise<Point> {
  await control.scrollIntoViewIfNeeded();
  const box = await control.boundingBox();
  // A control that isn't rendered has no box, and a made-up point would let a test tap nowhere and
  // still pass.
  if (!box) throw new Error('It is not in sight.');
  // The point is fixed here. If the screen moves afterwards, a tap on it lands on whatever has
  // taken the place.
  return { x: box.x + box.width / 2, y: box.y + box.height / 2 };
}

/** Taps a place, whatever lies there by then, and waits until everything has come of it. */
async function tapAt(page: Page, { x, y }: Point, pausesMs = [0]) {
  const startedAt = Date.now();
  const screen = await page.context().newCDPSession(page);
  // Both times are reckoned from one start, so the time spent on sending the first touch doesn't
  // lengthen the pause before the second.
  for (const downAt of pausesMs.map((pause) => startedAt + pause)) {
    // If the moment has already passed, the wait is 0 and not negative.
    await page.waitForTimeout(Math.max(0, downAt - Date.now()));
    // On a busy machine the touch comes late; its time is that of the finger.
    const touch = { touchPoints: [{ x, y }], timestamp: downAt / 1000 };
    await screen.send('Input.dispatchTouchEvent', { type: 'touchStart', ...touch });
    // The protocol wants an empty list of points when the last finger is lifted.
    await screen.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
  }
  await lookAround(page);
}

/**
 * Both taps go to one point that is measured before the first. A given x or y in place replaces
 * the measured one, and the other stays.
 */
async function tapTwice(page: Page, control: Locator, pauseMs: number, place: Partial<Point> = {}) {
  // The screen must have settled before the control is measured, or the point may be out of date
  // by the first tap.
  await lookAround(page);
  await tapAt(page, { ...(await middleOf(control)), ...place }, [0, pauseMs]);
}

test('two quick taps on "Take payment" open the payment and save nothing', async ({ page, signIn }, {
  project,
}) => {
  const counter = counterOn(page);
  await signIn('cashier');
  await counter.open();
  await counter.add(SHOWCASE.everyday);
  await expect(counter.payButton).toBeEnabled();
  // On a phone both buttons lie at the lower edge.
  await counter.pay();
  // The payment is opened once just to learn where its save button lies, and is then cancelled.
  const save = await middleOf(counter.payment.getByRole('button', { name: 'Save invoice' }));
  await counter.payment.getByRole('button', { name: 'Cancel' }).click();
  await expect(counter.payment).toHaveCount(0);

  for (const pause of PAUSES_MS) {
    // On the phone the taps keep the x of the pay button but take the y of the save button, so the
    // second one comes down at the height where saving would happen.
    await tapTwice(page, counter.payButton, pause, project.name === 'phone' ? { y: save.y } : {});
    // The payment still being open shows that the second tap neither saved nor closed it.
    await expect(counter.payment.getByText('Fully paid')).toBeVisible();
    await counter.payment.getByRole('button', { name: 'Cancel' }).click();
    await expect(counter.payment).toHaveCount(0);
  }
});

test('two quick taps remove one line of the bill', async ({ page, signIn }) => {
  const counter = counterOn(page);
  const lines = page.getByTestId(/^cart-\d+$/);
  await signIn('cashier');
  await counter.open();
  for (const pause of PAUSES_MS) {
    for (const name of [SHOWCASE.everyday, SHOWCASE.twoBatches, SHOWCASE.belowMrp]) await counter.add(name);
    await tapTwice(page, page.getByTestId('cart-0-remove'), pause);
    // Three lines less one. Had the second tap removed the line that moved up, one would be left.
    await expect(lines).toHaveCount(2);
    await page.getByTestId('billing-clear').click();
    await expect(lines).toHaveCount(0);
  }
});

test('two quick taps save one invoice and open nothing', async ({ page, signIn }) => {
  const counter = counterOn(page);
  await signIn('cashier');
  await counter.open();
  const numbers: number[] = [];
  for (const pause of PAUSES_MS) {
    await counter.add(SHOWCASE.everyday);
    await counter.pay();
    const save = counter.payment.getByRole('button', { name: 'Save invoice' });
    await expect(save).toBeEnabled();
    await tapTwice(page, save, pause);
    numbers.push(await counter.savedNumber());
    await expect(page.getByText('New bill')).toBeVisible();
  }
  // Numbers such as 41, 42, 43, 44 become 0, 1, 2, 3. A second invoice from one double tap would
  // leave a gap, as in 41, 43.
  expect(numbers.map((number) => number - (numbers[0] ?? 0))).toEqual([0, 1, 2, 3]);
});

test('two quick taps on a found product put one on the bill', async ({ page, signIn }) => {
  const counter = counterOn(page);
  await signIn('cashier');
  await counter.open();
  for (const pause of PAUSES_MS) {
    await counter.openSearch();
    await counter.search.fill(SHOWCASE.everyday);
    const found = page.getByRole('button').filter({ hasText: SHOWCASE.everyday }).first();
    await expect(found).toBeVisible();
    await tapTwice(page, found, pause);
    // A second tap that counted would make this 2, or would press what lies behind the search.
    await expect(page.getByTestId('cart-0-quantity')).toHaveValue('1');
    await page.getByTestId('cart-0-remove').tap();
    await expect(page.getByTestId('cart-0')).toHaveCount(0);
  }
});

test('an Enter that is held puts one pack on the bill', async ({ page, signIn }) => {
  const counter = counterOn(page);
  await signIn('cashier');
  await counter.open();
  await counter.openSearch();
  await counter.search.fill(SHOWCASE.everyday);
  await page.getByRole('button').filter({ hasText: SHOWCASE.everyday }).first().focus();
  // Pressing down again without letting go is sent as a key repeat, just as a held key does.
  for (let repeat = 0; repeat < 5; repeat += 1) await page.keyboard.down('Enter');
  await page.keyboard.up('Enter');
  await lookAround(page);
  await expect(page.getByTestId('cart-0-quantity')).toHaveValue('1');
});

test('two quick taps on plus mean two, and a number that is tapped is typed anew', async ({
  page,
  signIn,
}) => {
  const counter = counterOn(page);
  await signIn('cashier');
  await counter.open();
  await counter.add(SHOWCASE.everyday);
  const plus = page.getByRole('button', { name: 'Increase Packs' });
  for (const [taps, pause] of PAUSES_MS.entries()) {
    await tapTwice(page, plus, pause);
    // The line starts with 1 pack and each round adds two, so the rounds end at 3, 5, 7 and 9.
    await expect(page.getByTestId('cart-0-quantity')).toHaveValue(String(1 + 2 * (taps + 1)));
  }

  await page.getByTestId('cart-0-quantity').tap();
  await lookAround(page);
  await page.keyboard.type('10', { delay: 50 });
  // The 9 from before must be replaced. Were it kept, the field would hold something like 910 or
  // 109.
  await expect(page.getByTestId('cart-0-quantity')).toHaveValue('10');
});

test('two quick taps open the options of a line', async ({ page, signIn }) => {
  const counter = counterOn(page);
  const options = page.getByTestId('cart-0-options');
  await signIn('cashier');
  await counter.open();
  await counter.add(SHOWCASE.everyday);
  for (const pause of PAUSES_MS) {
    await tapTwice(page, options, pause);
    // The second tap must not close again what the first has opened.
    await expect(options).toHaveAttribute('aria-expanded', 'true');
    await options.click();
    await expect(options).toHaveAttribute('aria-expanded', 'false');
  }
});

test('an impatient tap sends a delivery out, and no further', async ({ page, pharmacy, signIn }) => {
  const slowMs = 800;
  const fault = { match: 'POST /api/v1/sales/deliveries', delayMs: slowMs };
  const moves: unknown[] = [];
  // The slash after the word leaves out requests for the list itself, so what is gathered are
  // requests about a single delivery.
  page.on(
    'request',
    (request) => request.url().includes('/deliveries/') && moves.push(request.postDataJSON()),
  );
  await page.request.post(`${pharmacy.url}/dev/faults`, { data: fault });
  await signIn('owner');
  await page.getByRole('tab', { name: 'More' }).click();
  await page.getByTestId('deliveries-item').click();
  const waiting = page.getByRole('button', { name: 'Out for delivery' });
  await expect(waiting).toHaveCount(2);
  // While the answer is on its way, and just after it has come.
  for (const [moved, pause] of [250, slowMs + 200].entries()) {
    await tapTwice(page, waiting.first(), pause);
    // Of two waiting deliveries one is left after the first round and none after the second.
    await expect(waiting).toHaveCount(1 - moved);
  }
  // Exactly two requests, both with this status: a second tap that moved the same delivery further
  // would add a third.
  expect(moves).toEqual(Array(2).fill(expect.objectContaining({ status: 'OutForDelivery' })));
});

test('what comes under the finger just before it lands is not pressed', async ({ page, signIn }) => {
  const counter = counterOn(page);
  const lines = page.getByTestId(/^cart-\d+$/);
  const found = page.getByRole('button').filter({ hasText: SHOWCASE.prescription });
  await signIn('cashier');
  await counter.open();
  await counter.add(SHOWCASE.everyday);

  await counter.openSearch();
  await counter.search.fill('amlo');
  // The product that will be tapped later must not be in the list yet, or the swap would prove
  // nothing.
  await expect(found).toHaveCount(0);
  const aimedAt = await middleOf(page.getByRole('button').filter({ hasText: 'Amlodipine' }).first());
  await counter.search.fill('amox');
  // At the next frame; a locator would look again only later.
  await page.waitForFunction(() => document.body.innerText.includes('Amoxicillin'));
  await tapAt(page, aimedAt);
  // This tap came right after the new result appeared, so it is ignored and the bill keeps its one
  // line.
  await expect(lines).toHaveCount(1);
  await tapAt(page, aimedAt);
  // The same point is tapped once more after the screen has stood still, and now it counts. This
  // shows that the first tap did aim at a product.
  await expect(lines).toHaveCount(2);

  // Measured before the offline banner appears, which may push the bill out of its place.
  const plus = await middleOf(page.getByRole('button', { name: 'Increase Packs' }).last());
  await page.context().setOffline(true);
  await page.getByTestId('network-offline-banner').waitFor();
  await tapAt(page, plus);
  await expect(lines).toHaveCount(2);
});

test('a list that changes just before the finger lands opens nobody else', async ({ page, signIn }) => {
  await signIn('owner');
  await page.getByTestId('tab-More').click();
  await page.getByTestId('customers-item').click();
  const search = page.getByTestId('customer-list-search');
  await search.fill('kamble');
  await expect(page.getByText('Wagle')).toHaveCount(0);
  const aimedAt = await middleOf(page.getByRole('button').filter({ hasText: 'Kamble' }).first());
  await search.fill('wagle');
  await page.waitForFunction(() => document.body.innerText.includes('Wagle'));
  await tapAt(page, aimedAt);
  // The customer who has just slid under the finger must stay closed; the same tap a little later
  // opens the page.
  await expect(page.getByTestId('customer-balance')).toHaveCount(0);
  await tapAt(page, aimedAt);
  await expect(page.getByTestId('customer-balance')).toBeVisible();
});
