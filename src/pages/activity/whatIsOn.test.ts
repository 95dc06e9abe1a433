/*
 * Checks the two readers and the stretches against a faked platform: the order of rows, portions
 * of twenty, paging, and what happens when a kind fails, hangs or answers late. Each test fills
 * the platform by phase and kind, then calls a reader, often several times, since it keeps its
 * pages and waiting rows between calls. Trouble is laid over the answer that `thePlatformHas` has
 * set, so that comes first. The clock is faked, so slow answers arrive only when a test moves the
 * timers on.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { fetchActivities, type Activity, type ActivityKind, type ActivityPhase } from '@/api/activity'
import { readRule } from '@/commons/firmRule'
import { wait } from '@/commons/time/wait'
import { pastActivities, recentActivities, stretchesOf } from './whatIsOn'

// Only `fetchActivities` is replaced. `activityKinds` stays the real list, so a reader asks for
// each real kind.
vi.mock('@/api/activity', async (original) => ({ ...(await original()), fetchActivities: vi.fn() }))
vi.mock('@/commons/firmRule', () => ({ readRule: vi.fn() }))

const at = (time: string): number => new Date(`2026/03/05 ${time}`).getTime()
const day = 24 * 3600 * 1000

beforeEach(() => {
  localStorage.clear()
  vi.mocked(readRule).mockResolvedValue({ value: {} })
  // Ten minutes before midnight: 23:55 is still today, while 00:10 plus one day is tomorrow,
  // though only twenty minutes off.
  vi.useFakeTimers({ now: at('23:50') })
  // Drops recorded calls and queued rejections too, so each test counts its requests from zero.
  vi.mocked(fetchActivities).mockReset()
})
afterEach(() => vi.useRealTimers())

type Pages = Partial<Record<`${ActivityPhase} ${ActivityKind}`, (Partial<Activity> | null)[][]>>

/** What the platform has of each kind, page by page; what was withdrawn is an empty entry. */
function thePlatformHas(pages: Pages): void {
  vi.mocked(fetchActivities).mockImplementation((kind, phase, { page }) => {
    // Pages count from 1. A list that isn't given, or a page past its last, has no rows.
    const rows = pages[`${phase} ${kind}`]?.[page - 1] ?? []
    // `delivered` still counts the empty entries, because the reader goes by it to tell whether a
    // page was full.
    const items = rows.filter((row) => row !== null)
    return Promise.resolve({
      items: items.map((row) => ({ id: '', targetId: '', kind, name: '', ...row })),
      delivered: rows.length,
    })
  })
}

const names = (rows: Activity[]): string => rows.map(({ name }) => name).join(' ')

it('what runs comes first, then what begins today and tomorrow by the hour, then the rest', async () => {
  thePlatformHas({
    'processing exam': [[{ name: 'old', startTime: 1 }]],
    'processing live': [[{ name: 'new', startTime: 2 }]],
    'soon exam': [
      [
        { name: 'later', startTime: at('00:10') + 2 * day },
        { name: 'tomorrow', startTime: at('00:10') + day },
      ],
    ],
    'soon class': [[{ name: 'undated' }, { name: 'tonight', startTime: at('23:55') }]],
    'soon research': [[{ name: 'too', startTime: at('00:10') + day }]],
  })
  // The same reader serves all three calls: the second finds what runs read to its end and goes on
  // to what comes.
  const readOn = recentActivities()
  const running = await readOn()
  const coming = await readOn()

  expect(names(running)).toBe('new old')
  // A missing start counts as 0, so `undated` stands before `later` within `comeUp`.
  expect(names(coming)).toBe('tonight tomorrow too undated later')
  expect(stretchesOf([...running, ...coming])).toEqual([
    { group: 'inProgress', count: 2 },
    { group: at('23:55'), count: 1 },
    { group: at('00:10') + day, count: 2 },
    { group: 'comeUp', count: 2 },
  ])
  expect(await readOn()).toEqual([])
})

it('long lists come twenty by twenty, and only what may have more is asked again', async () => {
  const exams = Array.from({ length: 51 }, (_, index) => ({ name: `${index}`, endTime: 100 - index }))
  thePlatformHas({
    'review exam': [[null, ...exams.slice(0, 49)], exams.slice(49)],
    'review live': [[{ name: 'live' }]],
  })
  const readOn = pastActivities()
  const lengths = [(await readOn()).length]
  // Rows are still at hand: a failure now costs the learner nothing.
  vi.mocked(fetchActivities).mockRejectedValueOnce(new Error('offline'))
  for (let rows = await readOn(); rows.length; rows = await readOn()) lengths.push(rows.length)
  // 51 exams and one live make 52 rows. The failed second call still gives 20 of the 30 rows
  // waiting; the third gives the other 10 and the 2 from page two.
  expect(lengths).toEqual([20, 20, 12])
  // Five kinds once, then page two of the exams twice, failing and answered. With its empty entry
  // page one holds 50, a full page, so more is asked for.
  expect(fetchActivities).toHaveBeenCalledTimes(5 + 2)
})

it('while one kind can’t be read, what is coming up shows all the same, and the failure is told at the end', async () => {
  thePlatformHas({ 'processing exam': [[{ name: 'exam' }]], 'soon exam': [[{ name: 'next' }]] })
  const answer = vi.mocked(fetchActivities).getMockImplementation()!
  let isDown = true
  vi.mocked(fetchActivities).mockImplementation((kind, ...rest) =>
    kind === 'live' && isDown ? Promise.reject(new Error('down')) : answer(kind, ...rest),
  )
  const readOn = recentActivities()
  expect([names(await readOn()), names(await readOn())]).toEqual(['exam', 'next'])
  // The calls before had rows to give, so the failures of `live` were not thrown. Now neither
  // phase has a row left, and the first failure comes out.
  await expect(readOn()).rejects.toThrow('down')
  isDown = false
  expect(await readOn()).toEqual([])
})

it('one kind that hangs holds back none of the others', async () => {
  thePlatformHas({ 'processing exam': [[{ name: 'exam' }]] })
  const answer = vi.mocked(fetchActivities).getMockImplementation()!
  vi.mocked(fetchActivities).mockImplementation((kind, ...rest) =>
    kind === 'live' ? new Promise(() => undefined) : answer(kind, ...rest),
  )
  // Not awaited yet: the clock stands still until the timers are moved on, and `live` never
  // answers.
  const rows = recentActivities()()
  await vi.advanceTimersByTimeAsync(5000)
  expect(names(await rows)).toBe('exam')
})

it('on a slow network all kinds come together, each from where the firm has it', async () => {
  thePlatformHas({
    'processing exam': [[{ name: 'exam', startTime: 2 }]],
    'processing outsideActivity': [[{ name: 'outside', startTime: 1 }]],
  })
  const answer = vi.mocked(fetchActivities).getMockImplementation()!
  vi.mocked(fetchActivities).mockImplementation((kind, ...rest) =>
    wait(kind === 'exam' ? 6000 : 2000).then(() => answer(kind, ...rest)),
  )
  // The rule takes 4 seconds and the list of `outsideActivity` 2 more, so it comes about when the
  // exams do, after 6.
  vi.mocked(readRule).mockReturnValue(wait(4000).then(() => ({ value: { platform: '1' } })))
  const rows = recentActivities()()
  await vi.advanceTimersByTimeAsync(10_000)
  expect(names(await rows)).toBe('exam outside')
  const { config } = vi.mocked(fetchActivities).mock.calls.find(([kind]) => kind === 'outsideActivity')![2]
  expect(config.platform).toBe('1')
})

it('a kind that fails leaves the others standing; where all fail, the same rows can be asked for again', async () => {
  thePlatformHas({ 'review exam': [[{ name: 'exam' }]] })
  // Used up by whichever kind asks first; the others get the usual answer.
  vi.mocked(fetchActivities).mockRejectedValueOnce(new Error('offline'))
  expect(names(await pastActivities()())).toBe('exam')

  const readOn = pastActivities()
  // One rejection for each kind leaves no row waiting, so the reader throws. It keeps page 1 for
  // all of them, which is why the next call finds the exam.
  for (let kind = 0; kind < 5; kind += 1)
    vi.mocked(fetchActivities).mockRejectedValueOnce(new Error('offline'))
  await expect(readOn()).rejects.toThrow('offline')
  expect(names(await readOn())).toBe('exam')
})

it('what hangs since the network went is read once more, and its late answer takes nothing away', async () => {
  const coming = Array.from({ length: 21 }, (_, index) => ({ name: `${index}`, startTime: at('23:55') }))
  thePlatformHas({ 'processing exam': [[{ name: 'running' }]], 'soon exam': [coming] })
  const answer = vi.mocked(fetchActivities).getMockImplementation()!
  const readOn = recentActivities()
  expect(names(await readOn())).toBe('running')

  let arrive = (): void => undefined
  const network = new Promise<void>((resolve) => (arrive = resolve))
  vi.mocked(fetchActivities).mockImplementation((...asked) => network.then(() => answer(...asked)))
  const hanging = readOn()
  // Lets the read get as far as its requests, which hang on `network`; requests made after this
  // get the quick answer.
  await vi.advanceTimersByTimeAsync(1000)
  vi.mocked(fetchActivities).mockImplementation(answer)
  const rows = await readOn()
  arrive()
  await hanging
  // The late answer holds the same 21 rows. If it were added, rows would come twice; if it took
  // its portion, 20 would be missing here.
  expect([...rows, ...(await readOn())]).toHaveLength(21)
  expect(await readOn()).toEqual([])
})
