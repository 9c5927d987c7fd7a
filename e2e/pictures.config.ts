import { defineConfig } from '@playwright/test';

import journeys from '../playwright.config';

/** Takes the pictures of the README anew. */
export default defineConfig(journeys, {
  testDir: '.',
  testMatch: 'pictures.ts',
  globalSetup: './globalSetup.ts',
  projects: [
    { name: 'phone', use: { viewport: { width: 360, height: 740 }, deviceScaleFactor: 2, hasTouch: true } },
    { name: 'tablet', use: { viewport: { width: 1180, height: 740 }, deviceScaleFactor: 1.5 } },
  ],
});
