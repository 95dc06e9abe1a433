// How long a learner with a cheap phone waits: measures the built app on a slow processor and a slow network.
// `RUNS=1 FILES=1 npm run bench` also lists the files that each scene waited for.
import { chromium } from '@playwright/test'
import { build, preview } from 'vite'
import { rename, rm } from 'node:fs/promises'
import { findBrowser } from './findBrowser.mjs'
import { startKilobytes } from './startLimit.mjs'

/** The page of another release of the app. */
const nextRelease = 'next.html'
const runs = Number(process.env.RUNS) || 5
const slowdown = 4
/** 1.6 Mbit/s with 150 ms. */
const network = { offline: false, latency: 150, downloadThroughput: 200_000, uploadThroughput: 94_000 }
/** The first thing on the demo company's home page. */
const banner = '.home-page .swiper'

/**
 * What is measured, in the order in which one learner does it. A new scene is one more row: `play` does what the
 * learner does (`phone.start`, `phone.tap`, `phone.go`) and names what stands on the screen once it can be used.
 * @type {{ name: string, budget: Partial<Measured>, play: (phone: Phone) => Promise<Measured> }[]}
 */
const scenes = [
  {
    name: 'Login page, first visit',
    budget: { kilobytes: startKilobytes, seconds: 2 },
    play: (phone) => phone.start('#/login', 'input[type=password]'),
  },
  {
    name: 'Login page, files on the phone',
    budget: { seconds: 1 },
    play: (phone) => phone.start('#/login', 'input[type=password]'),
  },
  {
    name: 'Home page after sign-in',
    budget: { seconds: 1 },
    play: async (phone) => {
      await phone.page.locator('input[name=username]').fill('learner')
      await phone.page.locator('input[type=password]').fill('learner123')
      // Nobody types this fast: the home page's files come meanwhile.
      await phone.page.waitForTimeout(4000)
      return phone.tap('button[type=submit]', banner)
    },
  },
  {
    name: 'Course of 300 sections',
    budget: { seconds: 1 },
    play: async (phone) => {
      await phone.go('#/study/course/index', '.study-row')
      await phone.page.waitForTimeout(2000) // The learner looks at the list.
      return phone.tap('.study-row:has-text("门店每日一课")', '.chapter-catalog [aria-current=true]')
    },
  },
  {
    name: 'Learning path of 300 items',
    budget: { seconds: 1 },
    play: async (phone) => {
      await phone.go('#/study/subject/index', '.study-row')
      await phone.page.waitForTimeout(2000)
      return phone.tap('.study-row:has-text("全年三百讲")', '.subject-study [aria-current=step]')
    },
  },
  {
    name: 'Back on the home page',
    budget: { seconds: 0.3 },
    play: (phone) => phone.go('#/home', banner),
  },
  {
    name: 'List of 1,000 courses, scrolled',
    budget: { longestFrame: 70 },
    play: async (phone) => {
      await phone.page.route('**/course-study/course-front?*', answerWithThousandRows)
      const opened = await phone.go('#/study/course/index', '[role=list] > :nth-child(100)')
      await phone.page.waitForTimeout(2000)
      return { ...opened, ...(await phone.scroll(20_000)) }
    },
  },
  {
    name: 'Exam of 200 questions',
    budget: { seconds: 1.5 },
    play: async (phone) => {
      await phone.go('#/activity/basic/exam/exam-two-hundred', '.buttons button')
      await phone.page.waitForTimeout(2000) // The learner reads what awaits them.
      return phone.tap('.buttons button', '.question input')
    },
  },
  {
    name: 'An answer in it',
    budget: { seconds: 0.1 },
    play: async (phone) => {
      await phone.page.waitForSelector('.question:nth-of-type(200)', { state: 'attached' })
      return phone.tap('.question input >> nth=1', '.question .chosen')
    },
  },
  {
    name: 'Practice of 100 questions',
    budget: { seconds: 1 },
    play: async (phone) => {
      await phone.start('#/exam/practice/index', '.practice-row')
      await phone.page.waitForTimeout(2000) // The learner looks at the list.
      return phone.tap('.practice-row:has-text("百题")', '.question-item input')
    },
  },
  {
    name: 'Home page after a release',
    budget: { seconds: 1.5 },
    play: (phone) => phone.start(`${nextRelease}#/home`, banner),
  },
]

/** The demo company's own courses over and over, all on one page. */
async function answerWithThousandRows(route) {
  const { items } = await (await route.fetch()).json()
  const rows = Array.from({ length: 1000 }, (_, at) => ({ ...items[at % items.length], id: `row-${at}` }))
  await route.fulfill({ json: { items: rows, recordCount: 1 } })
}

/** @typedef {{ kilobytes: number, requests: number, firstPaint: number, seconds: number, megabytes: number, longestFrame?: number, longFrames?: number }} Measured */
/** @typedef {Awaited<ReturnType<typeof takePhone>>} Phone */

/** A phone that has never seen the app; each start of the app is a new page. */
async function takePhone(browser, address) {
  const context = await browser.newContext({
    viewport: { width: 375, height: 812 },
    isMobile: true,
    hasTouch: true,
    locale: 'zh-CN',
  })
  await context.addInitScript(() => {
    localStorage.setItem('guided', '1')
    sessionStorage.setItem('prestart', 'true')
  })
  let devtools

  const phone = {
    /** @type {import('@playwright/test').Page} */
    page: undefined,
    /** Opens the app at a path. */
    async start(path, usable) {
      await phone.page?.close()
      phone.page = await context.newPage()
      devtools = await context.newCDPSession(phone.page)
      await devtools.send('Network.emulateNetworkConditions', network)
      await devtools.send('Emulation.setCPUThrottlingRate', { rate: slowdown })
      await phone.page.goto(`${address}${path}`, { waitUntil: 'commit' })
      return measure(0, usable)
    },
    /** Taps something and waits for what it leads to. */
    async tap(selector, usable) {
      const from = await phone.page.locator(selector).evaluate((target) => {
        const now = performance.now()
        target.click()
        return now
      })
      return measure(from, usable)
    },
    /** Goes to another screen of the running app. */
    async go(path, usable) {
      const from = await phone.page.evaluate((hash) => {
        location.hash = hash
        return performance.now()
      }, path)
      return measure(from, usable)
    },
    /** Scrolls down at a quick thumb's pace and tells how often the screen stood still, and how long at worst. */
    async scroll(pixels) {
      await phone.page.evaluate(() => {
        window.seenFrames = { longestFrame: 0, longFrames: 0 }
        const follow = (last) =>
          requestAnimationFrame((now) => {
            const seen = window.seenFrames
            seen.longestFrame = Math.max(seen.longestFrame, now - last)
            if (now - last > 50) seen.longFrames += 1
            follow(now)
          })
        requestAnimationFrame(follow)
      })
      const gesture = { x: 180, y: 500, yDistance: -pixels, speed: 4000, gestureSourceType: 'mouse' }
      await devtools.send('Input.synthesizeScrollGesture', gesture)
      return phone.page.evaluate(() => window.seenFrames)
    },
    close: () => context.close(),
  }

  /** Waits until `usable` is on the screen, and tells what it took since `from`. */
  async function measure(from, usable) {
    const until = await phone.page.waitForFunction(
      (selector) => document.querySelector(selector)?.checkVisibility() && performance.now(),
      usable,
    )
    // The paint of what has just appeared is told a moment later.
    await phone.page.waitForFunction(() => performance.getEntriesByName('first-contentful-paint').length)
    const seen = await phone.page.evaluate(
      ([start, end]) => {
        const files = [
          ...performance.getEntriesByType('navigation'),
          ...performance.getEntriesByType('resource'),
        ].filter((file) => file.transferSize && file.responseEnd > start && file.responseEnd <= end)
        const [paint] = performance.getEntriesByName('first-contentful-paint')
        return {
          // As the build counts them.
          kilobytes:
            files
              .filter((file) => /\.(js|css)$/.test(file.name))
              .reduce((sum, file) => sum + file.encodedBodySize, 0) / 1000,
          requests: files.length,
          firstPaint: start ? NaN : paint.startTime / 1000,
          seconds: (end - start) / 1000,
          files: files.map((file) => `${file.encodedBodySize} ${file.name}`),
        }
      },
      [from, await until.jsonValue()],
    )
    if (process.env.FILES) console.info(seen.files.join('\n'), '\n')
    await devtools.send('HeapProfiler.collectGarbage')
    const { usedSize } = await devtools.send('Runtime.getHeapUsage')
    return { ...seen, megabytes: usedSize / 1_000_000 }
  }

  return phone
}

const columns = [
  { title: 'KB of code', of: 'kilobytes', digits: 0 },
  { title: 'requests', of: 'requests', digits: 0 },
  { title: 'first paint s', of: 'firstPaint', digits: 2 },
  { title: 'usable s', of: 'seconds', digits: 2 },
  { title: 'memory MB', of: 'megabytes', digits: 1 },
  { title: 'frames over 50 ms', of: 'longFrames', digits: 0 },
  { title: 'longest frame ms', of: 'longestFrame', digits: 0 },
]

function median(values) {
  return values.sort((a, b) => a - b)[Math.floor(values.length / 2)]
}

/** The median beside its budget: "1.32 of 2". */
function cell({ of, digits }, measured, budget) {
  const value = median(measured.map((run) => run[of]))
  if (value === undefined || Number.isNaN(value)) return ''
  const limit = budget[of]
  return value.toFixed(digits) + (limit ? ` of ${limit}${value > limit ? ' (!)' : ''}` : '')
}

/** The next release differs by one word that every screen may need: what it renames, a phone has to load anew. */
const changedWord = {
  name: 'changed-word',
  transform: (code, id) =>
    id.endsWith('/commons/errorCode/index.ts') && code.replace('请稍后重试', '请稍候重试'),
}

/** A real server lets the phone keep files whose names change with their content. */
const lastingFiles = {
  name: 'lasting-files',
  configurePreviewServer: ({ middlewares }) =>
    void middlewares.use('/assets', (_request, response, next) => {
      response.setHeader('Cache-Control', 'public, max-age=31536000, immutable')
      next()
    }),
}

// As firms get it, but for the settings: it is measured with the demo backend.
const outDir = 'node_modules/.bench-build'
const where = { mode: 'bench', logLevel: 'warn', build: { outDir, emptyOutDir: false } }
await rm(outDir, { recursive: true, force: true })
await build({ ...where, plugins: [changedWord] })
await rename(`${outDir}/index.html`, `${outDir}/${nextRelease}`)
await build(where)
const server = await preview({
  ...where,
  logLevel: 'error',
  plugins: [lastingFiles],
  preview: { port: Number(process.env.PORT) || 5180, strictPort: false },
})
const browser = await chromium.launch({ executablePath: findBrowser() })
const results = scenes.map(() => [])
let playing = ''
try {
  for (let run = 0; run < runs; run++) {
    const phone = await takePhone(browser, server.resolvedUrls.local[0])
    for (const [index, { name, play }] of scenes.entries()) {
      playing = name
      results[index].push(await play(phone))
    }
    await phone.close()
  }
} catch (error) {
  console.error(`"${playing}" could not be measured:`, error)
  process.exitCode = 1
}
await browser.close()

console.info(`Medians of ${runs} runs: processor ${slowdown} times slower, 1.6 Mbit/s, 150 ms`)
console.table(
  Object.fromEntries(
    scenes.map(({ name, budget }, index) => [
      name,
      Object.fromEntries(columns.map((column) => [column.title, cell(column, results[index], budget)])),
    ]),
  ),
)
process.exit()
