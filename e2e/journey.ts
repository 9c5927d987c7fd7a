import { test as base, type Page } from '@playwright/test';

import { DEMO_PASSWORD } from '../service/demo';
import { startService } from '../service/startService';

interface Pharmacy {
  /** Stops the server, as a power cut would. */
  close: () => Promise<void>;
  /** Opens it again at the same address. */
  reopen: () => Promise<void>;
}

interface Journey {
  pharmacy: Pharmacy;
  signIn: (username: string, page?: Page) => Promise<void>;
}

/** A journey through the running app; each has a pharmacy of its own. */
export const test = base.extend<Journey & { service: Pharmacy & { url: string } }>({
  service: async ({}, use, testInfo) => {
    const file = testInfo.outputPath('pharmacy.json');
    let running = await startService({ port: 0, file, dev: true });
    const { url } = running;
    await use({
      url,
      close: () => running.close(),
      reopen: async () => {
        running = await startService({ port: Number(new URL(url).port), file, dev: true });
      },
    });
    await running.close();
  },
  pharmacy: ({ service }, use) => use(service),
  baseURL: ({ service }, use) => use(service.url),
  signIn: ({ page }, use) =>
    use(async (username, device = page) => {
      await device.goto('/');
      await device.getByTestId('login-username').fill(username);
      await device.getByTestId('login-password').fill(DEMO_PASSWORD);
      await device.getByTestId('login-submit').click();
    }),
});

export { expect } from '@playwright/test';
