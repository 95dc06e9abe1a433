// Prepares a fresh clone: installs the packages and, for the browser tests, browsers. Needs Node.js only.
import { execSync, spawnSync } from 'node:child_process'
import { createHash } from 'node:crypto'
import { existsSync, readFileSync, writeFileSync } from 'node:fs'
import { findBrowser, findProgram } from './findBrowser.mjs'

const installedMark = 'node_modules/.installed'

const wanted = createHash('sha256').update(readFileSync('package-lock.json')).digest('hex')
const installed = existsSync(installedMark) ? readFileSync(installedMark, 'utf8') : ''
if (installed !== wanted) {
  console.info('Installing packages ...')
  execSync('npm ci --include=dev --no-audit --no-fund', { stdio: 'inherit' })
  writeFileSync(installedMark, wanted)
}

// In a container, some packages would stop and ask for the time zone.
process.env.DEBIAN_FRONTEND = 'noninteractive'
const mayInstall = process.getuid?.() === 0 && existsSync('/usr/bin/apt-get')

if (process.argv.includes('--browser') && !findBrowser() && !(await startsOwnBrowser())) {
  const isThere = install('Chromium', 'chromium-headless-shell fonts-noto-cjk') || (await fetchOwnBrowser())
  if (!isThere) {
    console.error(
      'The browser tests need Chromium. Install it (Debian: apt-get install chromium-headless-shell fonts-noto-cjk;\n' +
        'Ubuntu, for the one that was downloaded: sudo npx playwright install-deps chromium-headless-shell),\n' +
        'or set CHROMIUM_PATH to the program, and run the command again.',
    )
    process.exit(1)
  }
}

if (process.argv.includes('--webkit') && !(findProgram('WebKitWebDriver') && findProgram('Xvfb'))) {
  const packages =
    'webkit2gtk-driver xvfb gstreamer1.0-plugins-good gstreamer1.0-plugins-bad gstreamer1.0-libav'
  // One failed try is enough: the tests go on without it.
  const triedMark = 'node_modules/.webkit-tried'
  if (!existsSync(triedMark) && !install('WebKit', packages)) writeFileSync(triedMark, '')
  if (!findProgram('WebKitWebDriver')) {
    console.warn(
      `The tests in WebKit, the engine of iPhones, are left out. They need: apt-get install ${packages}`,
    )
  }
}

/** Gives whether the packages are there now. */
function install(name, packages) {
  if (!mayInstall) return false
  console.info(`Installing ${name} ...`)
  try {
    execSync(`apt-get update -qq && apt-get install -y -qq --no-install-recommends ${packages}`, {
      stdio: ['ignore', 'ignore', 'inherit'],
    })
    return true
  } catch {
    return false
  }
}

/**
 * Everybody may install the browser that Playwright brings, on every system: it lies in the user's own folder. In a plain
 * container it lacks libraries of the system.
 */
async function fetchOwnBrowser() {
  console.info('Downloading Chromium ...')
  const isFetched = playwright('install')
  if (await startsOwnBrowser()) return true
  return isFetched && mayInstall && playwright('install-deps') && startsOwnBrowser()
}

/** Gives whether the command has done its part for the browser. */
function playwright(command) {
  const program = 'node_modules/@playwright/test/cli.js'
  const { status } = spawnSync(process.execPath, [program, command, 'chromium-headless-shell'], {
    stdio: 'inherit',
    // It tries five times: where nothing may be downloaded, that is told within a minute.
    env: { PLAYWRIGHT_DOWNLOAD_CONNECTION_TIMEOUT: '10000', ...process.env },
  })
  return status === 0
}

/** Playwright knows where its browser lies. */
async function startsOwnBrowser() {
  const { chromium } = await import('@playwright/test')
  try {
    await (await chromium.launch()).close()
    return true
  } catch {
    return false
  }
}
