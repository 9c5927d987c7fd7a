import { test as base, type Page } from '@playwright/test';

import { beginDemo } from './beginDemo';
import { calmHands } from './calmHands';
import { now, setClock } from './clock';
import { signIn } from './signIn';
import { startService } from '../service/startService';

interface Pharmacy {
  url: string;
  /** What the server has mailed, the latest last. */
  mails: string[];
  /** Stops the server, as a power cut would. */
  close: () => Promise<void>;
  /** Opens it again at the same address. */
  reopen: () => Promise<void>;
}

interface Journey {
  /** A server with a demo pharmacy of its own. */
  pharmacy: Pharmacy;
  signIn: (username: string, device?: Page) => Promise<void>;
  /** Another device of the same kind, at the same pharmacy. */
  elsewhere: Page;
}

/** A test that walks through the running app as a person would. */
export const test = base.extend<Journey, object>({
  // Every device in a journey has the journey's clock.
  browser: [
    async ({ browser }, use) => {
      const newContext = browser.newContext.bind(browser);
      browser.newContext = async (options) => {
        const context = await newContext(options);
        await setClock(context);
        await calmHands(context);
        return context;
      };
      await use(browser);
    },
    { scope: 'worker' },
  ],
  // Playwright reads from the first argument what a fixture needs, so it must be written out.
  // eslint-disable-next-line no-empty-pattern
  pharmacy: async ({}, use, testInfo) => {
    const mails: string[] = [];
    const options = {
      file: testInfo.outputPath('pharmacy.db'),
      begin: beginDemo,
      dev: true,
      now,
      sendMail: (_to: string, text: string) => void mails.push(text),
    };
    let running = await startService({ ...options, port: 0 });
    const { url } = running;
    await use({
      url,
      mails,
      close: () => running.close(),
      reopen: async () => {
        running = await startService({ ...options, port: Number(new URL(url).port) });
      },
    });
    await running.close();
  },
  baseURL: ({ pharmacy }, use) => use(pharmacy.url),
  signIn: ({ page }, use) => use((username, device = page) => signIn(device, username)),
  elsewhere: async ({ browser, baseURL, viewport }, use) => {
    const device = await browser.newContext({ baseURL, viewport });
    await use(await device.newPage());
    await device.close();
  },
});

export { expect } from '@playwright/test';
