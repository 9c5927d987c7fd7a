import type { Page } from '@playwright/test';

import { devTools, slowDown } from '../openPhone';
import { inTurn, type Scene } from '../scene';

/** Pixels, and pixels a second. */
const SWIPE = { yDistance: -6000, speed: 2000 };
const SWIPE_MS = 3000;

/** The frames that the screen had to wait for. */
const scroll = (page: Page) => async () => {
  const dropped = page.evaluate(async (duringMs) => {
    const FRAME_MS = 1000 / 60;
    let dropped = 0;
    let last = performance.now();
    const end = last + duringMs;
    while (last < end) {
      await new Promise(requestAnimationFrame);
      dropped += Math.max(0, Math.round((performance.now() - last) / FRAME_MS) - 1);
      last = performance.now();
    }
    return dropped;
  }, SWIPE_MS);
  const session = await devTools(page);
  await session.send('Input.synthesizeScrollGesture', {
    x: 180,
    y: 600,
    gestureSourceType: 'touch',
    ...SWIPE,
  });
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
