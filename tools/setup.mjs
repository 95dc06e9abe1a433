// Prepares a fresh clone: installs the packages and, for the browser tests, a browser. Needs Node.js only.
import { execSync } from 'node:child_process'
import { createHash } from 'node:crypto'
import { existsSync, readFileSync, writeFileSync } from 'node:fs'
import { findBrowser } from './findBrowser.mjs'

const installedMark = 'node_modules/.installed'

const wanted = createHash('sha256').update(readFileSync('package-lock.json')).digest('hex')
const installed = existsSync(installedMark) ? readFileSync(installedMark, 'utf8') : ''
if (installed !== wanted) {
  console.info('Installing packages ...')
  execSync('npm ci --include=dev --no-audit --no-fund', { stdio: 'inherit' })
  writeFileSync(installedMark, wanted)
}

if (process.argv.includes('--browser') && !findBrowser()) installBrowser()

function installBrowser() {
  const mayInstall = process.getuid?.() === 0 && existsSync('/usr/bin/apt-get')
  if (!mayInstall) {
    console.error(
      'The browser tests need Chromium. Install it (Debian: apt-get install chromium fonts-noto-cjk),\n' +
        'or set CHROMIUM_PATH to the program, and run the command again.',
    )
    process.exit(1)
  }
  console.info('Installing Chromium ...')
  execSync('apt-get update -qq && apt-get install -y -qq --no-install-recommends chromium fonts-noto-cjk', {
    stdio: ['ignore', 'ignore', 'inherit'],
    env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
  })
}
