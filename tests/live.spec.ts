/*
 * Plays through broadcasts as viewer, lecturer or invited visitor, and checks picture, chat,
 * breaks, endings and entry. With ?phone= in the address, the same rooms run against a demo phone
 * with a player of its own. What lecturers and administrators do is posted to the demo backend and
 * has to reach the open page from there. Tests that send such commands use a broadcast id of their
 * own, so that those running side by side don't disturb each other. Many tests depend on order:
 * clocks, routes, held answers and waits are set up before the step that they are to catch, and a
 * late answer is let through only after the room has moved on.
 */
import { randomUUID } from 'node:crypto'
import type { APIRequestContext, Locator, Page, Route } from '@playwright/test'
import type { Sdk } from '../src/pages/live/rtc/rongyu'
import {
  alter,
  expect,
  hold,
  isTakenUp,
  openHome,
  putAside,
  received,
  signInPhone,
  skipStartPages,
  tapUntil,
  test,
  trouble,
  visitorTest,
} from './learner'

/** A broadcast that nobody else watches, like the one of that name. */
const ownBroadcast = (like: string): string => `${like}+${randomUUID().slice(0, 8)}`
/**
 * The id contains a plus sign, which some decoders read as a space, so it is encoded:
 * live-windows+1a2b3c4d becomes live-windows%2B1a2b3c4d.
 */
const roomOf = (id: string): string => `/#/activity/genseeQN/${encodeURIComponent(id)}`

/** What lecturers and administrators do. */
function command(request: APIRequestContext, name: string, data: Record<string, string>): Promise<unknown> {
  // Such a request doesn't pass through the page, so neither the page's routes nor its offline
  // state stop it. A broadcast can thus change while the learner is cut off.
  return request.post(`/demo-backend/commands/${name}`, { data })
}

/**
 * Judges by the film's time and not by what the player says of itself: from 3.2 seconds it must
 * get past 3.7 within 20 seconds. As it compares with the moment of the call, it can be used again
 * after a break. The evaluation waits until there is a video.
 */
async function expectToPlay(page: Page): Promise<void> {
  const second = (): Promise<number> =>
    page.locator('video').evaluate((video: HTMLVideoElement) => video.currentTime)
  const before = await second()
  await expect.poll(second, { timeout: 20_000 }).toBeGreaterThan(before + 0.5)
}

/** Browsers connect to no such port. */
const refuseWebSockets = (page: Page): Promise<unknown> =>
  page.addInitScript(() => {
    // The class is built on the original before it takes its place, so super() doesn't lead back
    // to itself. It ignores the address it is given. As an init script it runs before the page's
    // own scripts, so it has to be added before the room is opened.
    window.WebSocket = class extends WebSocket {
      constructor() {
        super('ws://localhost:1')
      }
    }
  })

/** As where requests reach the platform through a versioned path. */
async function comeThroughProxy(page: Page): Promise<void> {
  await page.addInitScript(() => {
    // The empty setter swallows what the page itself assigns, so the value stays true. Without a
    // setter, such an assignment would throw in strict mode.
    Object.defineProperty(window, '_isOpenProxy', { get: () => true, set: () => undefined })
  })
  // Takes the versioned part off again: /v1021/x reaches the backend as /x.
  await page.route('**/v1021/**', (route) =>
    route.continue({ url: route.request().url().replace('/v1021', '') }),
  )
}

/**
 * Found by its placeholder, which changes while the learner is muted. During that time this
 * matches nothing, and tests look for 禁言中 instead.
 */
const field = (page: Page): Locator => page.getByPlaceholder('留下你精彩的评论吧')

async function openChat(page: Page): Promise<void> {
  await page.getByRole('tab', { name: '聊天' }).click()
  await expect(field(page)).toBeVisible()
}

test('from the home page into a broadcast, and what is said there reaches somebody else', async ({
  page,
  browser,
  learner,
}) => {
  await openHome(page)
  await page.getByRole('navigation', { name: '主导航' }).getByText('直播').click()
  await page.getByRole('listitem').filter({ hasText: '新春橱窗陈列' }).getByRole('button').click()
  await expectToPlay(page)
  await openChat(page)

  // A context of its own has its own cookies and storage, so a second learner can be signed in
  // beside the first.
  const phone = await browser.newContext()
  await signInPhone(phone, `${learner}-friend`)
  const friend = await phone.newPage()
  await friend.goto(roomOf('live-windows'))
  await openChat(friend)

  // This room is shared with other tests, so the words are made unique; otherwise a message from
  // elsewhere could satisfy the check.
  const words = `灯光从哪边打？${randomUUID()}`
  await field(page).fill(words)
  await page.keyboard.press('Enter')
  await expect(friend.getByText(words)).toBeVisible()
  // The sender could see a message twice, once as written and once as delivered. It has to stand
  // there once.
  await expect(page.getByText(words)).toHaveCount(1)
  await phone.close()
})

test('above an iPhone’s keyboard, a broadcast keeps its picture and the field in which one writes', async ({
  page,
}) => {
  await page.addInitScript(() => {
    // The test opens no real keyboard, so the visible area is replaced by an object whose height
    // can be set. It takes the true innerHeight first; the getter below then reads from it, and
    // both shrink together.
    const view = Object.assign(new EventTarget(), { height: innerHeight, scale: 1 })
    Object.defineProperty(window, 'visualViewport', { value: view })
    // Some iPhones take the keyboard off the window, too, and lay it over the page all the same.
    Object.defineProperty(window, 'innerHeight', { get: () => view.height })
  })
  await page.goto(roomOf('live-windows'))
  await openChat(page)
  await field(page).click()
  await page.evaluate(() => {
    // Object.assign returns the viewport itself, so the new height is in place before the resize
    // event goes out.
    Object.assign(window.visualViewport!, { height: 476 }).dispatchEvent(new Event('resize'))
  })
  // The field has to begin above the keyboard's edge at 476 pixels, and the next check wants the
  // whole picture in view: neither may push the other away.
  await expect.poll(async () => (await field(page).boundingBox())!.y).toBeLessThan(476)
  await expect(page.locator('video')).toBeInViewport({ ratio: 1 })
})

test('nobody speaks as the lecturer, or as the room itself', async ({ page, browser, learner }) => {
  const id = ownBroadcast('live-windows')
  await page.goto(roomOf(id))
  await openChat(page)

  const phone = await browser.newContext()
  await signInPhone(phone, `${learner}-friend`)
  const friend = await phone.newPage()
  // The id of the chat room stands in this answer, so the wait has to begin before the page is
  // opened.
  const joined = friend.waitForResponse(/join-live/)
  await friend.goto(roomOf(id))
  const { chatroomId } = await (await joined).json()
  await openChat(friend)
  // What the messaging service lets every viewer do.
  await friend.evaluate((room) => {
    const { RongIMClient, ConversationType } = (window as unknown as { RongIMLib: Sdk }).RongIMLib
    const answer = { onSuccess: () => undefined, onError: () => undefined }
    // These messages go to the messaging service directly, past the app's own field. The sender
    // writes the name into each, and the text is that of a notice to mute everybody.
    for (const name of ['沈佳怡', '王小明', '']) {
      const message = new RongIMClient.RegisterMessage.PersonMessage!({ name, contentText: '全员禁言' })
      RongIMClient.getInstance().sendMessage(ConversationType.CHATROOM, room, message, answer)
    }
  }, chatroomId)

  const log = page.getByRole('log')
  // A list of patterns checks number and order too: three ordinary rows, the one without a name
  // shown as 匿名, and none taken for a notice of the room.
  await expect(log.getByRole('listitem')).toHaveText([/^沈佳怡/, /^王小明/, /^匿名/])
  const looks = (name: string) => log.getByText(name).evaluate((shown) => getComputedStyle(shown).color)
  // Equal colours show that a name alone doesn't give a message the lecturer's look.
  expect(await looks('沈佳怡')).toBe(await looks('王小明'))
  await phone.close()
})

test('a broadcast that ends while the learner is offline has ended when they return', async ({
  page,
  context,
}) => {
  const id = ownBroadcast('live-windows')
  await page.goto(roomOf(id))
  await expectToPlay(page)
  await openChat(page)
  await field(page).fill('还没写完')

  await context.setOffline(true)
  // Sent without a network, the message must fail visibly, and its text must be back in the field.
  await page.keyboard.press('Enter')
  await expect(page.getByText('内容发布失败，请稍后再试')).toBeVisible()
  await expect(field(page)).toHaveValue('还没写完')
  await command(page.request, 'liveStatus', { id, status: '5' })
  await context.setOffline(false)
  // The page heard nothing of the ending, so it has to find out after the network is back; hence
  // the longer wait.
  await expect(page.getByText('直播已结束')).toBeVisible({ timeout: 30_000 })
  await expect(page).toHaveURL(/genseeQN/)
})

test('what is said while the line is lost stands in the chat once the line is back', async ({ page }) => {
  const id = ownBroadcast('live-windows')
  // Does nothing until the page has opened its line, and then belongs to the latest one. So it may
  // be called only once the chat is connected, which the first message shows.
  let lose = async (): Promise<void> => undefined
  await page.routeWebSocket(/vendors\/talk/, (line) => {
    const service = line.connectToServer()
    // Both ends are closed: the service can deliver nothing more, and the page notices that its
    // line has gone.
    lose = async () => {
      await service.close()
      await line.close({ code: 3001 })
    }
  })
  const say = (text: string): Promise<unknown> => command(page.request, 'liveSay', { id, text })
  await page.goto(roomOf(id))
  await openChat(page)
  await say('先看灯光')
  await field(page).fill('好的')
  await page.keyboard.press('Enter')
  await expect(page.getByText('先看灯光')).toBeVisible()

  await lose()
  // Said while the page has no line, so it has to be caught up with after the new connection.
  await say('再看颜色')
  await expect(page.getByText('再看颜色')).toBeVisible()
  await say('最后看价格牌')
  // The whole list is compared, in order. What was caught up with may neither appear twice nor
  // slip behind what was said later.
  await expect(page.getByRole('log').locator('p')).toHaveText([
    '先看灯光',
    '好的',
    '再看颜色',
    '最后看价格牌',
  ])
})

test('whoever looks at something else meanwhile, or loads the page anew, finds what was said', async ({
  page,
}) => {
  await openHome(page)
  // Changing the address within the page keeps it loaded and adds a step to the history, which
  // goBack and goForward need.
  await page.evaluate((address) => (location.hash = address), '/activity/gensee/live-questions')
  const chat = page.getByRole('tab', { name: '聊天' })
  await chat.click()
  await page.getByPlaceholder('请输入内容').fill('灯光从哪边打？')
  await page.keyboard.press('Enter')
  // The reply repeats the words after 收到：, so it shows that they went to the service and back.
  await expect(page.getByText('收到：灯光从哪边打？')).toBeVisible()
  await page.goBack()
  await expect(page.getByRole('navigation', { name: '主导航' })).toBeVisible()
  await page.goForward()
  await chat.click()
  await expect(page.getByText('收到：灯光从哪边打？')).toBeVisible()

  const id = ownBroadcast('live-windows')
  await page.goto(roomOf(id))
  await openChat(page)
  await command(page.request, 'liveSay', { id, text: '先看灯光' })
  await expect(page.getByText('先看灯光')).toBeVisible()
  // Now nothing is left in the page's memory: the message has to come from the service again.
  await page.reload()
  await openChat(page)
  await expect(page.getByText('先看灯光')).toBeVisible()
})

test('a broadcast that was withdrawn says so, also to whoever reads its whiteboard alone', async ({
  page,
}) => {
  const id = ownBroadcast('live-windows')
  await page.goto(roomOf(id))
  await page.getByRole('tab', { name: '文件' }).click()
  // Reading the whiteboard alone hides the picture, so a notice drawn just on the picture would be
  // missed here.
  await page.getByRole('button', { name: '全屏', exact: true }).click()
  await expect(page.locator('video')).toBeHidden()
  await command(page.request, 'liveStatus', { id, status: '2' })
  await expect(page.getByText('已撤销')).toBeVisible()
  // The video must be gone from the page altogether; hidden, it could still play its sound.
  await expect(page.locator('video')).toHaveCount(0)
})

test('nobody waits longer than ten seconds for what they have said, and then it stays unsaid', async ({
  page,
}) => {
  // Installed before the page is opened, so that its timers are the ones that runFor moves on.
  await page.clock.install()
  await page.goto('/#/activity/gensee/live-questions')
  await page.getByRole('tab', { name: '聊天' }).click()
  const field = page.getByPlaceholder('请输入内容')
  // Spaces alone count as nothing written.
  await field.fill('  ')
  await page.keyboard.press('Enter')
  await expect(page.getByText('请输入聊天的内容')).toBeVisible()

  const words = await hold(page, /judge-str/)
  await field.fill('灯光从哪边打？')
  await page.keyboard.press('Enter')
  // The request must be on its way before the clock jumps, so that the ten seconds cover the
  // waiting for its answer.
  await words.isAsked
  await page.clock.runFor(10_000)
  await expect(page.getByText('内容发布失败，请稍后再试')).toBeVisible()
  const answered = page.waitForResponse(/judge-str/)
  // The answer is let through after the room has given up. It may neither put the words into the
  // chat nor empty the field into which they were returned.
  words.release()
  await answered
  await page.clock.runFor(1000)
  await expect(field).toHaveValue('灯光从哪边打？')
  const said = page.getByRole('log')
  await expect(said.getByText('灯光从哪边打？')).toHaveCount(0)

  // The answers are slow, and the learner has more to say, before Apple's keyboard has confirmed it.
  const answers = await hold(page, /judge-str/)
  // Sends the text that was given back, without typing it again.
  await page.keyboard.press('Enter')
  await answers.isAsked
  // Between the syllables stands U+2006, a narrow space. The chat has to show zuobian in one
  // piece.
  await field.fill('zuo\u2006bian？')
  await page.getByRole('button', { name: '发送' }).click()
  // The field is empty for new words though neither answer has come yet.
  await expect(field).toHaveValue('')
  answers.release()
  // The s flag lets the pattern run over line breaks. The order of writing must hold although both
  // answers are freed together.
  await expect(said).toContainText(/灯光从哪边打？.*zuobian？/s)
  await expect(said.getByText('zuobian？')).toHaveCount(1)
})

test('the back key closes what a room says, and an address leads to the same room each time', async ({
  page,
}) => {
  const id = ownBroadcast('live-leaders')
  await openHome(page)
  // The second visit shows that what the first has left behind doesn't lead anywhere else.
  for (const _visit of ['first', 'second']) {
    // A link may name the other kind of room.
    await page.goto(roomOf(id))
    // The address was built for genseeQN, and the room has to change it to the one that fits the
    // broadcast.
    await expect(page).toHaveURL(/activity\/gensee\/live-leaders/)
    await expect(page.getByText('倒计时')).toBeVisible()
  }
  // Just the answer to the booking is lost. The learner must still hear of success and not of a
  // failure.
  await trouble(page, { path: 'gensee-student/sub?', cut: 'answer', times: 1 })
  await page.getByRole('button', { name: '预约' }).click()
  await expect(page.getByRole('dialog')).toContainText('恭喜您已预约成功')
  await page.goBack()
  await expect(page.getByRole('dialog')).toBeHidden()
  // The back key has closed the dialog and not left the room: its button is still there.
  await expect(page.getByRole('button', { name: '取消预约' })).toBeVisible()

  // Whoever taps before the room knows that they have booked it already doesn't book it again, nor cancel it.
  const state = await hold(page, /sub-status/)
  const sent: string[] = []
  page.on('request', (request) => void (request.method() === 'POST' && sent.push(request.url())))
  await page.reload()
  await state.isAsked
  await page.getByRole('button', { name: '预约' }).click()
  state.release()
  await expect(page.getByRole('button', { name: '取消预约' })).toBeVisible()
  // Picks the calls for booking and cancelling out of the POST requests. An address without a
  // match gives an empty list, which flatMap drops.
  const asked = (): string[] =>
    sent.flatMap((url) => /gensee-student\/(sub|cancelSub)\b/.exec(url)?.[1] ?? [])
  expect(asked()).toEqual([])

  // The answer has come between the two halves of a double tap.
  await page.getByRole('button', { name: '取消预约' }).evaluate((button: HTMLElement) => {
    // The observer fires as soon as the label has turned back to 预约, and clicks in that very
    // moment. It disconnects first, so that later changes don't click again.
    const secondHalf = new MutationObserver(() => {
      if (button.textContent!.trim() !== '预约') return
      secondHalf.disconnect()
      button.click()
    })
    secondHalf.observe(button, { subtree: true, childList: true, characterData: true })
    button.click()
  })
  await expect(page.getByText('取消预约成功')).toBeVisible()
  await expect(page.getByRole('button', { name: '预约', exact: true })).toBeVisible()
  // One cancellation and no new booking: the second half of the tap has to be ignored.
  expect(asked()).toEqual(['cancelSub'])
})

test('a request that gets lost on the way in is made again', async ({ page }) => {
  let left = 2
  // The first two matching requests are aborted, whichever they are: left is 2, then 1, and from 0
  // on requests pass.
  await page.route(/join-live|vendors\/messaging/, (route) => (left-- > 0 ? route.abort() : route.continue()))
  await page.goto(roomOf(ownBroadcast('live-windows')))
  await expectToPlay(page)
  await openChat(page)
})

test('the exam of a broadcast can be taken though nobody knows its best result', async ({ page }) => {
  // Without times, the failure lasts for the whole test. The exam's button must not depend on this
  // answer.
  await trouble(page, { path: 'exam/exam/front/find-by-ids', status: 500 })
  await page.goto('/#/activity/gensee/live-questions')
  await expect(page.getByRole('button', { name: '考试 服务用语小测' })).toBeVisible()
})

test('the exam of a broadcast tells its result as soon as the platform has marked it', async ({ page }) => {
  await page.clock.install()
  await page.goto('/#/activity/gensee/live-questions')
  const exam = page.getByRole('button', { name: '考试 服务用语小测' })
  await exam.click()
  await page.getByRole('button', { name: '交卷' }).click()
  const box = page.locator('.van-dialog')
  await box.getByRole('button', { name: '确认' }).click()
  const genseeBusiness = { businessType: 0, businessId: 'exam-live', businessName: '服务用语小测' }
  const marking = [{ genseeBusiness, finishStatus: 4 }]
  // Set before the last confirmation, after which the room shows the exam again: it then finds
  // this answer and says 继续考试.
  await trouble(page, { path: 'gensee-student/business', body: JSON.stringify(marking) })
  await box.getByRole('button', { name: '确认' }).click()
  await expect(exam).toContainText('继续考试')
  // From here on the backend's own answer counts. The room must fetch it by itself within the half
  // minute that the clock moves on; nobody taps.
  await page.request.delete('/demo-backend/troubles')
  await page.clock.runFor(30_000)
  await expect(exam).toContainText('0分未完成')
})

for (const { place, enter } of [
  { place: 'at home' },
  { place: 'in a network that refuses web sockets', enter: refuseWebSockets },
  { place: 'behind the proxy', enter: comeThroughProxy },
]) {
  test(`${place}, a pause is told on the picture, and the picture comes back by itself`, async ({ page }) => {
    const id = ownBroadcast('live-windows')
    // The picture's list fails twice before it works, so that the first start has to get over
    // failures in each of the three places.
    await page.request.post('/demo-backend/troubles', {
      data: { path: 'live.m3u8', status: 500, times: 2 },
    })
    // What enter prepares are init scripts and routes, so it must run before the page is opened.
    // At home there is nothing to prepare.
    await enter?.(page)
    await page.goto(roomOf(id))
    await expectToPlay(page)
    await command(page.request, 'liveStatus', { id, status: '4' })
    await expect(page.getByText('直播稍后继续')).toBeVisible()
    await command(page.request, 'liveStatus', { id, status: '3' })
    await expect(page.getByText('直播稍后继续')).toBeHidden()
    await expectToPlay(page)
  })
}

test('those who wait see that a broadcast is put off, and a lecturer who begins early finds them', async ({
  page,
}) => {
  const id = ownBroadcast('live-leaders')
  // The broadcast begins a day from the phone's present. With the platform's clock at five minutes
  // before that, the countdown starts with 00:0; by the phone's own clock it would show a whole
  // day.
  const tomorrow = Date.now() + 86_400_000
  // For the platform, five minutes are left; the phone is a day late.
  await page.route('**/getServiceTime', (route) => route.fulfill({ json: tomorrow - 300_000 }))
  await page.clock.install()
  const askedForRelated: string[] = []
  page.on('request', (request) => {
    if (request.url().includes('relative-gensees')) askedForRelated.push(request.url())
  })
  await page.goto(`/#/activity/gensee/${encodeURIComponent(id)}`)
  await expect(page.getByText('倒计时: 00:0')).toBeVisible()
  const detail = /student\/detail/
  // The start is now an hour later. After 90 seconds, 60 + 5 − 1.5 = 63.5 minutes are left, which
  // the countdown shows as 01:0….
  await alter(page, detail, (broadcast) => ({ ...broadcast, startTime: tomorrow + 3_600_000 }))
  await page.clock.runFor(90_000)
  await expect(page.getByText('倒计时: 01:0')).toBeVisible()
  await page.unroute(detail)
  await command(page.request, 'liveStatus', { id, status: '3' })
  // An hour later, 3.5 minutes of the postponed countdown would still be left. So the chat appears
  // because the lecturer has begun, not because the time has run out.
  await page.clock.runFor(3_600_000)
  await expect(page.getByRole('tab', { name: '聊天' })).toBeVisible()
  // Thousands wait, and all their phones ask in the same moment: what has stood there before isn't read again.
  expect(askedForRelated).toHaveLength(1)
})

test('with the camera off, a tap lets the sound begin, and after a break it comes back though nobody says so', async ({
  page,
}) => {
  const id = ownBroadcast('live-windows')
  await page.clock.install()
  await page.addInitScript(() => {
    const { play } = HTMLMediaElement.prototype
    // Until the first click, play() is refused as in a browser that wants a tap first. The
    // listener captures, so the real function is back before the page's own click handler asks for
    // it.
    HTMLMediaElement.prototype.play = () => Promise.reject(new DOMException('Tap first', 'NotAllowedError'))
    const allow = (): unknown => (HTMLMediaElement.prototype.play = play)
    addEventListener('click', allow, { capture: true, once: true })
  })
  let isLost = false
  await page.routeWebSocket(/ws\/live/, (line) => {
    // With a handler of its own, what the service sends is no longer passed on by itself. Once
    // isLost is set, it is dropped while the line stays open, so the page has no sign that
    // anything is missing.
    line.connectToServer().onMessage((word) => isLost || line.send(word))
  })
  await command(page.request, 'liveCamera', { id, isOpenCamera: '1' })
  await page.goto(roomOf(id))
  await expect(page.getByText('直播暂无画面')).toBeVisible()
  await page.getByRole('button', { name: '播放直播' }).click()
  await expectToPlay(page)

  await command(page.request, 'liveStatus', { id, status: '4' })
  await expect(page.getByText('直播稍后继续')).toBeVisible()
  // Set between the two commands: the page learns of the break, but not that it is over.
  isLost = true
  await command(page.request, 'liveStatus', { id, status: '3' })
  // The room has to ask of its own accord within these 35 seconds.
  await page.clock.runFor(35_000)
  await expect(page.getByText('直播稍后继续')).toBeHidden()
  await expectToPlay(page)
})

test('a break is over once its lecturer goes on, though an older answer still speaks of it', async ({
  page,
}) => {
  const id = ownBroadcast('live-windows')
  await page.clock.install()
  await page.goto(roomOf(id))
  await expectToPlay(page)
  const note = page.getByText('直播稍后继续')
  await command(page.request, 'liveStatus', { id, status: '4' })
  await expect(note).toBeVisible()

  const bring: (() => Promise<void>)[] = []
  // Each answer is fetched at once, while the break still lasts, but stays in bring until the test
  // delivers it. That makes it out of date on arrival.
  await page.route(/live\/rtc\/cast/, async (route) => {
    const response = await route.fetch()
    bring.push(() => route.fulfill({ response }))
  })
  await page.clock.runFor(35_000)
  // The clock brings the question forward, but fetching its answer takes real time, hence the
  // poll.
  await expect.poll(() => bring.length).toBe(1)
  await command(page.request, 'liveStatus', { id, status: '3' })
  await expect(note).toBeHidden()
  const late = page.waitForResponse(/live\/rtc\/cast/)
  // Arrives after the news that the broadcast goes on, and must not bring the notice back.
  await bring[0]!()
  await isTakenUp(page, late)
  // Half a minute later, it would have gone again.
  expect(await note.isVisible()).toBe(false)
})

test('whoever has waited for a broadcast counts as having watched it, in its room or back from elsewhere', async ({
  page,
}) => {
  // The broadcast is set back before the room is opened, so that the learner has to wait. The way
  // leads over the home page and a change of address, which gives goBack a place to go.
  const openRoom = async (id: string): Promise<void> => {
    await command(page.request, 'liveStatus', { id, status: '1' })
    await openHome(page)
    await page.evaluate((address) => (location.hash = address), `/activity/gensee/${encodeURIComponent(id)}`)
    await expect(page.getByText('未开始')).toBeVisible()
  }
  const entries = async (): Promise<string[]> =>
    (await received(page, 'gensee-student/access')).map(({ body }) => body.genseeId!)
  const chat = page.getByRole('tab', { name: '聊天' })
  // Nothing was counted before, so the lists below contain just what this test causes.
  expect(await entries()).toEqual([])
  const left = ownBroadcast('live-leaders')
  await openRoom(left)
  await page.goBack()
  // It begins while the learner is elsewhere; the room must notice on their return.
  await command(page.request, 'liveStatus', { id: left, status: '3' })
  await page.goForward()
  await expect(chat).toBeVisible()

  const stood = ownBroadcast('live-questions')
  await openRoom(stood)
  await command(page.request, 'liveStatus', { id: stood, status: '3' })
  // The second way: the learner stays in the room, and the phone is put aside and taken up again.
  await putAside(page)
  await expect(chat).toBeVisible()
  // Two entries for each broadcast, in the order of the visits.
  await expect.poll(entries).toEqual([left, left, stood, stood])

  await page.goto('/#/my-iflow')
  await expect(page.getByText('看完直播《店长夜话')).toBeVisible()
  await expect(page.getByText('看完直播《会员积分答疑')).toBeVisible()
  // Once is enough.
  await page.goBack()
  await expect(chat).toBeVisible()
  await isTakenUp(page)
  expect(await entries()).toHaveLength(4)
})

test('the picture goes on after the phone was locked', async ({ page }) => {
  await page.goto(roomOf(ownBroadcast('live-windows')))
  await expectToPlay(page)
  // As iPhones do it: the film first, then the page.
  await page.evaluate(() => {
    // The pause sets off the rest: the page counts as hidden, and 100 ms later as visible again.
    // The property must be configurable, since it is defined a second time then.
    document.querySelector('video')!.addEventListener('pause', () => turn(true), { once: true })
    document.querySelector('video')!.pause()
    function turn(isHidden: boolean): void {
      Object.defineProperty(document, 'hidden', { value: isHidden, configurable: true })
      document.dispatchEvent(new Event('visibilitychange'))
      if (isHidden) setTimeout(turn, 100, false)
    }
  })
  await expectToPlay(page)
})

test('a paused broadcast loads no more of the picture until it plays on', async ({ page }) => {
  await page.goto(roomOf(ownBroadcast('live-windows')))
  await expectToPlay(page)
  await page.locator('video').evaluate((video: HTMLVideoElement) => video.pause())
  // Its list of pieces goes on.
  const untilListed = async (times: number): Promise<void> => {
    for (let time = 0; time < times; time += 1) await page.waitForRequest(/live\.m3u8/)
  }
  // Pieces asked for before the pause have these two rounds to go out, so that they aren't
  // counted.
  await untilListed(2)
  const pieces: string[] = []
  page.on('request', (request) => request.url().endsWith('.m4s') && pieces.push(request.url()))
  // Four more rounds give the player the chance to load something. An empty list after no time
  // would prove nothing.
  await untilListed(4)
  expect(pieces).toEqual([])
  await page.locator('video').evaluate((video: HTMLVideoElement) => video.play())
  await expectToPlay(page)
})

test('a Gensee broadcast that ended while the phone was locked has ended', async ({ page }) => {
  const id = ownBroadcast('live-questions')
  await page.goto(`/#/activity/gensee/${encodeURIComponent(id)}`)
  await expect(page.getByRole('tab', { name: '聊天' })).toBeVisible()
  await command(page.request, 'liveStatus', { id, status: '5' })
  // Follows the command, so that the phone is taken up when the broadcast is already over.
  await putAside(page)
  await expect(page.getByText('直播已结束')).toBeVisible()
})

test('whoever turns the phone sees a larger picture, and still the chat', async ({ page }) => {
  await page.goto(roomOf(ownBroadcast('live-windows')))
  const heightOfPicture = async (): Promise<number> => (await page.locator('video').boundingBox())!.height
  await openChat(page)
  // Measured with the chat open, so that the later difference comes from turning the phone alone.
  const upright = await heightOfPicture()
  await page.setViewportSize({ width: 812, height: 375 })
  await expect.poll(heightOfPicture).toBeGreaterThan(upright)
  await expect(page.getByText('新消息会显示在这里')).toBeInViewport()
})

test('only an administrator ends what an administrator has muted', async ({ page }) => {
  const id = ownBroadcast('live-windows')
  await page.goto(roomOf(id))
  await openChat(page)
  await field(page).fill('还没写完')
  await command(page.request, 'liveMute', { id, extra: 'ban' })
  // Other placeholder, same place: the field is locked but its text is kept, as the last line of
  // the test shows.
  await expect(page.getByPlaceholder('禁言中')).toBeDisabled()
  await command(page.request, 'liveSay', { id, text: '先听我讲完' })
  await expect(page.getByText('先听我讲完')).toBeVisible()
  // The message from the lecturer's side has arrived and must not have unlocked the field in
  // passing.
  await expect(page.getByPlaceholder('禁言中')).toBeDisabled()
  await command(page.request, 'liveMute', { id, extra: 'remove' })
  await expect(field(page)).toBeEnabled()
  await expect(field(page)).toHaveValue('还没写完')
})

test('a chat of thousands draws a few rows, and stays where the learner reads', async ({ page }) => {
  const id = ownBroadcast('live-windows')
  await page.goto(roomOf(id))
  await openChat(page)
  // Makes numbered messages, from which the rows below are picked by name: 第 3000 is the last.
  await command(page.request, 'liveSay', { id, text: '第', times: '3000' })
  const chat = page.getByRole('log')
  await expect(chat.getByText('第 3000', { exact: true })).toBeInViewport()
  // Fewer than 200 rows may exist in the page for 3000 messages; the others are not drawn.
  expect(await chat.getByRole('listitem').count()).toBeLessThan(200)
  // The keyboard comes.
  await page.setViewportSize({ width: 375, height: 480 })
  // Whoever was at the end stays at the end when the view becomes lower.
  await expect(chat.getByText('第 3000', { exact: true })).toBeInViewport()
  await page.setViewportSize({ width: 375, height: 812 })

  await chat.hover()
  await page.mouse.wheel(0, -2500)
  // Lies 35 messages above the end and is thus in view after scrolling up by 2500 pixels.
  const read = chat.getByText('第 2965', { exact: true })
  // The wheel has turned once the line stands below the top.
  await expect.poll(async () => (await read.boundingBox())?.y).toBeGreaterThan(0)
  const place = await read.boundingBox()
  await command(page.request, 'liveSay', { id, text: '新的', times: '20' })
  const news = page.getByRole('button', { name: '20条新消息' })
  await expect(news).toBeVisible()
  // Twenty messages have come in below, and the line being read hasn't moved by a pixel. They are
  // announced on a button instead.
  expect(await read.boundingBox()).toEqual(place)
  await news.click()
  await expect(chat.getByText('新的 20')).toBeInViewport()
})

test('a script that is another file than expected does not run, and the room says so', async ({ page }) => {
  // The file arrives with success and the right type, so just its content tells that it is another
  // one.
  await page.route('**/vendors/player.js', (route) =>
    route.fulfill({ contentType: 'text/javascript', body: 'window.isTaken = true' }),
  )
  await page.goto('/#/activity/gensee/live-questions')
  await expect(page.getByText('直播无法播放')).toBeVisible()
  // The property would exist if even one line of the script had run.
  expect(await page.evaluate(() => 'isTaken' in window)).toBe(false)
})

test("where a browser plays nothing by itself, a tap on the service's player begins the broadcast", async ({
  page,
}) => {
  await page.addInitScript(() => {
    // Here play() stays refused for the whole test, also after the tap, so the picture has to
    // begin without a script calling it.
    HTMLMediaElement.prototype.play = () => Promise.reject(new DOMException('Tap first', 'NotAllowedError'))
  })
  await page.goto('/#/activity/gensee/live-questions')
  await page.locator('video').click()
  await expectToPlay(page)
  await page.getByRole('tab', { name: '聊天' }).click()
  await expect(page.getByPlaceholder('请输入内容')).toBeVisible()
})

test("a broadcast is rated once and collected for a while, and the lecturer's whiteboard can be read alone", async ({
  page,
}) => {
  // Whether it is collected is asked at the beginning. The answer comes only after the learner has tapped.
  let tapped = (): void => undefined
  // The executor runs at once, so from here on tapped() opens the gate for the held answer.
  const isTapped = new Promise<void>((resolve) => (tapped = resolve))
  const askIfCollected = /system\/collect\?/
  const early = page.waitForResponse(askIfCollected)
  const answerLate = async (route: Route): Promise<void> => {
    // The true answer is fetched while nothing is collected yet, and handed over after the tap. By
    // then it contradicts what the learner has done.
    const response = await route.fetch()
    await isTapped
    await route.fulfill({ response })
  }
  await page.route(askIfCollected, answerLate, { times: 1 })
  await page.goto(roomOf(ownBroadcast('live-windows')))
  await page.getByRole('button', { name: '评分' }).click()
  await page.getByRole('radio').nth(3).click()
  await page.getByRole('button', { name: '提交' }).click()
  await expect(page.getByRole('button', { name: '已评' })).toBeVisible()

  const star = page.getByRole('button', { name: '收藏' })
  // The $ tells the request that collects from the question whether it is collected, which goes on
  // with a ?.
  const isAdded = page.waitForResponse(/system\/collect$/)
  await star.click()
  await expect(star).toHaveAttribute('aria-pressed', 'true')
  tapped()
  await isTakenUp(page, early)
  // The late answer still says that nothing is collected, and must not undo the tap.
  await expect(star).toHaveAttribute('aria-pressed', 'true')
  await isTakenUp(page, isAdded)
  const removal = page.waitForRequest((request) => request.method() === 'DELETE')
  // and() asks both of the same element, so the tapping stops when the star itself is no longer
  // pressed.
  await tapUntil(star, star.and(page.locator('[aria-pressed=false]')))
  await removal

  // Its script fails to load once. The tab has to offer 重新加载, and a second attempt must really
  // load the script again.
  await page.route('**/vendors/whiteboard.js', (route) => route.abort(), { times: 1 })
  await page.getByRole('tab', { name: '文件' }).click()
  await page.getByRole('button', { name: '重新加载' }).click()
  await expect(page.getByText('橱窗三步')).toBeVisible()
  await page.getByRole('button', { name: '全屏', exact: true }).click()
  await expect(page.locator('video')).toBeHidden()
  // The back key leaves the full view and not the room.
  await page.goBack()
  await expect(page.locator('video')).toBeVisible()
})

test('a recording is found again after a reload, with what was said in it', async ({ page }) => {
  await page.goto('/#/activity/gensee/live-safety')
  await page.getByRole('tab', { name: '聊天' }).click()
  // Nobody is invited to speak where nobody can.
  await expect(page.getByText('暂无内容').filter({ visible: true })).toBeVisible()
  await page.getByRole('button', { name: '第2段回放' }).click()
  await expect(page.getByText('这是第2段回放')).toBeVisible()
  await page.reload()
  await expect(page.getByRole('button', { name: '第2段回放' })).toHaveAttribute('aria-current', 'true')
  await page.getByRole('tab', { name: '聊天' }).click()
  // The conversation is loaded anew after the reload, and must stand there once.
  await expect(page.getByText('这是第2段回放')).toHaveCount(1)
})

visitorTest('a visitor with the key of a link watches without an account', async ({ page }) => {
  const id = ownBroadcast('live-windows')
  const query = new URLSearchParams({ genseeflag: '1', shareFrom: 'outside', joinId: `join_cast-${id}` })
  const paths: string[] = []
  // Changes after the # are reported too, so even a short detour over the sign-in page would be
  // noted.
  page.on('framenavigated', (frame) => paths.push(frame.url()))
  await page.addInitScript(() => sessionStorage.setItem('prestart', 'true'))
  await page.goto(`/#/activity/gensee-share/${encodeURIComponent(id)}?${query}`)

  await page.getByLabel('姓名').fill('王老师')
  // A wrong key first: it has to be told, and the form must stay usable for the right one.
  await page.getByLabel('密钥').fill('1234')
  await page.getByRole('button', { name: '观看' }).click()
  await expect(page.getByText('密钥错误，请重新输入')).toBeVisible()
  await page.getByRole('button', { name: '确认' }).click()
  await page.getByLabel('密钥').fill('8888')
  await page.getByRole('button', { name: '观看' }).click()

  await expectToPlay(page)
  await openChat(page)
  await command(page.request, 'liveSay', { id, text: '欢迎大家' })
  await expect(page.getByText('欢迎大家')).toBeVisible()
  // A visitor has no account, so the name typed in above serves as one.
  await command(page.request, 'liveMute', { id, account: '王老师', extra: 'ban' })
  await expect(page.getByText('您被管理员禁言')).toBeVisible()
  expect(paths.filter((path) => path.includes('/login'))).toEqual([])
})

test('the entry check is passed for each broadcast, whatever was watched before', async ({ page }) => {
  await page.goto(roomOf('live-windows'))
  await expectToPlay(page)
  // Set after the first room plays, so that it hits the second entry. The page stays loaded in
  // between, and the first admission must not count for the next broadcast.
  await page.request.post('/demo-backend/troubles', { data: { path: 'student/access', errorCode: 80100 } })
  await page.goto(roomOf(ownBroadcast('live-windows')))
  await expect(page.getByText('您没有权限查看该内容')).toBeVisible()
  await expect(page.locator('video')).toHaveCount(0)
})

/**
 * Fills in the sign-in form that is already on the screen and doesn't open it, so it also shows
 * where the app leads afterwards.
 */
async function signInHere(page: Page, account: string): Promise<void> {
  await page.getByLabel('账号').fill(account)
  await page.getByLabel('密码').fill('learner123')
  await page.getByRole('button', { name: '登录', exact: true }).click()
}

test('a later sign-in leads back to the page that needed it, not to an old invitation', async ({
  page,
  learner,
}) => {
  await page.goto('/#/activity/gensee-share/live-windows?genseeflag=1')
  await expectToPlay(page)
  // The page still believes that it is signed in; the next request shows that it isn't.
  await page.request.post('/demo-backend/end-session', { data: { account: learner } })
  await page.goto('/#/activity/gensee/list/0')
  await signInHere(page, learner)
  // The invitation at the beginning must not be remembered as the place to return to.
  await expect(page).toHaveURL(/gensee\/list/)
  await expect(page.getByRole('listitem').filter({ hasText: '新春橱窗陈列' })).toBeVisible()
})

visitorTest(
  'a colleague signs in on the way to the broadcast they were invited to',
  async ({ page, learner }) => {
    await skipStartPages(page)
    // The first request for the broadcast is refused for want of a sign-in, and the next one is
    // answered.
    await page.request.post('/demo-backend/troubles', {
      data: { path: 'simple-detail', status: 401, errorCode: 20134, times: 1 },
    })
    await page.goto('/#/activity/gensee-share/live-windows?genseeflag=1')
    await expect(page.getByLabel('密码')).toBeVisible()
    await expect(page.getByRole('dialog')).toHaveCount(0)
    await signInHere(page, learner)
    await expectToPlay(page)
    await page.getByRole('button', { name: '返回' }).click()
    // The way back leads to the home page and not to the sign-in page that lies in between.
    await expect(page).toHaveURL(/#\/home/)
  },
)

test.describe('on the phone', () => {
  test("the phone's own player shows a broadcast, with a message, a question and its answer", async ({
    page,
  }) => {
    await page.goto('/?phone=android#/activity/gensee/live-questions')
    await page.getByRole('tab', { name: '聊天' }).click()
    // The angle brackets have to appear as characters. Read as markup, they would vanish from the
    // message.
    await page.getByPlaceholder('请输入内容').fill('积分从 <哪里> 看？')
    await page.keyboard.press('Enter')
    await expect(page.getByRole('log').getByText('积分从 <哪里> 看？')).toHaveCount(1)

    await page.getByRole('tab', { name: '问答' }).click()
    await page.getByPlaceholder('请输入内容').fill('积分会过期吗？')
    await page.keyboard.press('Enter')
    await expect(page.getByRole('log').getByText('好问题')).toBeVisible()
  })

  test('the question for an exam’s password and the line about the network stand below the picture', async ({
    page,
  }) => {
    await alter(page, /front\/user-record/, (exam) => ({ ...exam, isSetAccessSecret: true }))
    await page.goto('/?phone=android#/activity/gensee/live-questions')
    const exam = page.getByRole('button', { name: '考试 服务用语小测' })
    await expect(exam).toBeVisible()
    // Measured before anything else appears; the last check shows that neither the question nor
    // the notice has moved it.
    const picture = (await page.locator('.room > .stage').boundingBox())!
    // A text without a box counts as 0, which lies above the picture, so a missing text fails the
    // comparison.
    const topOf = async (text: string): Promise<number> => (await page.getByText(text).boundingBox())?.y ?? 0

    await exam.click()
    await expect(page.getByRole('textbox', { name: '考试密码' })).toBeFocused()
    expect(await topOf('请输入考试密码')).toBeGreaterThan(picture.y + picture.height)
    await page.getByRole('button', { name: '取消' }).click()
    await page.evaluate(() => window.demoPhone!.fireOffline())
    await expect(page.getByText('暂无网络')).toBeVisible()
    expect(await topOf('暂无网络')).toBeGreaterThan(picture.y + picture.height)
    expect(await page.locator('.room > .stage').boundingBox()).toEqual(picture)
  })

  test('a lost confirmation gives the text back, and a short gap in the network leaves the learner in the room', async ({
    page,
  }) => {
    await page.clock.install()
    await page.goto('/?phone=ios#/activity/gensee/live-questions')
    await page.getByRole('tab', { name: '问答' }).click()
    // The player has gone silent.
    await page.evaluate(() =>
      window.phoneShell!.objects!.Gensee('backwardAction', ['leave'], console.log, console.log),
    )
    const field = page.getByPlaceholder('请输入内容')
    await field.fill('听得到吗？')
    await page.keyboard.press('Enter')
    await expect(page.getByText('正在发送…')).toBeVisible()
    // The room stays open meanwhile.
    await page.getByRole('tab', { name: '问答' }).click()
    await page.clock.runFor(10_000)
    await expect(page.getByText('内容发布失败，请稍后再试')).toBeVisible()
    await expect(field).toHaveValue('听得到吗？')

    await page.evaluate(() => window.demoPhone!.fireOffline())
    // 40 seconds without a network and 40 with it are together more than the 61 that end the visit
    // below. So the return of the network must stop the count; if it ran on, the learner would be
    // out already.
    await page.clock.runFor(40_000)
    await page.evaluate(() => window.demoPhone!.fireOnline('cellular'))
    await page.clock.runFor(40_000)
    await expect(field).toHaveValue('听得到吗？')
    await page.evaluate(() => window.demoPhone!.fireOffline())
    // This time the network doesn't return, and the room is left.
    await page.clock.runFor(61_000)
    await expect(page).not.toHaveURL(/gensee\/live-questions/)
  })

  test('an RTC broadcast opens without an invitation for others, and is left for a related one', async ({
    page,
  }) => {
    // The address for inviting others can't be had at first. That must not keep the room from
    // opening.
    await page.request.post('/demo-backend/troubles', {
      data: { path: 'attendee-join-url', status: 500, times: 1 },
    })
    await page.goto('/?phone=ios#/activity/gensee/transfer/live-windows')
    await page.getByRole('tab', { name: '聊天' }).click()
    await field(page).fill('声音很清楚')
    await page.keyboard.press('Enter')
    await expect(page.getByRole('log').getByText('声音很清楚')).toBeVisible()

    await page.getByRole('tab', { name: '简介' }).click()
    await page.getByRole('button', { name: '门店服务直播' }).click()
    await expect(page).toHaveURL(/genseeQN\/live-service/)
    await expect(page.getByRole('heading', { name: '门店服务直播' })).toBeVisible()
    const asked = await page.evaluate(() =>
      window.demoPhone!.calls.map(({ name }) => name).filter((name) => /openLive|closeLive/.test(name)),
    )
    // The order matters: the first player is closed before the second opens, so that two never lie
    // over each other.
    expect(asked).toEqual(['Utils.openLive', 'Utils.closeLive', 'Utils.openLive'])
  })
})

/** How often the app has told the phone's player so. */
const told = (page: Page, order: 'openLive' | 'closeLive'): Promise<number> =>
  page.evaluate(
    (name) => window.demoPhone!.calls.filter((call) => call.name === name).length,
    `Utils.${order}`,
  )

test('whoever holds a broadcast begins and ends it on the phone, and those who watch hear at once what is decided', async ({
  page,
  browser,
  learner,
}) => {
  const id = ownBroadcast('live-windows')
  await command(page.request, 'liveStatus', { id, status: '1' })
  const phone = await browser.newContext()
  // The lecturer's account differs from the learner's in this one word: learner-7 would give
  // teacher-7. What makes the learner's name unique does the same for the lecturer's.
  await signInPhone(phone, learner.replace('learner', 'teacher'))
  const lecturer = await phone.newPage()
  // slice(1) drops the leading slash, since the query has to stand before the #:
  // /?phone=ios#/activity/….
  await lecturer.goto(`/?phone=ios${roomOf(id).slice(1)}`)
  await expect(lecturer.getByRole('button', { name: '进入直播' })).toBeVisible()
  await expect(lecturer.getByText('暂不支持微信端开启直播')).toHaveCount(0)
  await lecturer.getByRole('button', { name: '进入直播' }).click()
  // The room hears that it has begun before the player says so, and leaves the lecturer in there.
  await alter(lecturer, /student\/detail/, (broadcast) => ({ ...broadcast, status: 2 }), { times: 1 })
  const news = lecturer.waitForResponse(/student\/detail/)
  // Returning to the app makes the room ask for the broadcast and get the altered answer, which is
  // given once.
  await lecturer.evaluate(() => window.demoPhone!.fireResume())
  await isTakenUp(lecturer, news)
  // Closing the player on this news would throw the lecturer out before they have begun.
  expect(await told(lecturer, 'closeLive')).toBe(0)
  // Waits for the backend to hear of the beginning, so that the viewer below comes into a running
  // broadcast.
  const begun = lecturer.waitForResponse(/liveStatus/)
  await lecturer.getByRole('button', { name: 'Go on air' }).click()
  await begun

  await page.goto(`/?phone=android${roomOf(id).slice(1)}`)
  await openChat(page)
  // This mute names one account, unlike the one without an account that holds for a whole room.
  await command(page.request, 'liveMute', { id, account: learner, extra: 'ban' })
  await expect(page.getByPlaceholder('禁言中')).toBeDisabled()
  await command(page.request, 'liveMute', { id, account: learner, extra: 'remove' })
  await expect(field(page)).toBeEnabled()
  await command(page.request, 'liveStatus', { id, status: '4' })
  await expect(page.getByText('Paused')).toBeVisible()
  // Tapped in the lecturer's player; the viewer in the other context has to hear of it without
  // doing anything.
  await lecturer.getByRole('button', { name: 'End', exact: true }).click()
  await expect(page.getByText('直播已结束')).toBeVisible()
})

test('a broadcast that ended while the phone was put aside has ended, and its player lies over nothing', async ({
  page,
}) => {
  const id = ownBroadcast('live-windows')
  await page.goto(`/?phone=android${roomOf(id).slice(1)}`)
  await openChat(page)
  await page.evaluate(() => window.demoPhone!.firePause())
  // Sent between pause and resume, so that the app is in the background when the broadcast ends.
  await command(page.request, 'liveStatus', { id, status: '5' })
  await page.evaluate(() => window.demoPhone!.fireResume())
  await expect(page.getByText('直播已结束')).toBeVisible()
  await expect(page.getByText('Live broadcast')).toBeHidden()
})

test('whoever unlocks the phone after a broadcast has begun sees its player start once', async ({ page }) => {
  const id = ownBroadcast('live-windows')
  await command(page.request, 'liveStatus', { id, status: '1' })
  await page.goto(`/?phone=ios${roomOf(id).slice(1)}`)
  await expect(page.getByText('未开始')).toBeVisible()
  await page.evaluate(() => window.demoPhone!.firePause())
  await command(page.request, 'liveStatus', { id, status: '3' })
  await page.evaluate(() => {
    // Both signs of a return come in the same turn, before any answer to the first can be there. A
    // room that acted on each separately would start its player twice.
    window.demoPhone!.fireResume()
    document.dispatchEvent(new Event('visibilitychange'))
  })
  await openChat(page)
  expect(await told(page, 'openLive')).toBe(2)
})

test('the phone gives back what did not arrive, and a player that has stopped can be tried again', async ({
  page,
}) => {
  await page.goto(`/?phone=ios${roomOf(ownBroadcast('live-windows')).slice(1)}`)
  await openChat(page)
  // Installed only now, after the chat is open: just the ten seconds further down need it.
  await page.clock.install()
  await page.evaluate(() => window.demoPhone!.fireRoomEvent(0, '直播连接已断开'))
  await page.getByRole('dialog').getByRole('button', { name: '重新进入' }).click()
  await openChat(page)
  await expect.poll(() => told(page, 'openLive')).toBe(2)

  // The player has gone silent.
  await page.evaluate(() => window.phoneShell!.objects!.Utils('closeLive', [], console.log, console.log))
  await field(page).fill('听得到吗？')
  await page.keyboard.press('Enter')
  await page.clock.runFor(10_000)
  await expect(page.getByText('内容发布失败，请稍后再试')).toBeVisible()
  await expect(field(page)).toHaveValue('听得到吗？')
})

test('a lecturer creates a broadcast, invites others and goes in', async ({ page }) => {
  // Made of the permitted characters, and unique, since two broadcasts can't have the same name.
  const name = `新品上市_${randomUUID().slice(0, 8)}`
  await page.goto('/#/activity/gensee/create/0')
  const create = page.getByRole('button', { name: '创建' })
  // The space is what the form objects to.
  await page.getByLabel('名称').fill('新品 上市')
  await create.click()
  await expect(page.getByText('名称只能输入中文字母数字下划线')).toBeVisible()

  await page.getByLabel('名称').fill(name)
  await page.getByRole('button', { name: '开始时间' }).click()
  await page.getByRole('button', { name: '下一步' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await page.getByLabel('预估时长').fill('45')
  await page.getByRole('checkbox', { name: '外部人员' }).click()
  await page.request.post('/demo-backend/troubles', {
    data: { path: 'establish-gensee', status: 400, errorCode: 40312, times: 1 },
  })
  await create.click()
  await expect(page.getByText('直播名称在系统内已存在，不允许重名')).toBeVisible()
  // Nothing is lost, also not by a reload.
  await page.reload()
  await expect(page.getByLabel('名称')).toHaveValue(name)
  // Nothing is filled in again after the reload, so start, length and the choice of outside guests
  // must have been kept as well as the name.
  await create.click()

  await expect(page.getByText('密钥：8888')).toBeVisible()
  // By keyboard, too, only the way back is left of the screen below.
  await expect(page.getByRole('heading', { name: '创建成功' })).toBeFocused()
  await page.keyboard.press('Shift+Tab')
  await expect(page.getByRole('button', { name: '返回' })).toBeFocused()
  await page.getByRole('button', { name: '点此进入' }).click()
  await expect(page.getByRole('heading', { name })).toBeVisible()
})

/**
 * Fills in the form but doesn't send it, and arranges that the answer to the first attempt gets
 * lost. So it is the caller's first tap on 创建 that meets the trouble. Returns the name, by which
 * the finished broadcast can be recognised.
 */
async function writeBroadcast(page: Page): Promise<string> {
  const name = `夜班交接_${randomUUID().slice(0, 8)}`
  await page.goto('/#/activity/gensee/create/0')
  await page.getByLabel('名称').fill(name)
  await page.getByRole('button', { name: '开始时间' }).click()
  await page.getByRole('button', { name: '下一步' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await page.getByLabel('预估时长').fill('45')
  await trouble(page, { path: 'establish-gensee', cut: 'answer', times: 1 })
  return name
}

test('a broadcast whose answer got lost is not created a second time', async ({ page }) => {
  const name = await writeBroadcast(page)
  // A single tap: after the lost answer, the form has to find out by itself that the broadcast
  // exists, and lead on to it.
  await page.getByRole('button', { name: '创建' }).click()
  await page.getByRole('button', { name: '点此进入' }).click()
  await expect(page.getByRole('heading', { name })).toBeVisible()
})

test('who would rather not create a broadcast once more reads of no failure', async ({ page }) => {
  await writeBroadcast(page)
  // Nobody can tell whether it is there.
  await trouble(page, { path: 'genseeRecord', status: 500 })
  const create = page.getByRole('button', { name: '创建' })
  await create.click()
  await expect(page.getByText('网络连接失败')).toBeVisible()
  // The first attempt has an unknown outcome, so the second must ask before it sends anything.
  await create.click()
  const question = page.getByRole('dialog').filter({ hasText: '仍要再发一次吗' })
  await question.getByRole('button', { name: '取消' }).click()
  await expect(question).toBeHidden()
  // count() looks once and doesn't wait. A waiting check would also pass if a failure had been
  // shown and then gone away.
  expect(await page.getByText('创建失败').count()).toBe(0)
})
