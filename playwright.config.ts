import { defineConfig } from '@playwright/test'
import { findBrowser } from './tools/findBrowser.mjs'

const port = Number(process.env.PORT) || 5190
const outDir = `node_modules/.demo-build/${port}`
const vite = 'node node_modules/vite/bin/vite.js'
const timezoneId = 'Asia/Shanghai'
// The tests reckon with the days of their phones, wherever they run.
process.env.TZ = timezoneId
// Where no language is set, Chromium can neither read nor save a file with a Chinese name.
process.env.LC_ALL = 'C.UTF-8'

export default defineConfig({
  testDir: 'tests',
  testMatch: '**/*.spec.ts',
  fullyParallel: true,
  forbidOnly: !!process.env.CI,
  workers: process.env.CI ? 4 : undefined,
  reporter: 'list',
  // A busy machine takes its time. What passes only the second time is reported as flaky.
  retries: 1,
  timeout: 120_000,
  expect: { timeout: 20_000 },
  use: {
    baseURL: `http://localhost:${port}`,
    viewport: { width: 375, height: 812 },
    hasTouch: true,
    locale: 'zh-CN',
    timezoneId,
    launchOptions: { executablePath: findBrowser('chromium-headless-shell') },
    // `--trace on` records every step, and takes half as long again.
    screenshot: 'only-on-failure',
  },
  // The built app, with the demo backend and the demo phone.
  webServer: {
    command: `${vite} build --mode demo --logLevel warn --outDir ${outDir} && ${vite} preview --bypass-lock --mode demo --outDir ${outDir}`,
    env: { PORT: String(port) },
    port,
    timeout: 5 * 60_000,
  },
})
