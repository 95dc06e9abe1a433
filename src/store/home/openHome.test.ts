/*
 * Drives the loads of the home page against a demo backend, then checks what the home store holds
 * and which paths were asked for. Before each test a member with a new number is signed in;
 * `trouble` changes answers and `hold` delays them. `settled` waits until requests and blocks are
 * at rest and hands over the paths recorded since the last call. A `settled` whose result is
 * ignored therefore still matters: it empties the record for the next step.
 */
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest'
import { nextTick } from 'vue'
import { fetchTopicFollows, type FooterEntry } from '@/api/home'
import { followTopic } from '@/api/topics'
import { root, setGlobal } from '@/commons/root'
import { forgetLinkToken } from '@/commons/session/sessionToken'
import { writeText } from '@/commons/storage'
import { language } from '@/commons/texts'
import { startApp, useDemoBackend } from '../../../tests/demoBackend'
import { useLoginStore } from '../account/login'
import { useMessageStore } from '../message/message'
import { useSysStore } from '../system/sys'
import { beginPreview, shownOrganization } from './businessHome'
import { gatherMilliseconds } from './findSummaries'
import { footerOf } from './footer'
import { useHomeStore, type HomeBlock } from './home'
import {
  getSettingConfig,
  openBusinessHome,
  openHome,
  reloadBlock,
  reloadFailed,
  reloadHome,
  switchHome,
} from './openHome'

const { backend } = useDemoBackend()
const sales = { id: 'dept-sales', name: '华东销售部' }
const firmId = 'c0a80001-0000-4000-8000-000000000001'
/**
 * Part of the member's name: raised before each test, and read again where a test signs the same
 * member in after a restart.
 */
let testNumber = 0

beforeEach(async () => {
  language.value = 'zh'
  setGlobal({})
  const { company, sessions } = backend().demo
  const member = company.findMember(`learner+home${(testNumber += 1)}`)!
  const login = useLoginStore()
  login.$patch({ isLogin: true, authorization: `Bearer__${sessions.open(member)}` })
  await login.refreshSettings()
  // Signing in and reading the settings have left requests in the record; without them, it holds
  // what the test itself causes.
  backend().controls.received().length = 0
})

// What is still asked for would outlive the test's page.
afterEach(async () => void (await settled()))

const trouble: ReturnType<typeof backend>['controls']['trouble'] = (it) => backend().controls.trouble(it)
/** From now on, answers from this path wait until somebody calls `release`. */
function hold(path: string): { asked: () => Promise<void>; release: () => void } {
  // A promise runs its executor at once, so `release` is already the real resolver when `hold`
  // returns it. `asked` looks into the record of requests and must be awaited before `settled`
  // empties that.
  let release = (): void => undefined
  trouble({ path, until: new Promise((resolve) => (release = resolve)) })
  const isAsked = (): boolean =>
    backend()
      .controls.received()
      .some(({ url }) => url.includes(path))
  return { asked: () => expect.poll(isAsked).toBe(true), release }
}
const block = (name: string): HomeBlock => useHomeStore().homeSortDatas.find((one) => one.name === name)!
const names = (name: string): string[] => (block(name).items as { name: string }[]).map((item) => item.name)

/** Nothing more is asked. */
async function quiet(isDone = (): boolean => true): Promise<void> {
  const { received } = backend().controls
  // A busy machine takes its time between two requests.
  for (let count = -1, quietRounds = 0; quietRounds < 5;) {
    // Rest means five rounds in a row with the same number of requests and `isDone` true; one more
    // request, say 8 after 7, starts again at 0. As `count` begins at -1, the first round can't
    // count, so the shortest wait is six pauses of 40 ms.
    quietRounds = count === received().length && isDone() ? quietRounds + 1 : 0
    count = received().length
    const begin = performance.now()
    await new Promise((resolve) => setTimeout(resolve, 40))
    // While the machine was busy elsewhere, nobody could ask.
    if (performance.now() - begin > 80) quietRounds = 0
  }
}

/** Every block is at its end, too. Gives the paths that were asked for since the last time. */
async function settled(): Promise<string[]> {
  // 'kept' and 'failed' are ends as good as 'loaded'; an empty list passes as well.
  await quiet(() => useHomeStore().homeSortDatas.every(({ state }) => state !== 'loading'))
  // `splice(0)` takes the requests out of the record while reading them. A url
  // `/api/v1/system/home-news?size=5` comes back as `system/home-news`.
  return backend()
    .controls.received()
    .splice(0)
    .map(({ url }) => url.replace('/api/v1/', '').split('?')[0]!)
}

it('one visit asks once for what several blocks show, and coming back asks for the unread messages only', async () => {
  // What several blocks want is gathered for a moment. Here it lasts until all have asked, however busy the machine is.
  const { setTimeout } = window
  const gathered: (() => void)[] = []
  onTestFinished(() => void vi.restoreAllMocks())
  // Catches timers of exactly `gatherMilliseconds` and passes the others to the real function
  // taken above: the pauses of `quiet` must go on, or the test would never get further.
  vi.spyOn(window, 'setTimeout').mockImplementation(((run: () => void, after = 0) =>
    after === gatherMilliseconds ? gathered.push(run) : setTimeout(run, after)) as typeof setTimeout)
  const allAsked = async (): Promise<string[]> => {
    // `quiet` and not `settled`: blocks whose requests are still held back stay 'loading', and
    // waiting for their end before the timers are run would last forever.
    await quiet()
    for (const goOn of gathered.splice(0)) goOn()
    return settled()
  }
  await openHome()
  const first = await allAsked()
  for (const kind of ['course-study/course-info', 'exam/exam', 'training/student/class-info']) {
    expect(first.filter((path) => path === `${kind}/front/find-by-ids`)).toHaveLength(1)
  }
  expect(first.length).toBeLessThanOrEqual(33)

  await openHome()
  // The home is fresh, so `openHome` gets no further than counting the messages. Sorted, because
  // the order of the three requests is of no interest.
  expect((await settled()).sort()).toEqual([
    'message-cloud/message-at-me/get-count',
    'message-cloud/message-notice/getCount',
    'system/msg-count',
  ])
  expect(useMessageStore().waiting).toMatchObject({ notices: 5, mentions: 3 })

  // Forgets earlier answers, so the modules are read again. Blocks below the first screen that
  // have items become 'kept' and ask for nothing, which leaves fewer different paths than on the
  // first visit.
  await reloadHome()
  const reload = await allAsked()
  expect(reload).toContain('system/home-module')
  // Each once: on a busy machine, what several blocks want may go in two parts.
  expect(new Set(reload).size).toBeLessThan(new Set(first).size)
})

it('what the page itself does without is asked for when somebody wants it, once', async () => {
  await openHome()
  await settled()
  getSettingConfig()
  getSettingConfig()
  // Two calls for three keys make three requests, not six.
  expect(await settled()).toEqual(Array(3).fill('system/rule-config/getkey'))
})

it('a business unit’s home shows what was designed for it, and the way back leads to the firm’s own', async () => {
  await openHome()
  await settled()
  await openBusinessHome('business-stores')
  await settled()
  const home = useHomeStore()
  const codes = ['big-banner', 'quick-nav', 'layout', 'hottest', 'rank', 'guess-you-like', 'news']
  expect(home.homeSortDatas.map(({ moduleCode }) => moduleCode)).toEqual(codes)
  expect(home.homeSortDatas.every(({ items }) => items.length)).toBe(true)
  expect(home.homeSortDatas.at(-1)).toMatchObject({ name: '门店快讯', appStyle: 'app-news-3' })
  // What stands behind "more" ranks where the block itself does.
  expect(shownOrganization()).toBe(sales.id)

  language.value = 'en'
  // Stays with the business unit, since `reloadHome` hands the shown id on while `isBusinessHome`
  // is set.
  await reloadHome()
  await settled()
  expect(home.homeSortDatas.at(-1)).toMatchObject({ name: 'Store news' })
  expect(home.homeBottomNavConfig[0]).toMatchObject({ name: 'Home', url: '/business-home' })
  // Loads although the minute isn't over: while a business unit's home is shown, freshness doesn't
  // count for `openHome`.
  await openHome()
  expect(home.isBusinessHome).toBe(false)
})

it('what has no name on a business unit’s canvas takes nothing else away', async () => {
  const blocks = [{ name: 'BigBanner' }, { secondCode: 'home_app_frame' }, { name: 'news' }]
  const listApp = [{ cubeLayout: { renderList: blocks.map((block) => ({ block })) } }]
  // `containers` is a string of JSON within the JSON of the answer, hence stringified twice. Of
  // the three blocks, the middle one has no `name` and drops out; its neighbours stay in order.
  trouble({ path: 'canvas/canvas', body: JSON.stringify({ containers: JSON.stringify({ listApp }) }) })
  await openBusinessHome('business-stores')
  await settled()
  expect(useHomeStore().homeSortDatas.map(({ moduleCode }) => moduleCode)).toEqual(['big-banner', 'news'])
})

it('a preview reads with its own session, and everything else stays the learner’s', async () => {
  const other = backend().demo.company.findMember('learner+preview')!
  writeText('link_token', backend().demo.sessions.open(other), 'sessionStorage')
  const end = beginPreview()
  await openBusinessHome('business-stores')
  await settled()
  await followTopic('topic-fire')
  // One follow during the preview, two after it, for the same topic: reading changes its session
  // with the preview, while the follow made in between went to the learner.
  expect(await fetchTopicFollows(['topic-fire'])).toHaveLength(1)
  end()
  forgetLinkToken()
  expect(await fetchTopicFollows(['topic-fire'])).toHaveLength(2)
})

it.each(['home-config/config', 'home-module', 'home-footer', 'home-content', 'skin-config', 'rank-study'])(
  'a slow %s of the former organisation changes nothing on the home of the next one',
  async (path) => {
    const slow = hold(path)
    const home = useHomeStore()
    const former = openHome()
    // The former load must have asked before the trouble ends, or its answer would not be late at
    // all.
    await slow.asked()
    // From here on this path answers at once again. Otherwise `switchHome`, which waits for
    // configuration and modules, would hang on it before `release` is ever reached.
    backend().controls.calm()
    await switchHome(sales)
    slow.release()
    await former
    await settled()

    expect(home).toMatchObject({ homeSelectCompony: sales.id, homeConfig: 'home-sales', homeNewId: sales.id })
    const tabs = ['首页', '专题', '游戏', '商城', '赛事', '发现', '我的']
    expect(home.homeBottomNavConfig.map(({ name }) => name)).toEqual(tabs)
    expect(home.homeSkinPeeler?.title).toBe('门店红')
    expect(names('门店必备')).toEqual(['听懂顾客，说清方案', '门店每日一课', '店长成长之路'])
    // The ids tell where a block comes from. `guess-you-like` is added by `withRecommended` for
    // whoever is signed in, whichever home it is, so it may stand beside those of `home-sales`.
    expect(home.homeSortDatas.every(({ id }) => /home-sales|guess/.test(id))).toBe(true)
    // None is 'kept': the switch empties the store first, so no block finds an earlier one to take
    // over.
    expect(home.homeSortDatas.every(({ state }) => state === 'loaded')).toBe(true)
    expect(useSysStore().organizationSelect?.id).toBe(sales.id)
  },
)

it('nothing of a learner who signed out comes back with a late answer', async () => {
  const slow = hold('home-module')
  const load = openHome()
  await slow.asked()
  // Signing out ends the load as well: when the answer comes, `loadHome` is no longer current and
  // returns quietly, so `await load` doesn't reject.
  useLoginStore().REPLACE_STATE()
  slow.release()
  await load
  expect(useHomeStore()).toMatchObject({ homeSortDatas: [], homeBottomNavConfig: [], homeSelectCompony: '' })
})

it('a block that fails says so and keeps what it had; the slow one keeps nobody waiting', async () => {
  // '新课上架' needs this answer for its marks and stays 'loading', while '正在进行' is done without it.
  const slow = hold('rank-study')
  await openHome()
  await expect.poll(() => block('正在进行').state).toBe('loaded')
  expect(block('新课上架').state).toBe('loading')
  slow.release()
  await settled()

  trouble({ path: 'home-content', status: 500 })
  trouble({ path: 'course-info/front/find-by-ids', status: 500 })
  await reloadHome()
  await settled()
  // Further down, blocks are read when the learner comes near.
  await Promise.all([block('正在进行'), block('新课上架')].map(reloadBlock))
  await settled()
  // A failure changes the state alone; the five items of the earlier visit are still there.
  expect(block('正在进行')).toMatchObject({ state: 'failed', items: { length: 5 } })
  // One of the newest is gone and the marks can't be read: the list stands all the same.
  expect(block('新课上架').state).toBe('loaded')
  expect(names('新课上架')).toHaveLength(7)
  expect(names('新课上架')).toContain('年终盘点专题')

  // Tried again, it asks for its own items and for nothing else.
  backend().controls.calm()
  await reloadBlock(block('正在进行'))
  expect(block('正在进行').state).toBe('loaded')
  // Compares the `system` paths only, since looking up the single items asks other services too.
  expect((await settled()).filter((path) => path.startsWith('system'))).toEqual(['system/home-content'])
})

it('after a bad moment one tap brings every block and the menu, which also comes with the network', async () => {
  for (const path of ['home-content', 'rank-study', 'home-footer']) trouble({ path, status: 502 })
  await openHome()
  await settled()
  const home = useHomeStore()
  expect(home.homeSortDatas.filter(({ state }) => state === 'failed').length).toBeGreaterThan(1)

  backend().controls.calm()
  // Ends when the failed blocks and the footer have had their answers, so the store can be looked
  // at without `settled`. The footer is included because the menu is still empty.
  await reloadFailed()
  expect(home.homeSortDatas.every(({ state }) => state === 'loaded')).toBe(true)
  expect(home.homeBottomNavConfig.at(-1)).toMatchObject({ name: '我的' })

  home.homeBottomNavConfig = []
  // The home is fresh but has no menu, so the next `openHome` asks for the footer alone. That
  // fails once, and the further try waits about two seconds or for the network.
  trouble({ path: 'home-footer', status: 502, times: 1 })
  await openHome()
  root.isConnectNetwork = false
  // Vue gathers changes within a tick: without this pause, going to false and back to true would
  // look like no change.
  await nextTick()
  root.isConnectNetwork = true
  await expect.poll(() => home.homeBottomNavConfig.at(-1)).toMatchObject({ name: '我的' })
})

it('after a restart the last visit stands at once, and a failed load takes nothing away', async () => {
  await openHome()
  await settled()
  const { authorization } = useLoginStore()
  startApp()
  useLoginStore().$patch({ isLogin: true, authorization })
  const home = useHomeStore()
  expect(names('本月必修')).toHaveLength(4)

  trouble({ path: 'home-config/config', status: 500 })
  await expect(reloadHome()).rejects.toThrow()
  // The old blocks are still there to show, and those the failed load had set to 'loading' no
  // longer say so.
  expect(home.homeStatusLoad).toBe('blocks')
  expect(home.homeSortDatas.some(({ state }) => state === 'loading')).toBe(false)

  // A switch empties the store before it asks for the configuration. Unlike after the failed
  // reload, nothing is left to show, hence 'loadError'.
  await expect(switchHome(sales)).rejects.toThrow()
  expect(home.homeStatusLoad).toBe('loadError')
  backend().controls.calm()
  // Names no home, yet reaches `home-sales`: the failed switch had already stored the choice.
  await reloadHome()
  expect(home).toMatchObject({ homeConfig: 'home-sales', homeStatusLoad: 'blocks' })

  trouble({ path: 'skin-config', body: JSON.stringify({ styles: '{"title":"春节"}' }) })
  await reloadHome()
  // `reloadHome` reads the colours even for an unchanged configuration, but doesn't wait for them,
  // hence the poll.
  await expect.poll(() => home.homeSkinPeeler?.title).toBe('春节')
})

it('a later visit keeps what the last one has brought, until the learner comes near it', async () => {
  await openHome()
  await settled()
  // One second more than the 60 for which a home counts as fresh, so the next `openHome` loads.
  useHomeStore().homeLoadedAt -= 61_000
  await openHome()
  expect(await settled()).not.toContain('system/home-news')
  const news = useHomeStore().homeSortDatas.find(({ moduleCode }) => moduleCode === 'news')!
  // It stands below the first three blocks and has items to show, so its new ones wait for
  // `reloadBlock`.
  expect(news.state).toBe('kept')
  expect(news.items).not.toHaveLength(0)

  await reloadBlock(news)
  expect(await settled()).toContain('system/home-news')
  expect(news.state).toBe('loaded')
})

it('what had nothing to show the last time takes no place while it is read again', async () => {
  trouble({ path: 'home-advertisement', body: '[]' })
  trouble({ path: 'home-lecturer', status: 502 })
  await openHome()
  await settled()
  backend().controls.calm()
  // Loads again within the minute, because a failed block makes the home count as not fresh.
  await openHome()
  const blocks = (code: string): HomeBlock[] =>
    useHomeStore().homeSortDatas.filter(({ moduleCode }) => moduleCode === code)
  const banners = [...blocks('big-banner'), ...blocks('small-banner')]
  // The banners were read and found empty, which makes them 'kept' even on the first screen; the
  // lecturer block had failed and starts as 'loading'. These states can be seen because `openHome`
  // ends before the blocks have their items.
  expect([...banners, ...blocks('lecturer')].map(({ state }) => state)).toEqual(['kept', 'kept', 'loading'])
  // Nobody calls `reloadBlock` here: a block without items is read at once, even when it is
  // 'kept'.
  await expect.poll(() => banners.every(({ items }) => items.length)).toBe(true)
})

const firm = { id: firmId, name: 'Orvane学堂' }
/**
 * Chosen, but in no list: the visit then goes to the firm's own home, although `sales` is the one
 * on offer.
 */
const closed = { id: 'closed', name: '' }
it.each([
  { why: 'the last home of the list, by the rule', rule: '1', offered: [firm, sales], opens: sales.id },
  { why: 'the firm’s own home without the rule', rule: '0', offered: [firm, sales], opens: firmId },
  { why: 'the firm’s own home without a list', rule: '1', offered: [], opens: firmId },
  { why: 'the chosen home', rule: '0', offered: [firm, sales], chosen: sales, opens: sales.id },
  {
    why: 'the chosen home when the list can’t be read',
    rule: '0',
    offered: '',
    chosen: sales,
    opens: sales.id,
  },
  { why: 'another when the chosen one is gone', rule: '0', offered: [sales], chosen: closed, opens: firmId },
])('a visit opens $why', async ({ rule, offered, chosen = null, opens }) => {
  backend().demo.rules.set('DEFAULT_HOME_PAGE_CONFIGURATION', rule)
  // An empty list is truthy in JavaScript and goes out as a good answer with status 200; only the
  // row whose list can't be read gets the 500.
  trouble({ path: 'home-config/organization', body: JSON.stringify(offered), status: offered ? 200 : 500 })
  useSysStore().organizationSelect = chosen
  await openHome()
  expect(useHomeStore().homeSelectCompony).toBe(opens)
})

it('where organisations have numbers, the home of another one stands again at the next start', async () => {
  // The backend names the organisation by the number 7, the app by the text '7'. With `===` the
  // two are never equal, so ids must be turned into text before the chosen home is looked for.
  trouble({ path: 'home-config/organization', body: JSON.stringify([{ ...sales, id: 7 }]) })
  trouble({ path: 'home-config/config', body: JSON.stringify({ id: 'home-sales', organizationId: 7 }) })
  // The menu of the home page holds an address.
  await switchHome({ ...sales, id: '7' })
  await settled()
  startApp()
  const { company, sessions } = backend().demo
  const member = company.findMember(`learner+home${testNumber}`)!
  useLoginStore().$patch({ isLogin: true, authorization: `Bearer__${sessions.open(member)}` })
  await openHome()
  await settled()
  expect(useSysStore().organizationSelect?.id).toBe('7')
  expect(useHomeStore()).toMatchObject({ homeSelectCompony: '7', homeStatusLoad: 'blocks' })
})

it('who has been moved to another organisation leaves the home of the former one at once', async () => {
  useSysStore().organizationSelect = sales
  await openHome()
  await settled()
  startApp()
  const { company, sessions } = backend().demo
  const member = company.findMember(`learner+home${testNumber}`)!
  useLoginStore().$patch({ isLogin: true, authorization: `Bearer__${sessions.open(member)}` })
  expect(useHomeStore().homeSelectCompony).toBe(sales.id)

  trouble({ path: 'home-config/organization', body: JSON.stringify([firm]) })
  await openHome()
  // Leaving a withdrawn home starts another load that `openHome` doesn't wait for. So the id is
  // polled, and the rest is looked at after `settled`.
  await expect.poll(() => useHomeStore().homeSelectCompony).toBe(firmId)
  await settled()
  expect(useHomeStore()).toMatchObject({ homeConfig: 'home-firm', homeStatusLoad: 'blocks' })
  expect(useSysStore().organizationSelect?.id).toBe(firmId)
})

it('a guest sees the firm’s home without what needs a session', async () => {
  useLoginStore().REPLACE_STATE()
  setGlobal({})
  await openHome()
  const asked = await settled()
  expect(useHomeStore()).toMatchObject({ homeSelectCompony: firmId, homeStatusLoad: 'blocks' })
  // A guest's exams come from this path; for a signed-in learner it is `find-by-ids`, as the first
  // test counts.
  expect(asked).toContain('exam/exam/front/find-by-ids-old')
  // `openHome` calls `countWaiting` for guests too, so that must hold back by itself. The
  // recommended block is missing because `withRecommended` adds it only after a sign-in.
  expect(asked.filter((path) => /msg-count|recommend|home-config\/organization/.test(path))).toEqual([])
})

it.each([
  { reads: 'en', languageGroup: '1,2', config: 'home-firm-en' },
  { reads: 'en', languageGroup: '1', config: 'home-firm' },
  { reads: 'en', languageGroup: undefined, config: 'home-firm' },
] as const)('who reads $reads where $languageGroup is offered sees $config', async (example) => {
  language.value = example.reads
  const { languageGroup, config } = example
  // A row without a group stands for a rule that can't be read, which leads to the same home as a
  // language that isn't offered.
  if (languageGroup) backend().demo.rules.set('SETTING_LANGUAGE', { languageGroup })
  else trouble({ path: 'SETTING_LANGUAGE', status: 500 })
  await openHome()
  expect(useHomeStore().homeConfig).toBe(config)
})

it.each([
  { answer: 'has none', trouble: { status: 404 }, config: 'home-firm' },
  { answer: 'has none, and says nothing', trouble: { body: '' }, config: 'home-firm' },
  { answer: 'is down', trouble: { status: 500 }, config: '' },
])('who reads English where the platform $answer sees "$config"', async (example) => {
  language.value = 'en'
  backend().demo.rules.set('SETTING_LANGUAGE', { languageGroup: '1,2' })
  trouble({ path: 'language=2', ...example.trouble })
  // Rejects where the platform is down; caught, so that the store can still be looked at.
  await openHome().catch(() => undefined)
  // An edition that doesn't exist is replaced by `home-firm`; one that can't be read is not, and
  // the load fails.
  expect(useHomeStore().homeConfig).toBe(example.config)
  expect(language.value).toBe('en')
})

it('the footer menu leads to the app’s own tabs', () => {
  const entry = (url: string, sort: number, name = ''): FooterEntry => ({
    id: url,
    url,
    sort,
    name,
    show: 1,
    img: '',
  })
  // Sorts 4, 1, 2, 3 come back as 1, 2, 3, 4. The address `/x` is no tab: its name leads to
  // `/home/discovery`.
  const entries = [entry('/match/index', 4), entry('/home', 1), entry('/home/new', 2), entry('/x', 3, '发现')]
  // Has a name and is to be shown, but without a `url` it is left out: five entries give four
  // targets.
  entries.push({ id: 'unfinished', sort: 5, name: '商城', show: 1, img: '' } as FooterEntry)
  const targets = (isBusinessHome: boolean): unknown[] =>
    footerOf(entries, { configId: 'config', newsOrganizationId: 'firm', isBusinessHome }).map(
      ({ url, businessId, bool }) => [url, businessId, bool],
    )
  const others = [
    ['/home/discovery', undefined, undefined],
    ['/home/match/index', undefined, undefined],
  ]
  expect(targets(false)).toEqual([
    ['/home', undefined, undefined],
    ['/home/new', 'firm', undefined],
    ...others,
  ])
  // On a business unit's home the first tab stays with the unit, and the news entry carries the
  // configuration's id and `bool` in place of the firm's id.
  expect(targets(true)).toEqual([
    ['/business-home', undefined, undefined],
    ['/home/new', 'config', true],
    ...others,
  ])
})
