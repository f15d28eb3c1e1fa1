import { defineConfig } from '@playwright/test';
import { findChromium } from './tools/chromium.mjs';

export default defineConfig({
  testDir: 'journeys',
  fullyParallel: true,
  workers: 4,
  timeout: 120_000,
  // A busy machine may miss a moment; what fails again is broken.
  retries: process.env.CI ? 2 : 1,
  expect: { timeout: 10_000 },
  reporter: [['list']],
  use: {
    // The commonest size of phones.
    viewport: { width: 412, height: 915 },
    hasTouch: true,
    isMobile: true,
    launchOptions: {
      executablePath: findChromium(),
      args: [
        '--disable-quic',
        '--disable-background-networking',
        '--disable-component-update',
        '--disable-sync',
      ],
    },
    // Recording every run would take as long as the journeys themselves.
    trace: 'on-first-retry',
  },
});
