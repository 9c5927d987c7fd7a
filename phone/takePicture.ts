/*
 * Renders the phone's present state as a page in a browser and saves a screenshot of it.
 */
import { chromium } from '@playwright/test';

import { drawPage } from './drawPage';
import type { Phone } from './startPhone';
import { findBrowser } from '../e2e/findBrowser';

/** Makes a picture of what the phone shows. */
export async function takePicture(phone: Phone, path: string): Promise<void> {
  // Read at each call, since turning the phone swaps them.
  const { width, height } = phone.device.window;
  const browser = await chromium.launch({
    executablePath: await findBrowser(),
    // Letters keep their own widths.
    args: ['--font-render-hinting=none'],
  });
  // A phone of 360 by 800 gives a picture of 720 by 1600 pixels.
  const page = await browser.newPage({ viewport: { width, height }, deviceScaleFactor: 2 });
  await page.setContent(drawPage(phone));
  // Without this wait the screenshot could show fallback letters.
  await page.evaluate(() => document.fonts.ready);
  await page.screenshot({ path });
  await browser.close();
}
