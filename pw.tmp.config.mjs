/*
 * Runs the specs with settings that the environment can override for a single run.
 */
import { findBrowser } from '/work/tests/tools/findBrowser.mjs'
/**
 * `OPTS` is JSON, such as {"trace":"on"}; its `use` is spread last, so a `launchOptions` in there
 * replaces the whole object below.
 */
const o = process.env.OPTS ? JSON.parse(process.env.OPTS) : {}
export default {
  testDir: '/work/tests/tests', testMatch: '**/*.spec.ts', fullyParallel: true, reporter: 'line',
  use: { baseURL: 'http://localhost:5206', viewport: { width: 375, height: 812 }, hasTouch: true, locale: 'zh-CN', timezoneId: 'Asia/Shanghai',
    launchOptions: { executablePath: process.env.CP || findBrowser(), args: o.args ?? [] }, trace: o.trace ?? 'retain-on-failure', ...o.use },
}
