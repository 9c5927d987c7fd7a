import type { Page } from '@playwright/test';

import { openCounter } from '../openCounter';
import { slowDown } from '../openPhone';
import { inTurn, median, type Scene } from '../scene';

declare global {
  interface Window {
    /** How long the browser took from the key to the picture that shows it, and for its longest frame since. */
    typed: Promise<{ painted: number; longestFrame: number }>;
  }
}

const LINES = 200;
/** Long enough for the server's new price to arrive. */
const WATCHED_MS = 1500;

export const typing: Scene = async ({ app, bare, products, times }) => {
  // The pharmacy has fewer products than that, so some are on the bill twice, but not the one that is typed into.
  await openCounter(app, [[...products, ...products.slice(1)].slice(0, LINES)]);
  await app.getByTestId('cart-0-quantity').click();
  await bare.goto('/yardsticks.html?BareInput');
  await bare.getByTestId('input').click();
  await slowDown(app);
  await slowDown(bare);

  const longest = { app: [] as number[], yardstick: [] as number[] };
  const typeInto = (page: Page, side: 'app' | 'yardstick') => async () => {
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
    longest[side].push(longestFrame);
    await page.keyboard.press('Backspace');
    await page.waitForTimeout(WATCHED_MS);
    return painted;
  };
  const figures = await inTurn(times, typeInto(app, 'app'), typeInto(bare, 'yardstick'));
  return [
    { feeling: 'A digit typed into a bill of 200 lines', unit: 'ms', ...figures, goal: { times: 1.5 } },
    {
      feeling: 'The longest frame after it',
      unit: 'ms',
      app: median(longest.app),
      yardstick: median(longest.yardstick),
      goal: { most: 50 },
    },
  ];
};
