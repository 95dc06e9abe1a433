import { expect as expectSoon, visitorTest as test } from './learner'
import { hasWebKit, openWebKit, type WebKitPage } from './webkit'

test.skip(!hasWebKit(), 'WebKit is not installed: see tools/setup.mjs')
test.slow()

/** It draws without the help of a graphics card. */
const expect = expectSoon.configure({ timeout: 30_000 })

let page: WebKitPage

test.beforeEach(async () => void (page = await openWebKit()))
test.afterEach(() => page?.close())

const text = (): Promise<string> => page.run('return document.body.innerText')

function post(control: 'rules' | 'troubles', body: object): Promise<unknown> {
  return page.run(`
    const headers = { 'content-type': 'application/json' }
    const body = '${JSON.stringify(body)}'
    return fetch('/demo-backend/${control}', { method: 'POST', headers, body }).then(() => true)
  `)
}

async function signIn(baseURL: string, learner: string): Promise<void> {
  await page.go(`${baseURL}/custom/config.json`)
  await page.run(`localStorage.setItem('guided', '1'); sessionStorage.setItem('prestart', 'true')`)
  await page.go(`${baseURL}/#/login`)
  await page.type('账号', learner)
  await page.type('密码', 'learner123')
  await page.tap('登录')
  await expect.poll(() => page.run('return location.hash')).toBe('#/home')
}

test('an iPhone signs in, watches a video and a broadcast, and reads a document', async ({
  baseURL,
  learner,
}) => {
  await signIn(baseURL!, learner)
  await expect.poll(text).toContain('本月必修')

  await page.go(`${baseURL}/#/study/course/detail/fire-safety`)
  await page.tap('播放')
  const second = 'return document.querySelector("video")?.currentTime'
  await expect.poll(() => page.run(second)).toBeGreaterThan(1)

  await page.go(`${baseURL}/#/activity/genseeQN/live-windows`)
  const isOn = 'const film = document.querySelector("video"); return !!film?.currentTime && !film.paused'
  await expect.poll(() => page.run(isOn)).toBe(true)

  await page.go(`${baseURL}/#/study/course/detail/check-handbook`)
  await page.tap('检查手册（300 页）')
  await expect.poll(() => page.run('return location.hash')).toContain('/study/CoursePDF/')
  const isDrawn = 'return !!document.querySelector("[role=img] canvas")?.width'
  await expect.poll(() => page.run(isDrawn)).toBe(true)
})

test('on a slow network, the next film of a course begins by itself on an iPhone, too', async ({
  baseURL,
  learner,
}) => {
  await signIn(baseURL!, learner)
  await post('rules', { key: 'COURSE_COMPLETE_RULE', value: { VIDEO_PALY_THRESHOLD: '0' } })
  await post('troubles', { path: 'video-progress', delay: 2000 })
  await page.go(`${baseURL}/#/study/course/detail/daily-lessons`)
  await page.tap('播放')
  const isNextPlaying = `
    const film = document.querySelector('video')
    return !!film?.currentSrc.includes('daily-lessons-1-2') && !film.paused && film.currentTime > 1
  `
  // The film lasts 20 s. A jump to its end would stall this engine now and then.
  await expect.poll(() => page.run(isNextPlaying), { timeout: 120_000 }).toBe(true)
})

test('an iPhone that loads the page anew while a paper is handed in still knows of it', async ({
  baseURL,
  learner,
}) => {
  await signIn(baseURL!, learner)
  await page.go(`${baseURL}/#/activity/basic/exam/exam-safety`)
  await page.tap('开始考试')
  await expect.poll(text).toContain('油锅起火')
  await post('troubles', { path: 'submitPaper', holds: true })
  await page.tap('交卷')
  await page.tap('确认')
  const requests = `return fetch('/demo-backend/requests').then((answer) => answer.text())`
  await expect.poll(() => page.run(requests)).toContain('"submitType":"Hand"')
  await page.run('location.reload()')
  await expect.poll(text).toContain('正在确认刚才的交卷')
  await page.run(`return fetch('/demo-backend/troubles', { method: 'DELETE' }).then(() => true)`)
  await expect.poll(text).toContain('交卷成功')
})

test('whatever was read inside a web page, an iPhone leaves it with one tap on the arrow', async ({
  baseURL,
  learner,
}) => {
  await signIn(baseURL!, learner)
  await page.go(`${baseURL}/#/study/course/detail/customer-talk`)
  await page.tap('门店服务标准')
  const isRead =
    'return !!document.querySelector("iframe") && !document.querySelector(".web-content [role=status]")'
  await expect.poll(() => page.run(isRead)).toBe(true)
  // Another address in the frame writes an entry in the history, as a link there does.
  for (const turn of ['frame.src += "?"', 'frame.src += "?"', 'history.back()']) {
    await page.run(`
      const frame = document.querySelector('iframe')
      return new Promise((done) => {
        frame.addEventListener('load', () => done(true), { once: true })
        ${turn}
      })
    `)
  }
  await page.tap('返回')
  await expect.poll(() => page.run('return location.hash')).toBe('#/study/course/detail/customer-talk')
})
