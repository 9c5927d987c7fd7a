import { chromium, type Page } from '@playwright/test';
import { readFileSync } from 'node:fs';
import { ModuleKind, transpile } from 'typescript';

import { findBrowser } from '../e2e/findBrowser';
import { createDemoPharmacy, DEMO_PASSWORD } from '../service/demo';
import { SHOWCASE } from '../service/demoRecords/showcase';
import { startService } from '../service/startService';

/**
 * How soon a typed digit is on screen while a bill is long and the phone slow. `npx tsx bench/typing.ts` needs
 * the built browser app; the plain field beside it tells what the browser itself takes on this machine.
 */
const LINES = 200;
const SLOWDOWN = 6;
const KEYSTROKES = 40;
/** As fast as a practised cashier. */
const BETWEEN_KEYS_MS = 150;

async function measure(): Promise<void> {
  const { url, close } = await startService({ port: 0 });
  const browser = await chromium.launch({ executablePath: await findBrowser() });
  try {
    const context = await browser.newContext({ viewport: { width: 360, height: 800 }, hasTouch: true });
    const page = await context.newPage();
    await openLongBill(page, url);
    const devTools = await context.newCDPSession(page);
    await devTools.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });

    console.log(`A digit on a bill of ${LINES} lines: ${await timeToScreen(page, 'cart-1-quantity')}`);
    await page.setContent('<input data-testid="plain">');
    console.log(`A digit in a plain field: ${await timeToScreen(page, 'plain')}`);
  } finally {
    await browser.close();
    await close();
  }
}

/** Leaves a bill on the device as the app itself does, and opens it. */
async function openLongBill(page: Page, url: string): Promise<void> {
  await page.goto(url);
  await page.getByLabel('Username').fill('owner');
  await page.getByLabel('Password', { exact: true }).fill(DEMO_PASSWORD);
  await page.getByRole('button', { name: 'Sign in' }).click();
  await page.getByRole('tab', { name: 'Billing' }).waitFor();

  const { products } = await createDemoPharmacy(Date.now());
  const product = products.find(({ name }) => name === SHOWCASE.everyday);
  const lines = Array.from({ length: LINES }, (_, index) => {
    return { key: `line-${index}`, product, mode: 'loose', packId: null, quantity: '1', discount: '' };
  });
  const draft = JSON.stringify({ version: 1, lines, held: [], billNo: 1, billKey: 'long-bill' });
  const credentials = transpile(readFileSync('src/platform/credentials.web.ts', 'utf8'), {
    module: ModuleKind.ESNext,
  });
  const keep = `await writeSecret('com.tarvelo.mobile.bill-draft.owner.kothrud', ${JSON.stringify(draft)});`;
  await page.addScriptTag({ type: 'module', content: `${credentials}\n${keep}\nwindow.isKept = true;` });
  await page.waitForFunction('window.isKept');

  await page.reload();
  await page.getByRole('tab', { name: 'Billing' }).click();
  await page.getByTestId('cart-1-quantity').waitFor();
}

/** From the change of the field to the next picture, as the browser itself reports it. */
async function timeToScreen(page: Page, testID: string): Promise<string> {
  await page.evaluate(`
    window.times = [];
    new PerformanceObserver((list) =>
      window.times.push(...list.getEntries().filter(({ name }) => name === 'input').map(({ duration }) => duration)),
    ).observe({ type: 'event', durationThreshold: 16 });
  `);
  await page.getByTestId(testID).focus();
  for (let count = 0; count < KEYSTROKES; count++) {
    await page.waitForTimeout(BETWEEN_KEYS_MS);
    await page.keyboard.press(count % 2 ? 'Backspace' : '2');
  }
  await page.waitForTimeout(BETWEEN_KEYS_MS);
  const times = (await page.evaluate<number[]>('window.times')).sort((one, other) => one - other);
  const at = (share: number) => times[Math.floor(times.length * share)] ?? 0;
  return `${at(0.5)} ms, one in ten over ${at(0.9)} ms`;
}

void measure();
