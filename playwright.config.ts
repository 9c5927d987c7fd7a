import { defineConfig } from '@playwright/test';

const PHONE = { width: 360, height: 800 };
const TABLET = { width: 1280, height: 800 };

export default defineConfig({
  testDir: 'e2e',
  globalSetup: './e2e/globalSetup.ts',
  fullyParallel: true,
  // A whole sale takes its time on a busy machine.
  timeout: 90_000,
  forbidOnly: Boolean(process.env.CI),
  reporter: 'list',
  use: {
    launchOptions: {
      executablePath: process.env.TARVELO_BROWSER,
      // A camera and a microphone that everybody may use: they show a test picture and beep.
      args: ['--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream'],
    },
    contextOptions: { reducedMotion: 'reduce' },
    testIdAttribute: 'data-testid',
  },
  projects: [
    { name: 'phone', use: { viewport: PHONE, hasTouch: true } },
    { name: 'tablet', use: { viewport: TABLET } },
  ],
});
