// Makes the build that firms get, away from `dist/`, and opens its login page once. A name may hold any sign.
import { chromium } from '@playwright/test'
import { build, preview } from 'vite'
import { findBrowser } from './findBrowser.mjs'

// Pasted unescaped, the quote, the backslash or the closing tag could break a string or script. It
// must be set before the build reads it.
process.env.VITE_SPONSOR = "O'Neill \\ </script>"
const where = { logLevel: 'warn', build: { outDir: 'node_modules/.tried-build' } }

await build(where)
/**
 * If 5185 is taken, Vite tries the next port, so the address below comes from the server.
 */
const server = await preview({ ...where, preview: { port: 5185, strictPort: false } })
const browser = await chromium.launch({ executablePath: findBrowser('chromium-headless-shell') })
const page = await browser.newPage({ locale: 'zh-CN' })
const faults = []
// Errors thrown in the page don't reject the awaits below, so they are gathered here.
page.on('pageerror', (fault) => faults.push(fault))
await page.addInitScript(() => localStorage.setItem('guided', '1'))
try {
  await page.goto(`${server.resolvedUrls.local[0]}#/login`)
  await page.getByLabel('密码').waitFor()
  await page.getByText(process.env.VITE_SPONSOR).waitFor()
} catch (failure) {
  faults.push(failure)
}
await browser.close()

for (const fault of faults) console.error(fault)
if (!faults.length) console.info('The build that firms get opens its login page.')
// The preview server still listens and would keep the process alive.
process.exit(faults.length ? 1 : 0)
