/*
 * Plays through the path screens in a browser: the level map, the page of pictures, the album and
 * the viewers for files. Most progress is not earned by studying: `finish` reports items to the
 * demo backend, and each test then opens the map or goes back to it before it looks at levels and
 * counts. Levels that lead to a website or a broadcast get no such report, as opening them is
 * enough. Where loading has to fail or hang, the trouble is set before the page asks for the file
 * and ended before the good result is expected.
 */
import type { Page } from '@playwright/test'
import { expect, flickerNetwork, received, test, trouble } from './learner'

async function finish(page: Page, account: string, ...items: string[]): Promise<void> {
  for (const item of items)
    await page.request.post('/demo-backend/commands/finishPathItem', { data: { account, item } })
}

test('a path in the style of a game opens level by level, up to the flag', async ({ page, learner }) => {
  await page.goto('/#/study/subject/game/subject-manager')
  // The accessible name goes on with title and state, as in "01 第一次带团队 当前关卡", so the pattern is
  // tied to the start; digits within a title must not match. The locator searches anew at each use
  // and so still serves after the map has been left and reopened.
  const level = (number: string) => page.getByRole('button', { name: new RegExp(`^${number}`) })
  const footer = page.getByRole('contentinfo')
  await expect(footer).toHaveText(/已闯关数 0\s*总关数 9/)
  await expect(level('01')).toHaveAccessibleName('01 第一次带团队 当前关卡')
  await expect(level('02')).toBeDisabled()

  // Waiting starts before the click, since a request sent earlier than the wait would be missed.
  // The popup of level 06 is awaited in the same way.
  const registration = page.waitForRequest(/subject-register/)
  await level('01').click()
  await registration
  await expect(page).toHaveURL(/course\/detail\/short-17/)
  // The third is done, but not yet reached.
  await finish(page, learner, 'subject-manager-1-1', 'subject-manager-1-4')
  // Levels pass strictly in order: 1-1 moves the mark to 02, while 03 stays locked although its
  // item 1-4 is finished.
  await page.getByRole('button', { name: '返回' }).click()
  await expect(level('01')).toContainText('已通过')
  await expect(level('02')).toContainText('当前关卡')
  await expect(level('03')).toContainText('未解锁')

  // 1-2 closes the gap before the third level, which was finished earlier. With 2-1 and 2-2,
  // levels 01 to 05 are then passed and 06 can be clicked.
  await finish(page, learner, 'subject-manager-1-2', 'subject-manager-2-1', 'subject-manager-2-2')
  await level('02').click()
  await expect(page).toHaveURL(/course\/detail\/short-18/)
  await page.getByRole('button', { name: '返回' }).click()
  const website = page.waitForEvent('popup')
  await level('06').click()
  await expect(await website).toHaveURL(/service-standard/)
  // Five items were reported; the sixth is level 06 itself, passed by opening its website.
  await expect(footer).toContainText('已闯关数 6')

  await level('07').click()
  await expect(page).toHaveURL(/course\/detail\/short-13/)
  // The last three make 6 + 3 = 9, the total in the footer, so the next return to the map brings
  // the greeting.
  await finish(page, learner, 'subject-manager-3-1', 'subject-manager-3-2', 'subject-manager-3-3')
  await page.getByRole('button', { name: '返回' }).click()
  await expect(page.getByText('恭喜通关')).toBeVisible()
  await page.getByRole('button', { name: '太棒了' }).click()
  await level('09').click()
  await expect(page).toHaveURL(/task-plan/)
  await page.goBack()
  // The count is awaited first because `toBeHidden` also holds on a map not yet drawn. Only then
  // does it prove that the greeting, once closed, does not come back.
  await expect(footer).toContainText('已闯关数 9')
  await expect(page.getByText('恭喜通关')).toBeHidden()
})

test('whoever passes the last level with a broadcast is greeted, too', async ({ page, learner }) => {
  // Number 4 is left out, so one level in the middle of the map is the last to be passed. The
  // greeting has to depend on the whole count, not on the position of the level.
  const others = [1, 2, 3, 5, 6, 7, 8].map((number) => `subject-open-week-1-${number}`)
  await finish(page, learner, ...others)
  await page.goto('/#/study/subject/game/subject-open-week')
  await page.getByRole('button', { name: /^04/ }).click()
  await expect(page).toHaveURL(/activity\/gensee/)
  await page.goBack()
  await expect(page.getByText('恭喜通关')).toBeVisible()
})

test('elective items wait beside the way, for whoever has come to their chapter', async ({
  page,
  learner,
}) => {
  await page.goto('/#/study/subject/game/subject-manager')
  const electives = page.getByRole('button', { name: '选修' })
  await expect(electives.nth(1)).toBeDisabled()
  await electives.first().click()
  await page.getByRole('button', { name: '高效会议八条' }).click()
  await expect(page).toHaveURL(/course\/detail\/short-16/)
  await finish(page, learner, 'subject-manager-1-3')
  await page.getByRole('button', { name: '返回' }).click()
  await expect(page.getByRole('button', { name: /高效会议八条.*已完成/ })).toBeVisible()
  await page.getByRole('button', { name: '好的，我知道啦' }).click()
  // Electives count for nothing on the way: 1-3 is finished, yet the footer stays at 0. That is
  // also why the first test reaches 9 of 9 without ever reporting 1-3.
  await expect(page.getByRole('contentinfo')).toContainText('已闯关数 0')
})

test('a link to another map shows that path', async ({ page }) => {
  await page.goto('/#/study/subject/game/subject-manager')
  await page.getByRole('button', { name: /^01/ }).click()
  await expect(page).toHaveURL(/course\/detail/)
  // Only the part after # changes, so the browser keeps the document and the app itself must
  // exchange the maps. Data left over from the first path would show a total of 9 instead of 3.
  await page.goto('/#/study/subject/game/subject-short-1')
  await expect(page.getByRole('contentinfo')).toContainText('总关数 3')
  await expect(page.getByRole('button', { name: /^01/ })).toContainText('心肺复苏操作要点')
})

test('a page of pictures leads to paths of the app, and to those on other sites, which go with their screen', async ({
  page,
}) => {
  await page.goto('/#/subject/static-link/subject-safety-page')
  await page.getByRole('button', { name: '新员工三十天' }).click()
  await expect(page).toHaveURL(/subject\/detail\/subject-newcomer/)
  await page.goBack()
  await page.getByRole('button', { name: '合作院校：零售管理' }).click()
  const website = page.getByRole('dialog', { name: '外部专题' }).locator('iframe')
  await expect(website).toHaveAttribute('src', /retail-college/)

  // The route changes from within while the dialog is still open; nobody closes it. The new
  // heading shows that the next screen is there, and by then the frame must be gone with the old
  // one.
  await page.evaluate(() => (location.hash = '/study/subject/detail/subject-service'))
  await expect(page.getByRole('heading', { name: '好服务的一百个细节' })).toBeVisible()
  await expect(website).toHaveCount(0)
})

test('the album shows the photos of the path from which it was opened', async ({ page }) => {
  await page.goto('/#/study/subject/detail/subject-newcomer')
  await page.getByRole('tab', { name: '简介' }).click()
  // Must be set before the album opens, or the photo could already be loaded when the 503 takes
  // effect.
  await trouble(page, { path: 'banners/contest', status: 503 })
  await page.getByRole('button', { name: '更多照片' }).click()
  await expect(page.getByRole('heading', { name: '专题相册' })).toBeVisible()
  await page.getByRole('button', { name: '橱窗大赛' }).click()
  // The viewer starts at the photo that was tapped, the fourth of six, and keeps its place even
  // though that picture fails.
  await expect(page.getByText('4/6')).toBeVisible()
  await expect(page.getByText('加载失败')).toBeVisible()
  await page.request.delete('/demo-backend/troubles')
  // Nothing is clicked from here on: the failed photo has to load by itself once the network has
  // gone and come back.
  await flickerNetwork(page)
  await expect(page.getByRole('img', { name: '橱窗大赛' })).toBeVisible()
  await page.keyboard.press('Escape')

  await page.goto('/#/study/subject/detail/subject-service')
  await expect(page.getByRole('heading', { name: '好服务的一百个细节' })).toBeVisible()
  // The address of the album names no path, so it depends on the one opened last. This one has no
  // photos; the six of the newcomers' path must not linger.
  await page.goto('/#/study/subject/album')
  await expect(page.getByText('暂无内容')).toBeVisible()
})

test('files open in the viewer of their kind', async ({ page }) => {
  const file = (id: string, type: string) => `/#/study/subject/download/${id}/${type}/${type}`
  // The guide opens with its five pages although the address gives its type as "unknown".
  await page.goto(file('file-guide', 'unknown'))
  await expect(page.getByText('1 / 5')).toBeVisible()
  await trouble(page, { path: 'files/file-map', holds: true, times: 1 })
  await page.goto(file('file-map', '2'))
  const picture = page.getByRole('button', { name: '查看大图' })
  // The held request has to reach the backend before the network flickers; otherwise the flicker
  // could be over before the picture is asked for. As `times` is 1, a second request is answered.
  await expect.poll(() => received(page, 'files/file-map')).toHaveLength(1)
  await flickerNetwork(page)
  // An `img` element exists even while its file is missing, but its natural width stays 0 until
  // the picture has loaded.
  await expect(picture.locator('img')).not.toHaveJSProperty('naturalWidth', 0)
  await picture.click()
  await expect(page.getByRole('dialog')).toBeVisible()
  await page.goto(file('file-sound-only', '5'))
  await expect(page.locator('audio')).toHaveAttribute('src', /file-sound-only/)
  await page.goto(file('file-low-definition', '6'))
  await expect(page.locator('video')).toBeVisible()
  await page.goto(file('scorm', '4'))
  await expect(page.getByText('文档类型不支持')).toBeVisible()
})

test('an e-book among the files of a path asks before it is fetched', async ({ page }) => {
  await page.goto('/?phone=android#/study/subject/detail/subject-newcomer')
  const book = page.getByRole('button', { name: '沟通的艺术（电子书）' })
  await book.click()
  const question = page.getByRole('dialog').filter({ hasText: '电子书打开即自动下载' })
  await question.getByRole('button', { name: '取消' }).click()
  // The log is read once, right after the refusal, and must hold no download. The second click
  // then shows that a refusal is not remembered: the question comes again.
  expect(await page.evaluate(() => window.demoPhone!.calls.map(({ name }) => name))).not.toContain(
    'fileTransfer.download',
  )
  await book.click()
  await question.getByRole('button', { name: '确认' }).click()
  await expect(page.getByTitle('Book')).toBeVisible()
})
