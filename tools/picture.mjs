// Makes the picture at the top of the README: screens of the demo company side by side, as a phone shows them.
import { chromium } from '@playwright/test'
import { build, preview } from 'vite'
import { findBrowser } from './findBrowser.mjs'

/**
 * From left to right. Each is taken once `words` stand on it, and `play` has done what makes it worth a look.
 * @type {{ account: string, path: string, words: string, play?: (page: import('@playwright/test').Page) => Promise<void> }[]}
 */
const screens = [
  { account: 'learner', path: '#/home', words: '消防安全入门' },
  { account: 'learner', path: '#/study/course/detail/fire-safety', words: '灭火器的使用' },
  {
    account: 'learner',
    path: '#/activity/basic/exam/exam-safety',
    words: '安全知识考试',
    play: async (page) => {
      await page.getByRole('button', { name: '开始考试' }).click()
      await page.getByText('关火并盖上锅盖').click()
    },
  },
  { account: 'learner', path: '#/classdetails/class-lead', words: '今日活动' },
  { account: 'teacher', path: '#/dashIndex/board-all', words: '热门话题' },
]
const size = { width: 375, height: 812 }
const gap = 24

const where = { mode: 'demo', logLevel: 'warn', build: { outDir: 'node_modules/.picture-build' } }
await build(where)
const server = await preview({ ...where, preview: { port: 5195, strictPort: false } })
const browser = await chromium.launch({ executablePath: findBrowser('chromium-headless-shell') })
const pictures = []
for (const screen of screens) pictures.push(await take(screen))
await join(pictures)
await browser.close()
process.exit()

async function take({ account, path, words, play }) {
  const phone = await browser.newContext({
    baseURL: server.resolvedUrls.local[0],
    viewport: size,
    hasTouch: true,
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
    reducedMotion: 'reduce',
  })
  const answer = await phone.request.post('demo-backend/open-session', { data: { account } })
  const { token } = await answer.json()
  await phone.addInitScript((token) => {
    sessionStorage.setItem('prestart', 'true')
    localStorage.setItem('guided', '1')
    localStorage.setItem('save_cookie', `authorization=${token}`)
  }, token)
  const page = await phone.newPage()
  await page.goto(path)
  await page.getByText(words).first().waitFor()
  await play?.(page)
  await page.waitForLoadState('networkidle')
  const picture = await page.screenshot()
  await phone.close()
  return picture.toString('base64')
}

/** Nothing lies behind the screens, and a thin line around them: the page that shows them may be light or dark. */
async function join(pictures) {
  const width = pictures.length * (size.width + gap) - gap + 2
  const page = await browser.newPage({ viewport: { width, height: size.height + 2 } })
  await page.setContent(`
    <style>
      body { display: flex; gap: ${gap}px; margin: 1px }
      img { border-radius: 24px; box-shadow: 0 0 0 1px #8886 }
    </style>
    ${pictures.map((picture) => `<img src="data:image/png;base64,${picture}">`).join('')}`)
  await page.screenshot({ path: 'docs/screens.webp', type: 'webp', quality: 90, omitBackground: true })
}
