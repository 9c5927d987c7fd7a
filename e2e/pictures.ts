/*
 * Bills two showcase medicines as the cashier and photographs the counter.
 */
import { join } from 'node:path';

import { counterOn } from './counter';
import { test } from './journey';
import { SHOWCASE } from '../service/demo/showcase';

test('the counter with a bill on it', async ({ page, signIn }, { project }) => {
  const counter = counterOn(page);
  await signIn('cashier');
  await counter.open();
  await counter.add(SHOWCASE.everyday);
  await counter.add(SHOWCASE.twoBatches);
  await counter.payButton.waitFor();
  // The project's name keeps the pictures apart: the phone project writes counter-phone.png and
  // the tablet project counter-tablet.png.
  await page.screenshot({ path: join(__dirname, '..', 'docs', `counter-${project.name}.png`) });
});
