import type { Page } from '@playwright/test';

import { slowDown } from '../openPhone';
import { byId, inTurn, type Scene } from '../scene';

/** A page that is left and opened again, as by a tap on the icon. */
async function open(page: Page, path: string): Promise<void> {
  await page.goto('about:blank');
  await page.goto(path, { waitUntil: 'commit' });
}

const VISITS = 3;

export const start: Scene = async ({ app, bare, times }) => {
  await slowDown(app);
  await slowDown(bare);
  const openCounter = async () => {
    await open(app, '/');
    return app.evaluate(
      async ([tab, counter]) => {
        await window.painted(tab);
        document.querySelector<HTMLElement>(tab)?.click();
        return window.painted(counter);
      },
      [byId('tab-Billing'), byId('billing-add')] as const,
    );
  };
  const openEmptyApp = async () => {
    await open(bare, '/emptyApp.html');
    return bare.evaluate((text) => window.painted(text), byId('ready'));
  };
  // A browser keeps what it made of a script only after a few visits.
  await inTurn(Math.min(times, VISITS), openCounter, openEmptyApp);
  const figures = await inTurn(times, openCounter, openEmptyApp);
  return [{ feeling: 'From the icon to the counter', unit: 'ms', ...figures, goal: { times: 2 } }];
};
