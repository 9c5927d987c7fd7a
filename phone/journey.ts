import { test as base } from '@playwright/test';

import { openPharmacy } from './openPharmacy';
import type { Phone, PhoneOptions } from './startPhone';
import { takePicture } from './takePicture';

interface Journey {
  /** A demo pharmacy of its own. */
  pharmacy: Awaited<ReturnType<typeof openPharmacy>>;
  /** Starts the app; if the test fails, there is a picture of what it last showed. */
  startPhone: (options?: Omit<PhoneOptions, 'service' | 'now'>) => Promise<Phone>;
}

/** A test in which somebody works with the Android app. */
export const test = base.extend<Journey>({
  // Playwright reads from the first argument what a fixture needs, so it must be written out.
  // eslint-disable-next-line no-empty-pattern
  pharmacy: async ({}, use) => {
    const pharmacy = await openPharmacy();
    await use(pharmacy);
    await pharmacy.close();
  },
  startPhone: async ({ pharmacy }, use, testInfo) => {
    const phones: Phone[] = [];
    await use(async (options) => {
      const phone = await pharmacy.startPhone(options);
      phones.push(phone);
      return phone;
    });
    if (testInfo.status === testInfo.expectedStatus) return;
    for (const [index, phone] of phones.entries())
      await takePicture(phone, testInfo.outputPath(`phone-${index}.png`));
  },
});

export { expect } from '@playwright/test';
