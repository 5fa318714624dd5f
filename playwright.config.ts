import { availableParallelism } from 'node:os';
import { defineConfig } from '@playwright/test';
import { findBrowser } from './scripts/browser.mjs';

const PHONES = ['android', 'ios'] as const;
const only = PHONES.find(phone => phone === process.env['PHONE']);

export default defineConfig<{ phone: 'android' | 'ios' | undefined }>({
  testDir: 'e2e',
  // Every test has its own data, so all tests can run in parallel. Two cores stay free for other work, unless `WORKERS` sets the number.
  fullyParallel: true,
  workers: Number(process.env['WORKERS']) || Math.max(1, availableParallelism() - 2),
  forbidOnly: !!process.env['CI'],
  // Long enough for a busy machine.
  timeout: 90_000,
  expect: { timeout: 20_000 },
  // The tests tagged `@phone` also run as on both kinds of phone.
  projects: only
    ? [{ name: only, use: { phone: only } }]
    : [{ name: 'browser' }, ...PHONES.map(phone => ({ name: phone, use: { phone }, grep: /@phone/ }))],
  use: {
    viewport: { width: 390, height: 844 },
    deviceScaleFactor: process.env['LOOK'] ? 2 : 1,
    isMobile: true,
    hasTouch: true,
    locale: 'en-GB',
    timezoneId: 'Asia/Kolkata',
    serviceWorkers: 'block',
    contextOptions: { reducedMotion: 'reduce' },
    screenshot: 'only-on-failure',
    launchOptions: { executablePath: findBrowser() },
  },
});
