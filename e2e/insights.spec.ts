/*
 * Follows the manager through the pages that look beyond today's work: forecasts, suggested orders
 * and groups of customers. Figures are read from one page and looked for on a later one, so that
 * the pages have to agree with each other. The second test makes the server lose an answer, and
 * the third changes a setting as the owner through the API while the manager's page stays open.
 */
import { expectAccessible } from './expectAccessible';
import { expect, test } from './journey';
import { openPurchasing } from './openPurchasing';
import { DEMO_PASSWORD } from '../service/demo/people';

test('the manager looks ahead: at the next weeks, at one medicine, and back at the last week', async ({
  page,
  signIn,
}) => {
  await signIn('manager');
  const hero = page.getByTestId('home-hero');
  await expect(hero).toContainText('Yesterday');
  // Takes the amount with its sign, such as "₹12,345.60" from "Yesterday ₹12,345.60". It must end
  // in a digit, so a comma or full stop after it is left out. The line above waits for the text,
  // because textContent() reads whatever is there at that moment.
  const [, yesterday = ''] = /Yesterday (₹[\d,.]*\d)/.exec((await hero.textContent()) ?? '') ?? [];

  const week = page.getByTestId('home-narrative');
  await expect(week.getByRole('heading', { name: /^Net sales/ })).toBeVisible();
  await week.getByText('हिन्दी').click();
  await expect(week.getByRole('heading', { name: /^नेट बिक्री/ })).toBeVisible();

  await page.getByRole('tab', { name: 'More' }).click();
  await page.getByTestId('forecasts-item').click();
  await expect(page.getByText('Forecast, next 14 days')).toBeVisible();
  const forecast = page.getByTestId('sales-forecast');
  await forecast.getByRole('button', { name: 'Show values' }).click();
  // The first actual value has to be yesterday's and show the same amount as the home screen did.
  await expect(forecast.getByLabel(/, Actual$/).first()).toHaveAccessibleName(
    new RegExp(`, ${yesterday}, Actual$`),
  );
  await expectAccessible(page);

  await page.getByTestId('forecast-days-30').click();
  await expect(page.getByText('Forecast, next 30 days')).toBeVisible();
  const mover = page.getByTestId(/^mover-/).first();
  await expect(mover).toContainText('in 30 days');
  await mover.click();
  // The 30 days were chosen for the list of movers. The medicine's own page starts at 14 days
  // again.
  await expect(page.getByText('Forecast demand, next 14 days')).toBeVisible();
  await expect(page.getByText('Chosen', { exact: true })).toBeVisible();
  await expectAccessible(page);
});

test('the manager orders what will run out, once, although the first answer is lost', async ({
  page,
  pharmacy,
  signIn,
}) => {
  await signIn('manager');
  await page.getByRole('tab', { name: 'Stock' }).click();
  await page.getByTestId('stock-low').click();
  await page.getByTestId('low-stock-reorder').click();
  await page
    .getByTestId(/^reorder-s-/)
    .first()
    .click();
  const create = page.getByTestId('reorder-create');
  await expect(create).toBeEnabled();
  const lines = page.getByTestId('reorder-supplier').getByRole('checkbox');
  const ticked = page.getByTestId('reorder-supplier').getByRole('checkbox', { checked: true });
  // Lines that call for a manual review start without a tick, so they are not ordered unless
  // somebody chooses them.
  await expect(lines.filter({ hasText: 'manual review' }).first()).not.toBeChecked();
  // Keeps the text from the number of packs up to the next "·", for instance "3 × Strip of 10 ".
  // It is read before ordering because the ticks are gone afterwards, and the space at its end is
  // trimmed where the order is compared.
  const [packs = ''] = /\d+\s×\s[^·]+/.exec((await ticked.first().textContent()) ?? '') ?? [];
  await page
    .getByRole('button', { name: /^Why this quantity/ })
    .first()
    .click();
  await expect(page.getByLabel(/^Needed, /)).toBeVisible();
  await expectAccessible(page);

  const faults = `${pharmacy.url}/dev/faults`;
  // The server makes the order and drops only its answer, so the page can't tell whether there is
  // one. The fault is lifted before the list is expected to show the truth.
  await page.request.post(faults, { data: { match: 'POST /api/v1/reorder/draft-order', drop: 'answer' } });
  await create.click();
  await expect(page.getByText(/A draft order may already be made/)).toBeVisible({ timeout: 15_000 });
  await page.request.delete(faults);
  await expect(lines.filter({ hasText: 'Already in a draft order' }).first()).toBeVisible();
  // With the lines already in a draft there is nothing left to tick, and the button can't make a
  // second order.
  await expect(ticked).toHaveCount(0);
  await expect(create).toBeDisabled();

  await page.goto('/');
  await openPurchasing(page);
  await page.getByTestId('purchasing-orders').click();
  // Matches a whole id of 36 characters, which keeps out other elements whose test id merely
  // begins with "order-".
  await page
    .getByTestId(/^order-[0-9a-f-]{36}$/)
    .first()
    .click();
  await expect(page.getByText(`${packs.trim()} @ ₹`).first()).toBeVisible();
});

test('the manager sees who buys and who stays away; the owner can switch that off', async ({
  page,
  pharmacy,
  signIn,
}) => {
  await signIn('manager');
  await page.getByRole('tab', { name: 'More' }).click();
  await page.getByTestId('customers-item').click();
  await page.getByTestId('customers-insights').click();
  const total = page.getByTestId('customers-with-purchases');
  await expect(total).toBeVisible();
  // Reads the first run of digits, so the count must come before any other number and have no
  // thousands separator.
  const figure = async (text: Promise<string | null>) => Number(/\d+/.exec((await text) ?? '')?.[0]);
  // all() doesn't wait for elements to appear, so the total has to be visible before this.
  const segments = await page.getByTestId(/^segment-/).all();
  const counts = await Promise.all(segments.map((segment) => figure(segment.textContent())));
  // The segments must add up to the customers with purchases: nobody is left out or counted in two
  // of them.
  expect(counts.reduce((sum, count) => sum + count, 0)).toBe(await figure(total.textContent()));
  await expectAccessible(page);

  await page.getByTestId('segment-Loyal').click();
  await expect(page.getByText('Regulars who come back often')).toBeVisible();
  await expect(page.getByText(/^\d+ customers\s· highest value first/)).toBeVisible();
  await expectAccessible(page);

  const api = `${pharmacy.url}/api/v1`;
  const login = { username: 'owner', password: DEMO_PASSWORD, deviceName: 'Office' };
  const { accessToken } = await (await page.request.post(`${api}/auth/login`, { data: login })).json();
  const headers = { authorization: `Bearer ${accessToken}` };
  const settings = await (await page.request.get(`${api}/organization/settings`, { headers })).json();
  // The settings are sent back whole with one of them changed, so the others keep their values.
  const data = { ...settings, customerInsightsEnabled: false };
  expect(await page.request.put(`${api}/organization/settings`, { headers, data })).toBeOK();
  await page.goBack();
  await expect(page.getByRole('heading', { name: 'Customer insights are switched off' })).toBeVisible();
});
