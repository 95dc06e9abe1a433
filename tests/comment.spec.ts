/*
 * Drives the discussions of courses and classes in a browser: writing, praising, replying,
 * reporting, deleting and scoring, with answers that fail, come late or get lost. The tests mostly
 * open a discussion, write through the page's own field and then look for an article with their
 * text. Requests sent directly to the platform play another device, while hold and trouble shape
 * the answers that the page gets. Texts mostly carry the learner's name, which keeps a count of
 * one meaningful beside what others have written.
 */
import type { Browser, Locator, Page } from '@playwright/test'
import {
  android,
  compose,
  expect,
  hold,
  isTakenUp,
  putAside,
  signIn,
  signOut,
  test,
  trouble,
} from './learner'

async function openDiscussion(page: Page, course = 'fire-safety'): Promise<void> {
  await page.goto(`/#/study/course/detail/${course}`)
  await page.getByRole('tab', { name: '讨论区' }).click()
  // The count shows that the discussion has loaded. Both "共 12 条讨论" and "共 12+ 条讨论" will do.
  await expect(page.getByText(/共 \d+\+? 条讨论/)).toBeVisible()
}

/**
 * The placeholder differs between a comment and a reply, so the pattern takes both. A locator is
 * looked up anew at each use, which lets tests keep it across reloads.
 */
const fieldOf = (page: Page): Locator => page.getByPlaceholder(/说点什么|回复/)

async function say(page: Page, text: string): Promise<void> {
  await fieldOf(page).fill(text)
  await page.getByRole('button', { name: '发送' }).click()
}

/** A comment or a reply; the tests share their courses with others. */
const remark = (page: Page, text: string): Locator => page.getByRole('article').filter({ hasText: text })

/** On another phone: this one hears of it when it asks again. With the id of a comment, it's a reply. */
async function sayElsewhere(
  page: Page,
  businessId: string,
  content: string,
  commentId?: string,
): Promise<void> {
  const authorization = await page.evaluate(() => localStorage.getItem('save_cookie')!.split('=')[1]!)
  // Without a commentId the spread adds no key, and the path below gets no /reply: the same call
  // then makes a plain comment.
  const form = { businessId, content, ...(commentId && { commentId }) }
  const path = `/api/v1/system/comment${commentId ? '/reply' : ''}`
  const answer = await page.request.post(path, { headers: { authorization }, form })
  expect(answer.ok()).toBe(true)
}

/** Another person with a phone of their own. */
async function colleague(browser: Browser, account: string): Promise<Page> {
  // A new context has its own cookies and storage, so this sign-in leaves the first learner's
  // session alone.
  const page = await (await browser.newContext()).newPage()
  await signIn(page, account)
  return page
}

test('two people talk: comment, praise, reply, report', async ({ page, learner, browser }) => {
  const question = `${learner}：安全出口的灯要多久测一次？`
  const answer = `${learner}：每月一次`
  await openDiscussion(page)
  await say(page, question)
  await expect(page.getByText('发送成功')).toBeVisible()
  await expect(fieldOf(page)).toHaveValue('')

  const other = await colleague(browser, `${learner}-b`)
  await openDiscussion(other)
  await remark(other, question).getByRole('button', { name: '点赞 0' }).click()
  await expect(remark(other, question).getByRole('button', { name: '点赞 1' })).toBeVisible()
  await remark(other, question).getByRole('button', { name: '更多操作' }).click()
  await other.getByRole('button', { name: '举报' }).click()
  const report = other.getByRole('dialog').filter({ hasText: '举报说明' })
  // Nothing is chosen yet: the dialog must ask for a type and stay open, since the same one is
  // filled in next.
  await report.getByRole('button', { name: '提交' }).click()
  await expect(other.getByText('请选择举报类型')).toBeVisible()
  await report.getByRole('radio', { name: '垃圾信息' }).click()
  await report.getByRole('textbox').fill('与课程无关')
  await report.getByRole('button', { name: '提交' }).click()
  await expect(report).toBeHidden()
  const reports = await (await other.request.get('/demo-backend/reports')).json()
  // Compares only these three fields and accepts further reports in the list, so reports from
  // other tests do no harm.
  expect(reports).toContainEqual(
    expect.objectContaining({ memberId: `member-${learner}-b`, type: '3', accuseNote: '与课程无关' }),
  )
  await remark(other, question).getByText(question).click()
  await expect(other.getByRole('heading', { name: '讨论详情' })).toBeVisible()
  await say(other, answer)
  await expect(other.getByText('发送成功')).toBeVisible()
  await expect(remark(other, answer)).toContainText('回复')

  await page.goto('/#/my')
  const mentions = page.getByRole('listitem')
  // The reply came after the praise and stands first: the latest mention leads.
  await expect(mentions.first()).toContainText(`回复了您消防安全入门的讨论${answer}`)
  await expect(mentions.nth(1)).toContainText('赞了您')
  await openDiscussion(page)
  await expect(remark(page, question).getByRole('button', { name: '点赞 1' })).toBeVisible()
  await remark(page, question).getByRole('button', { name: '回复 1' }).click()
  await expect(remark(page, answer)).toBeVisible()
  // One's own comment can be deleted, and the list that waits behind knows of it.
  await page.getByRole('banner').getByRole('button', { name: '更多操作' }).click()
  // The address must end one segment behind comment/. Holding the deletion keeps the loading text
  // up long enough to be seen; a quick answer could wipe it away before the check.
  const removal = await hold(page, /system\/comment\/[\w-]+$/)
  await page.getByRole('button', { name: '删除' }).click()
  await page.getByRole('button', { name: '确认' }).click()
  await expect(page.getByText('正在加载中...')).toBeVisible()
  removal.release()
  await expect(page.getByText(/共 \d+\+? 条讨论/)).toBeVisible()
  await expect(remark(page, question)).toBeHidden()
})

test('a lost answer posts once', async ({ page, learner }) => {
  await openDiscussion(page)
  // The answer to the first post is cut, so the page cannot tell whether the comment was stored.
  // It must still report success, and after the reload exactly one copy must stand: none would
  // mean a lost text, two a blind repetition.
  await trouble(page, { method: 'POST', path: 'system/comment', cut: 'answer', times: 1 })
  await say(page, `${learner} 打卡`)
  await expect(page.getByText('发送成功')).toBeVisible()
  await page.reload()
  await openDiscussion(page)
  await expect(remark(page, `${learner} 打卡`)).toHaveCount(1)
})

test('a text stays until it is posted: refused, reloaded, and when the session lapses', async ({
  page,
  learner,
}) => {
  const field = fieldOf(page)
  const text = `${learner} 想找人代刷课程`
  await openDiscussion(page)
  await say(page, text)
  await expect(page.getByText('包含敏感词代刷')).toBeVisible()
  await expect(remark(page, text)).toBeHidden()
  await page.reload()
  await expect(field).toHaveValue(text)

  // The 401 goes to judge-str, a request that sending sets off, and only once, so that the tries
  // after signing in get through. A lapsed session must not cost the learner the text.
  await trouble(page, { path: 'judge-str', status: 401, times: 1 })
  await page.getByRole('button', { name: '发送' }).click()
  await page.getByLabel('账号').fill(learner)
  await page.getByLabel('密码').fill('learner123')
  await page.getByRole('button', { name: '登录', exact: true }).click()
  await expect(field).toHaveValue(text)

  // Unlike a lapsed session, a real sign-out ends the draft, even when the same learner signs in
  // again.
  await signOut(page)
  await signIn(page, learner)
  await page.goto('/#/study/course/detail/fire-safety')
  await expect(field).toHaveValue('')
})

test('Enter sends, but not while it confirms pinyin', async ({ page, learner }) => {
  const field = fieldOf(page)
  await openDiscussion(page, 'first-week')
  await field.focus()
  // The keyboard is up, and one sees what one answers.
  await page.setViewportSize({ width: 375, height: 440 })
  await expect(page.getByRole('article').first()).toBeInViewport()
  await field.fill(`${learner} 大家hao`)
  // The wait starts before any key is pressed, because waitForRequest sees only requests made
  // after the call. It is awaited after the real Enter; had one of the composing ones sent
  // already, the unfinished "hao" would be posted and the check for it below would fail.
  const isSent = page.waitForRequest(/judge-str/).then(() => true)
  // An Enter that belongs to an input method is marked in two ways, by isComposing or by keyCode
  // 229. The page has to respect either one alone.
  await field.dispatchEvent('keydown', { key: 'Enter', isComposing: true })
  await field.dispatchEvent('keydown', { key: 'Enter', keyCode: 229 })
  await field.fill(`${learner} 大家好`)
  await field.press('Enter')
  expect(await isSent).toBe(true)
  await expect(remark(page, `${learner} 大家好`)).toBeVisible()
  await expect(remark(page, 'hao')).toBeHidden()

  // Sent before Apple's keyboard has confirmed it.
  await say(page, `${learner} o\u2006k`)
  await expect(remark(page, `${learner} ok`)).toBeVisible()
  await expect(field).toHaveValue('')
})

test.describe('on Android', () => {
  test.use({ userAgent: android })

  test('the send key sends an English word, too', async ({ page, learner }) => {
    await openDiscussion(page, 'first-week')
    // The composed word goes in behind this space, and the posted text must hold both the name and
    // the word.
    await fieldOf(page).fill(`${learner} `)
    await compose(page, 'hello')
    await page.keyboard.press('Enter')
    await expect(remark(page, `${learner} hello`)).toBeVisible()
  })
})

test('an iPhone lays its keyboard over the page, and what is told stands in sight', async ({ page }) => {
  // Puts a plain EventTarget in place of the visual viewport before the page's own scripts run, so
  // the test can move and shrink it. It begins as the whole window, without offset or zoom.
  await page.addInitScript(() => {
    const view = Object.assign(new EventTarget(), { offsetTop: 0, height: innerHeight, scale: 1 })
    Object.defineProperty(window, 'visualViewport', { value: view })
  })
  await openDiscussion(page)
  const expectInSight = async (words: string, offsetTop: number, height = 476): Promise<void> => {
    // Object.assign returns the viewport it has changed, so the scroll event fires only when both
    // new values are in place for its listeners.
    await page.evaluate(
      (now) => Object.assign(window.visualViewport!, now).dispatchEvent(new Event('scroll')),
      { offsetTop, height },
    )
    // The lower edge of what can be seen, at most 812. Offset 336 and height 476 give 812, and the
    // notice must lie between 436 and 812. Offset 0 gives 476, so it must lie between 100 and 476.
    // Offset 336 with height 812 would give 1148 and is cut to 812, which asks for a place between
    // 100 and 812.
    const end = Math.min(offsetTop + height, 812)
    const isInSight = async (): Promise<boolean> => {
      const box = await page.getByRole('alert').filter({ hasText: words }).boundingBox()
      // Without a notice the box is null, which counts as out of sight and lets the poll go on.
      return !!box && box.y > end - height + 100 && box.y + box.height < end
    }
    await expect.poll(isInSight).toBe(true)
  }

  await fieldOf(page).fill('好👍')
  await expectInSight('暂不支持输入表情', 336)
  await fieldOf(page).fill('好')
  await fieldOf(page).press('Enter')
  await expectInSight('发送成功', 336)
  await fieldOf(page).fill('好👍')
  await expectInSight('暂不支持输入表情', 0)

  // The keyboard has gone, but some still tell where the page was.
  await fieldOf(page).fill('好')
  await fieldOf(page).fill('好👍')
  await expectInSight('暂不支持输入表情', 336, 812)
})

test('the end of a report, or of a reply, leaves the next one alone', async ({ page }) => {
  await openDiscussion(page)
  const report = page.getByRole('dialog').filter({ hasText: '举报说明' })
  // Fills a report in and stops before it is submitted, so the caller decides whether it goes out.
  // The dialog is found by its text, whichever article has opened it.
  const begin = async (at: number, reason: string): Promise<void> => {
    await page.getByRole('article').nth(at).getByRole('button', { name: '更多操作' }).click()
    await page.getByRole('button', { name: '举报' }).click()
    await report.getByRole('radio', { name: '垃圾信息' }).click()
    await report.getByRole('textbox').fill(reason)
  }
  const reported = await hold(page, /comment-accuse/)
  await begin(0, '广告')
  // The report goes out, but its answer is held while the dialog is closed and a second report
  // begun. When the first one ends, it must neither close the new dialog nor empty its text.
  await report.getByRole('button', { name: '提交' }).click()
  await report.getByRole('button', { name: '取消' }).click()
  await begin(1, '也是广告')
  await reported.arrive()
  await expect(report.getByRole('textbox')).toHaveValue('也是广告')
  await report.getByRole('button', { name: '取消' }).click()

  await page.getByText('压力表指针在黄色区域').click()
  await expect(page.getByRole('heading', { name: '讨论详情' })).toBeVisible()
  // While the first reply has no answer, the learner turns to another person. The late answer must
  // leave the field empty, but keep the new addressee and the focus.
  const posted = await hold(page, /comment\/reply/)
  await say(page, '谢谢')
  await page.getByRole('button', { name: '回复 欧阳慧敏妮' }).click()
  await posted.arrive()
  await expect(fieldOf(page)).toHaveValue('')
  await expect(page.getByPlaceholder('回复：欧阳慧敏妮')).toBeFocused()
})

test('where writing is switched off, one reads and sends nothing', async ({ page }) => {
  const ban = { open: true, modules: [1, 2], showHistory: true }
  await page.request.post('/demo-backend/rules', { data: { key: 'FORBIDDEN', value: ban } })
  await openDiscussion(page)
  await fieldOf(page).click()
  await expect(page.getByText('暂不支持发表言论')).toBeVisible()
  await page.getByText('压力表指针在黄色区域').click()
  await expect(page.getByRole('heading', { name: '讨论详情' })).toBeVisible()
  // A reload drops what the course page had in memory, so the thread has to learn of the ban by
  // itself.
  await page.reload()
  await page.getByRole('button', { name: '回复 欧阳慧敏妮' }).click()
  await expect(page.getByText('暂不支持发表言论')).toBeVisible()

  // Where nobody has said anything, nobody is invited to.
  await page.goto('/#/study/subject/detail/subject-service')
  await page.getByRole('tab', { name: '讨论区' }).click()
  await expect(page.getByText('暂无内容')).toBeVisible()
})

test('whoever has begun a course scores it once, and that counts at once', async ({ page }) => {
  await page.goto('/#/study/course/detail/customer-talk')
  await page.getByRole('tab', { name: '简介' }).click()
  // Matches a text that is nothing but a figure with one decimal, such as 4.8, within the main
  // part of the page. It is read before scoring, as the value to compare with.
  const average = page.getByRole('main').getByText(/^\d\.\d$/)
  const before = Number(await average.innerText())
  await page.getByRole('button', { name: '评分' }).click()
  await expect(page.getByText('开始学习之后才可以评分')).toBeVisible()

  await page.getByRole('tab', { name: '章节目录' }).click()
  // Opening a chapter is what begins the course; without this step the score would be refused as
  // above.
  await page.getByRole('button', { name: /^门店服务标准/ }).click()
  await expect(page).not.toHaveURL(/course\/detail/)
  await page.getByRole('button', { name: '返回' }).click()
  await page.getByRole('tab', { name: '简介' }).click()
  await page.getByRole('button', { name: '评分' }).click()
  // The second choice shows as 4.0. The check below expects the average to fall, which works only
  // if it was above 4 before.
  await page.getByRole('radio').nth(1).click()
  await expect(page.getByText('4.0')).toBeVisible()
  await page.getByRole('button', { name: '提交' }).click()
  await expect(page.getByText('评分成功')).toBeVisible()
  await expect.poll(async () => Number(await average.innerText())).toBeLessThan(before)

  await page.reload()
  await page.getByRole('tab', { name: '简介' }).click()
  await page.getByRole('button', { name: '查看评分' }).click()
  await expect(page.getByText('查看学习内容评分')).toBeVisible()
  await expect(page.getByRole('button', { name: '提交' })).toBeHidden()
})

test('a page of comments that fails is asked for again, and the others stand', async ({ page }) => {
  // Only the second page of eight fails, and only once. The eight comments of the first must stay,
  // and the next try succeeds.
  await trouble(page, { path: 'page=2&pageSize=8', status: 500, times: 1 })
  await openDiscussion(page)
  const readTo = async (end: Locator): Promise<void> => {
    await page.mouse.move(180, 600)
    // Each page that loads moves the end further down, so one turn of the wheel may not reach it.
    // The limit of 300 ms keeps a vain look short before the next turn.
    await expect(async () => {
      await page.mouse.wheel(0, 1500)
      await expect(end).toBeInViewport({ timeout: 300 })
    }).toPass()
  }
  const again = page.getByRole('button', { name: '加载失败 重新加载' })
  await readTo(again)
  await expect(page.getByRole('article')).toHaveCount(8)
  await again.click()
  await readTo(page.getByText('没有更多了'))
  // Exactly one means that the repeated request has neither left out this comment nor added it
  // twice.
  await expect(remark(page, '第一！')).toHaveCount(1)
})

test('back from a thread, a course shows what colleagues have said meanwhile, also to whoever has read far', async ({
  page,
  learner,
}) => {
  await openDiscussion(page)
  await page.getByText('没有更多了').scrollIntoViewIfNeeded()
  await remark(page, '第一！').getByText('第一！').click()
  await expect(page.getByRole('heading', { name: '讨论详情' })).toBeVisible()
  // Written while the thread covers the list. On the way back the new comment has to show, and the
  // old one, already read, must be neither lost nor doubled.
  await sayElsewhere(page, 'fire-safety', `${learner} 刚到`)
  await page.getByRole('button', { name: '返回' }).click()
  await expect(remark(page, `${learner} 刚到`)).toHaveCount(1)
  await expect(remark(page, '第一！')).toHaveCount(1)
})

test('a thread that lay open shows what was replied meanwhile, beside a reply that is under way', async ({
  page,
  learner,
}) => {
  await openDiscussion(page)
  const question = `${learner}：谁有备用钥匙？`
  await say(page, question)
  // Before, it has no thread to open.
  await expect(page.getByText('发送成功')).toBeVisible()
  await remark(page, question).getByText(question).click()
  await expect(page).toHaveURL(/reply/)
  // The colleague's reply needs the comment's id, which is the segment behind reply/ in the
  // address. The check before it waits until the address has changed.
  const [, commentId] = /reply\/([^/]+)/.exec(page.url())!
  // Nobody has read the list around it.
  await page.reload()
  const own = await hold(page, /comment\/reply/)
  await say(page, '我也想知道')
  // The own reply must have gone out and still lack its answer when the colleague's is stored. The
  // page then shows both, and the own one must stand once before its answer as well as after.
  await own.isAsked
  await sayElsewhere(page, 'fire-safety', '在前台', commentId)
  await putAside(page)
  await expect(remark(page, '在前台')).toBeVisible()
  await expect(remark(page, '我也想知道')).toHaveCount(1)
  own.release()
  await expect(page.getByText('发送成功')).toBeVisible()
  await expect(remark(page, '我也想知道')).toHaveCount(1)
})

test('back from a thread, the discussion of a class stands where it was left', async ({ page, learner }) => {
  // A class named after the learner keeps the sentences of other learners out of the list. Only a
  // first plus sign is replaced.
  const classId = learner.replace('+', '-')
  await page.goto(`/#/class/discuss/${classId}?title=新班级`)
  await expect(page.getByRole('heading', { name: '讨论区' })).toBeVisible()
  // Each post is awaited before the next, which fixes their order. Sent side by side, the fifth
  // sentence could land anywhere in the list.
  for (let at = 1; at <= 30; at += 1) await sayElsewhere(page, classId, `第 ${at} 句`)
  await page.reload()
  const far = page.getByText('第 5 句', { exact: true })
  await page.mouse.move(180, 500)
  await expect(async () => {
    await page.mouse.wheel(0, 800)
    await expect(far).toBeInViewport({ timeout: 300 })
  }).toPass()
  const place = await far.boundingBox()
  await far.click()
  await expect(page.getByRole('heading', { name: '讨论详情' })).toBeVisible()
  // Nobody waits to hear whether people may write here.
  await hold(page, /system\/forbidden/)
  // The wait begins before the tap that sets the request off, or a quick answer could be missed.
  const answer = page.waitForResponse(/comment\/front/)
  await page.getByRole('button', { name: '返回' }).click()
  await expect(page.getByRole('heading', { name: '讨论区' })).toBeVisible()
  // Unlike toHaveCount, count() does not wait: the sentence must be there as soon as the heading
  // is. Once the fresh list is taken up, it must still stand at the very same place.
  expect(await far.count()).toBe(1)
  await isTakenUp(page, answer)
  await expect.poll(() => far.boundingBox()).toEqual(place)
})

test('what somebody says shows as typed, and its links and frames get at nothing', async ({
  page,
  learner,
  baseURL,
}) => {
  // This page tells what it could get at: the query of its own address and the stored cookie. If
  // storage can be read, found grows, if only by the word "undefined"; the empty report therefore
  // needs the reading to throw.
  await page.route('**/upload/trap.html', (route) =>
    route.fulfill({
      contentType: 'text/html',
      body: `<body><script>
        let found = location.search
        try { found += localStorage.save_cookie } catch {}
        document.body.textContent = 'Found: "' + found + '"'</script>`,
    }),
  )
  const trap = `${baseURL}/upload/trap.html`
  await openDiscussion(page, 'first-week')
  await say(page, `${learner} 如果 a<b 且 y>z`)
  await expect(remark(page, `${learner} 如果 a<b 且 y>z`)).toBeVisible()
  await say(page, `<p><a href="${trap}#link-pc">${learner} 领奖</a><iframe src="${trap}"></iframe></p>`)
  await page.getByText(`${learner} 领奖`).click()
  await expect(page.frameLocator('iframe').getByText('Found: ""')).toBeVisible()
  await page.getByRole('button', { name: '关闭' }).click()
  // Closing what the link has opened leaves no frame at all, so the iframe written into the
  // comment must not have become one either.
  await expect(page.locator('iframe')).toHaveCount(0)
})

test('whoever leaves while a comment is sent finds an empty field, and the comment once', async ({
  page,
  learner,
}) => {
  await openDiscussion(page, 'first-week')
  // The address must end in comment, which leaves out replies and lists.
  const sending = await hold(page, /system\/comment$/)
  await say(page, `${learner} 慢慢来`)
  await sending.isAsked
  await page.getByRole('button', { name: '返回' }).click()
  await openDiscussion(page, 'first-week')
  // The answer is let go only when the discussion is open a second time, so the success of the
  // first visit has to reach the second: it empties the field and must not add another copy.
  sending.release()
  await expect(page.getByText('发送成功')).toBeVisible()
  await expect(fieldOf(page)).toHaveValue('')
  await expect(remark(page, `${learner} 慢慢来`)).toHaveCount(1)
})
