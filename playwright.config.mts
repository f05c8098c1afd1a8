import { defineConfig } from '@playwright/test'
import { findChromium } from './scripts/setup.mjs'

// The demo backend runs in the tests' process, and needs the same dates as their browser.
process.env.TZ = 'Asia/Shanghai'

export default defineConfig({
  testDir: 'tests',
  testIgnore: 'tests/rules/**',
  // Generous, so that other work on the same machine fails no test.
  timeout: 120_000,
  expect: { timeout: 20_000 },
  fullyParallel: true,
  workers: '75%',
  reporter: 'list',
  use: {
    viewport: { width: 390, height: 844 },
    isMobile: true,
    hasTouch: true,
    actionTimeout: 20_000,
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
    screenshot: 'only-on-failure',
    launchOptions: {
      executablePath: findChromium(),
      args: ['--disable-gpu', '--disable-quic', '--disable-sync', '--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream'],
    },
  },
})
