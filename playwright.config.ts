import { defineConfig } from '@playwright/test';

export default defineConfig({
  testDir: 'e2e',
  testMatch: '*.e2e.ts',
  fullyParallel: true,
  forbidOnly: !!process.env['CI'],
  // Each worker keeps about two cores busy: the browser's and that of the stand-in backend.
  workers: '50%',
  // Only a test that hangs meets these, also on a machine that is busy with other things.
  timeout: 120_000,
  expect: { timeout: 20_000 },
  use: {
    viewport: { width: 1280, height: 800 },
    trace: 'retain-on-failure',
    screenshot: 'only-on-failure',
    launchOptions: {
      executablePath: process.env['PORTAL_BROWSER'] || undefined,
      // A test browser has nothing to ask the makers of Chromium.
      args: ['--disable-background-networking', '--disable-component-update', '--disable-sync', '--no-first-run'],
    },
  },
});
