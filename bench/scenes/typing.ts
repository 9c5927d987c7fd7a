/*
 * Times one digit typed into a quantity field on a long bill, beside the same digit in a bare
 * field on its own page. Both fields take the focus before the typing, as typeDigit sends its keys
 * to whatever has it. Runs return their frames to inTurn and leave their longest frames in a
 * shared object for the medians.
 */
import type { Page } from '@playwright/test';

import { openCounter } from '../openCounter';
import { slowDown } from '../openPhone';
import { inTurn, median, type Scene } from '../scene';
import { typeDigit } from '../typeDigit';

/**
 * The doubled list has 2n − 1 entries, so 200 lines need at least 101 products.
 */
const LINES = 200;

export const typing: Scene = async ({ app, bare, products, times }) => {
  // The pharmacy has fewer products than that, so some are on the bill twice, but not the one that is typed into.
  await openCounter(app, [[...products, ...products.slice(1)].slice(0, LINES)]);
  await app.getByTestId('cart-0-quantity').tap();
  await bare.goto('/yardsticks.html?BareInput');
  await bare.getByTestId('input').tap();
  await slowDown(app);
  await slowDown(bare);

  const longest = { app: [] as number[], yardstick: [] as number[] };
  const typeInto = (page: Page, side: 'app' | 'yardstick') => async () => {
    const { frames, longestFrame } = await typeDigit(page);
    longest[side].push(longestFrame);
    return frames;
  };
  const figures = await inTurn(times, typeInto(app, 'app'), typeInto(bare, 'yardstick'));
  return [
    { feeling: 'A digit typed into a bill of 200 lines', unit: 'frames', ...figures, goal: { more: 1 } },
    {
      feeling: 'The longest frame after it',
      unit: 'ms',
      app: median(longest.app),
      yardstick: median(longest.yardstick),
      goal: { most: 50 },
    },
  ];
};
