import type { Page } from '@playwright/test';

declare global {
  interface Window {
    /** How long the browser took from the key to the picture that shows it, and for its longest frame since. */
    typed: Promise<{ painted: number; longestFrame: number }>;
  }
}

/** Long enough for the server's new price to arrive. */
const WATCHED_MS = 1500;

/** Types a digit into the field that has the focus, and takes it away again. */
export async function typeDigit(page: Page): Promise<{ painted: number; longestFrame: number }> {
  await page.evaluate((duringMs) => {
    const keys: PerformanceEntry[] = [];
    const observer = new PerformanceObserver((events) => keys.push(...events.getEntriesByName('keydown')));
    const shortOnesToo = { type: 'event', durationThreshold: 16 };
    observer.observe(shortOnesToo);
    window.typed = window.longestFrame(duringMs).then((longestFrame) => {
      observer.disconnect();
      return { painted: keys[0]?.duration ?? 16, longestFrame };
    });
  }, WATCHED_MS);
  await page.keyboard.press('1');
  const figures = await page.evaluate(() => window.typed);
  await page.keyboard.press('Backspace');
  await page.waitForTimeout(WATCHED_MS);
  return figures;
}
