/*
 * Measures the time from opening the app to a useful screen: the counter for the cashier, and Home
 * with its sales figure for the owner. An empty app on the bare phone is the yardstick for both.
 * Times count from the moment the page is asked for, so the figures include loading and running
 * the scripts.
 */
import type { Page } from '@playwright/test';

import { openApp } from '../openApp';
import { slowDown } from '../openPhone';
import { byId, inTurn, type Scene } from '../scene';

/** A page that is left and opened again, as by a tap on the icon. */
async function open(page: Page, path: string): Promise<void> {
  // Leaving first makes the next step a full load. That step waits no longer than for the first of
  // the answer, so that the watching can begin while the page still loads.
  await page.goto('about:blank');
  await page.goto(path, { waitUntil: 'commit' });
}

const VISITS = 3;

export const start: Scene = async ({ url, app, bare, times }) => {
  const owner = await openApp(url, { as: 'owner' });
  for (const page of [app, bare, owner]) await slowDown(page);
  const openCounter = async () => {
    await open(app, '/');
    return app.evaluate(
      async ([tab, counter]) => {
        await window.painted(tab);
        // Pressed as soon as the tab is painted, as by somebody who waits for nothing else.
        document.querySelector<HTMLElement>(tab)?.click();
        return window.painted(counter);
      },
      [byId('tab-Billing'), byId('billing-add')] as const,
    );
  };
  const openHome = async () => {
    await open(owner, '/');
    return owner.evaluate((figure) => window.painted(figure), byId('home-net-sales'));
  };
  const openEmptyApp = async () => {
    await open(bare, '/emptyApp.html');
    return bare.evaluate((text) => window.painted(text), byId('ready'));
  };
  // A browser keeps what it made of a script only after a few visits.
  const visits = Math.min(times, VISITS);
  // The figures of these visits are thrown away. The owner's phone is another browser with its own
  // store, so it needs its own visits below.
  await inTurn(visits, openCounter, openEmptyApp);
  const counter = await inTurn(times, openCounter, openEmptyApp);
  await inTurn(visits, openHome, openEmptyApp);
  const home = await inTurn(times, openHome, openEmptyApp);
  await owner.context().close();
  return [
    { feeling: 'From the icon to the counter', unit: 'ms', ...counter, goal: { times: 5 } },
    { feeling: 'From the icon to Home with its figures', unit: 'ms', ...home, goal: { times: 6 } },
  ];
};
