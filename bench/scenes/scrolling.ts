/*
 * Counts the frames that a list of products drops while a finger swipes over it, for the app's
 * list and a bare one. Touches are sent through the browser's tools while a loop in the page
 * watches the time between frames. Both phones show yardstick pages here, so neither the service
 * nor the rest of the app takes part.
 */
import type { Page } from '@playwright/test';
import { setTimeout } from 'node:timers/promises';

import { devTools, slowDown } from '../openPhone';
import { FRAME_MS, inTurn, type Scene } from '../scene';

const SWIPE_MS = 3000;
const MOVE_MS = 16;
const MOVE_PIXELS = 32;

/** Scrolls with a finger that moves up and up, as if the screen had no end. */
async function swipe(page: Page): Promise<void> {
  const session = await devTools(page);
  const touch = (type: 'touchStart' | 'touchMove', y: number) =>
    session.send('Input.dispatchTouchEvent', { type, touchPoints: [{ x: 180, y }] });

  // The finger makes 188 moves of 32 pixels, from 600 up to -5416, far beyond the top of the
  // screen.
  let y = 600;
  const touches: Promise<unknown>[] = [touch('touchStart', y)];
  for (let passed = 0; passed < SWIPE_MS; passed += MOVE_MS) {
    // A finger doesn't wait for a page that is late.
    await setTimeout(MOVE_MS);
    touches.push(touch('touchMove', (y -= MOVE_PIXELS)));
  }
  // The finger is lifted only after the page has taken all moves, however late it is.
  await Promise.all(touches);
  await session.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
}

/** Counts the frames that the screen dropped while it scrolled. */
const scroll = (page: Page) => async () => {
  const duration = { swipeMs: SWIPE_MS, frameMs: FRAME_MS };
  const dropped = page.evaluate(async ({ swipeMs, frameMs }) => {
    let hasScrolled = false;
    // Scroll events of an inner list don't bubble up to the window, but it does meet them in the
    // capture phase.
    window.addEventListener('scroll', () => (hasScrolled = true), { capture: true, once: true });
    let dropped = 0;
    let last = performance.now();
    const end = last + swipeMs;
    while (last < end) {
      await new Promise(requestAnimationFrame);
      // A gap of 50 ms is three frames long, so two were dropped. A gap shorter than half a frame
      // would give -1, hence the lower limit of 0.
      dropped += Math.max(0, Math.round((performance.now() - last) / frameMs) - 1);
      last = performance.now();
    }
    // A list that never moved would drop no frames and look perfect.
    if (!hasScrolled) throw new Error('The list stood still under the finger');
    return dropped;
  }, duration);
  await Promise.all([dropped, swipe(page)]);
  return dropped;
};

export const scrolling: Scene = async ({ app, bare, times }) => {
  await app.goto('/yardsticks.html?AppList');
  await bare.goto('/yardsticks.html?BareList');
  await slowDown(app);
  await slowDown(bare);
  const figures = await inTurn(times, scroll(app), scroll(bare));
  return [
    { feeling: 'Late frames while 2,000 products scroll', unit: 'frames', ...figures, goal: { more: 0 } },
  ];
};
