import type { Page } from '@playwright/test';

import { FRAME_MS } from './scene';

interface Typed {
  /** From the key to the picture that shows it, in milliseconds. */
  painted: number;
  /** Since the key, in milliseconds. */
  longestFrame: number;
}

declare global {
  interface Window {
    typed: Promise<Typed>;
  }
}

/** Long enough for the server's new price to arrive. */
const WATCHED_MS = 1500;

/**
 * Types a digit into the field that has the focus, and takes it away again. Gives how many frames passed until it was
 * seen, and the longest frame since in milliseconds.
 */
export async function typeDigit(page: Page) {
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
  const { painted, longestFrame } = await page.evaluate(() => window.typed);
  await page.keyboard.press('Backspace');
  await page.waitForTimeout(WATCHED_MS);
  return { frames: Math.round(painted / FRAME_MS), longestFrame };
}
