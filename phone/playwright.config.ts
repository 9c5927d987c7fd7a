import { defineConfig } from '@playwright/test';

/** The Android app on phones and tablets that aren't there. */
export default defineConfig({
  globalSetup: './globalSetup.ts',
  fullyParallel: true,
  timeout: 180_000,
  forbidOnly: Boolean(process.env.CI),
  reporter: 'list',
  outputDir: '../test-results/phone',
});
