/*
 * Runs the download store and its queue against a fake phone, and checks which transfers the queue
 * asks for, from which byte, and what the list says afterwards. A test lists files with want() and
 * then plays the network through phone.last: arrive() brings bytes, succeed() or fail() ends the
 * transfer. The queue works through promises, so count() or rest() has to be awaited between such
 * steps, or phone.last may still be the transfer before. The queue object outlives a test, while
 * the store, localStorage and the phone are set up anew. Status 12 is a complete file, 11 one that
 * waits.
 */
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { effectScope, nextTick } from 'vue'
import { checkConnectNetwork } from '@/commons/phone/deviceState'
import { root, setGlobal } from '@/commons/root'
import type { Member } from '@/api/settings'
import { queue, useDownloadStore } from './download'
import { downloadKnowledge } from './downloadKnowledge'
import { itemIdOf, type NewDownload } from './downloadRecord'
import { FakePhone } from './fakePhone'
import { followDownloads } from './followDownloads'
import { commonState, transferState } from './transferState'

/**
 * Vitest lifts vi.mock above the imports, so what its factories read has to be created by
 * vi.hoisted.
 */
const answer = vi.hoisted(() => ({ toMobileData: true, questions: 0 }))
vi.mock('@/commons/messageBox', () => ({
  showMessageBox: () => {
    answer.questions += 1
    return Promise.resolve(answer.toMobileData)
  },
}))

/** Each day, the platform has another address for a file. */
const platform = vi.hoisted(() => ({ path: '', isSilent: false }))
// Three answers: none at all while isSilent, an address built from `path`, or a refusal when
// `path` is empty, in which case the record keeps the address it has.
vi.mock('@/api/files', () => ({
  fetchFile: (id: string) =>
    platform.isSilent
      ? new Promise(() => undefined)
      : platform.path
        ? Promise.resolve({ path: `https://a.bc/${id}/${platform.path}`, extention: 'pdf' })
        : Promise.reject(new Error('Refused')),
}))

let phone: FakePhone
const folder = 'file:///docs/download_files_lin'

beforeEach(() => {
  setActivePinia(createPinia())
  localStorage.clear()
  phone = new FakePhone()
  phone.start()
  Object.assign(answer, { toMobileData: true, questions: 0 })
  signIn('lin')
})
// stop() resolves once carryOut has measured the file a last time, so the phone may go only after
// it. It also clears what the queue has chosen or holds up, which would otherwise reach the next
// test.
afterEach(async () => {
  await queue.stop()
  delete window.phoneShell
  vi.useRealTimers()
})

function signIn(id: string): void {
  setGlobal({ currentUser: { id } as Member })
}

/** A file of 1000 bytes, and the key under which the list holds it. */
async function want(name: string, more: Partial<NewDownload> = {}, options = {}): Promise<string> {
  const file = { type: 'course', itemId: 'c1', childId: name, childName: name, resourceId: name } as const
  const url = `https://a.bc/${name}.pdf`
  await useDownloadStore().startDownload({ ...file, url, extention: 'pdf', total: 1000, ...more }, options)
  // The parts run together without a separator: want('a') gives courselinc1a. 'lin' is fixed, so
  // the result doesn't fit a file that is wanted under another id.
  return `${more.type ?? 'course'}lin${more.itemId ?? 'c1'}${more.childId ?? name}`
}

const record = (key: string) => useDownloadStore().downloadListInfo[key]
const fetched = (): string[] =>
  phone.transfers.map(({ source, startPos }) => `${source.slice(13)} ${startPos}`)
/**
 * Polls because bring awaits the size, the free space and the address before it starts a transfer.
 * It holds as soon as the number fits, so "no more than these" needs rest() first.
 */
const count = (transfers: number) => expect.poll(() => phone.transfers.length).toBe(transfers)
/** The phone has nothing more to do. */
const rest = () => expect.poll(() => queue.runningKey).toBe('')

it('one file after the other, and a deleted one stops nobody', async () => {
  const done = await want('done')
  await count(1)
  phone.last.arrive(1000)
  phone.last.succeed()
  await rest()
  // Another item than that of 'done': deleting a file takes along what is still to come of its own
  // item, and these two have to stay.
  const a = await want('a', { itemId: 'c2' })
  const b = await want('b', { itemId: 'c2' })
  await count(2)
  await useDownloadStore().REMOVE_ALL_INFO([done])
  // resume() lifts a halt but doesn't interrupt a running file, so b keeps its place and begins
  // when carryOut calls beginNext after a.
  expect(await useDownloadStore().resumeDownload(b)).toBe('waits')
  expect(phone.transfers).toHaveLength(2)

  phone.last.arrive(1000)
  phone.last.succeed()
  await count(3)
  expect(record(a)).toMatchObject({ status: 12, progress: 1000 })
  phone.last.arrive(1000)
  phone.last.succeed()
  await rest()
  expect(fetched()).toEqual(['done.pdf 0', 'a.pdf 0', 'b.pdf 0'])
  expect(phone.files).toEqual({ [`${folder}/a.pdf`]: 1000, [`${folder}/b.pdf`]: 1000 })
})

// Measured against a total of 1000: 400 bytes are continued at 400, 1000 are complete without a
// transfer, and 1200 can't be this file, so they are removed and it starts at 0.
it.each([
  { here: 'nothing', size: undefined, from: ['a.pdf 0'] },
  { here: 'a part', size: 400, from: ['a.pdf 400'] },
  { here: 'the whole file', size: 1000, from: [] },
  { here: 'a longer file', size: 1200, from: ['a.pdf 0'] },
])('with $here on the phone it fetches what is missing', async ({ size, from }) => {
  if (size) phone.files[`${folder}/a.pdf`] = size
  const key = await want('a')
  // count(0) would hold at once, before the queue has looked at the phone; the status shows that
  // it has.
  if (!from.length) await expect.poll(() => record(key)?.status).toBe(12)
  await count(from.length)
  expect(fetched()).toEqual(from)
})

it('a lost connection keeps what has come, and a cleaned phone begins anew', async () => {
  const key = await want('a')
  await count(1)
  phone.last.arrive(600)
  // The phone still has its network and is awake, so bring returns 'lost' and not 'held': the file
  // is halted and reported as failed.
  phone.last.fail()
  await rest()
  expect(record(key)).toMatchObject({ status: 11, progress: 600 })
  expect(useDownloadStore().failedkey).toEqual({ key })
  await useDownloadStore().resumeDownload(key)
  await count(2)
  phone.last.fail()
  await rest()
  // The record still says 600. bring measures the file again, finds 0 bytes and begins there; had
  // it believed the record, the first 600 bytes would be missing.
  phone.files = {}
  await useDownloadStore().resumeDownload(key)
  await count(3)
  expect(fetched()).toEqual(['a.pdf 0', 'a.pdf 600', 'a.pdf 0'])
})

it('what has come of a file goes on at its address of today, or at the old one where nobody tells', async () => {
  platform.path = 'a.pdf?day=1'
  const key = await want('a', { fileId: 'copy' })
  await count(1)
  phone.last.arrive(600)
  // The first round gets a new address and the second a refusal, so the third transfer repeats the
  // address of the second. Both go on at 600, since nothing more has arrived.
  for (const [at, path] of ['today.pdf?day=2', ''].entries()) {
    phone.last.fail()
    await rest()
    platform.path = path
    await useDownloadStore().resumeDownload(key)
    await count(at + 2)
  }
  phone.last.arrive(400)
  phone.last.succeed()
  await rest()
  expect(fetched()).toEqual(['copy/a.pdf?day=1 0', 'copy/today.pdf?day=2 600', 'copy/today.pdf?day=2 600'])
  // The file keeps its name on the phone although its address now says today.pdf; otherwise the
  // 600 bytes would not be found again.
  expect(phone.files).toEqual({ [`${folder}/a.pdf`]: 1000 })
})

it('a file whose address is still asked for can be paused, and the next one comes', async () => {
  platform.isSilent = true
  const silent = await want('a', { fileId: 'a' })
  const b = await want('b')
  // fetchFile never settles here. The pause gets through because interrupt() calls run.abort,
  // which at this point resolves the promise that bring waits on.
  await useDownloadStore().pauseDownload(silent)
  platform.isSilent = false
  await useDownloadStore().resumeDownload(b)
  await count(1)
  expect(fetched()).toEqual(['b.pdf 0'])
})

it('a file that nobody has measured is complete once it has arrived, and goes on until then', async () => {
  const key = await want('a', { total: 0 })
  await count(1)
  phone.last.arrive(600)
  await useDownloadStore().pauseDownload(key)
  // 600 bytes are there, but with a total of 0 their number can't tell whether the file is whole.
  expect(await useDownloadStore().findFile(key)).toBeNull()
  await useDownloadStore().resumeDownload(key)
  await count(2)
  phone.last.arrive(400)
  phone.last.succeed()
  await rest()
  expect(fetched()).toEqual(['a.pdf 0', 'a.pdf 600'])
  // The total comes from the phone: carryOut writes the measured size, 600 + 400, along with the
  // finished status.
  expect(record(key)).toMatchObject({ status: 12, total: 1000 })
  expect(await useDownloadStore().findFile(key)).toBe(`${folder}/a.pdf`)
})

it('a sign-in page in place of the file is no file', async () => {
  const key = await want('a')
  await count(1)
  phone.last.arrive(20)
  // The transfer reports success with 20 of 1000 bytes. bring compares sizes, removes the file and
  // returns 'refused', so a later attempt doesn't append to the page.
  phone.last.succeed()
  await rest()
  expect(record(key)).toMatchObject({ status: 11, progress: 0 })
  expect(phone.files).toEqual({})
  expect(useDownloadStore().failedkey).toEqual({ key })
})

it('what is refused or paused blocks nobody; without a network all wait', async () => {
  const a = await want('a')
  const b = await want('b')
  const c = await want('c')
  const d = await want('d')
  await useDownloadStore().pauseDownload(b)
  await count(1)
  phone.last.fail(1)
  await count(2)
  // Ends as 'lost', where fail(1) ended as 'refused'. After a refusal the next file gets its turn;
  // after a lost connection the queue holds, so d isn't tried.
  phone.last.fail(3)
  await rest()
  expect(fetched()).toEqual(['a.pdf 0', 'c.pdf 0'])
  expect(useDownloadStore().halted).toEqual({ [a]: 'failed', [b]: 'paused', [c]: 'lost' })
  expect(record(d)?.status).toBe(11)
})

it('a paused transfer ends quietly, also on a phone that does not tell', async () => {
  const key = await want('a')
  await count(1)
  phone.last.arrive(300)
  phone.tellsAborts = false
  // The fake clock has to run before the pause, or a timer that the pause starts would be a real
  // one and advancing would not end it.
  vi.useFakeTimers()
  const paused = useDownloadStore().pauseDownload(key)
  await vi.advanceTimersByTimeAsync(2000)
  await paused
  vi.useRealTimers()
  expect(record(key)).toMatchObject({ status: 11, progress: 300 })
  expect(useDownloadStore().failedkey).toBeNull()

  // Its late word must not make way for a second transfer.
  const b = await want('b')
  await count(2)
  // Belongs to the first transfer, whose run is over. If it ended the present run, b would count
  // as done with and a second transfer could start beside it.
  phone.transfers[0]!.fail(4)
  expect(await useDownloadStore().resumeDownload(key)).toBe('waits')
  expect(queue.runningKey).toBe(b)
  expect(phone.transfers).toHaveLength(2)
})

it.each(['another one', 'the same one'])(
  '%s that is chosen while a paused transfer ends begins',
  async (which) => {
    const a = await want('a')
    const b = await want('b')
    await count(1)
    // Not awaited yet, as the choice has to come while the old run is ending. stop() clears
    // `chosen` before it waits, so a choice made after that survives, and carryOut resumes it.
    const paused = useDownloadStore().pauseDownload(a)
    expect(await useDownloadStore().resumeDownload(which === 'another one' ? b : a)).toBe('runs')
    await paused
    await count(2)
    expect(phone.last.source).toContain(which === 'another one' ? 'b.pdf' : 'a.pdf')
  },
)

it('a book that somebody waits for comes before the others, which then go on', async () => {
  await want('a')
  const b = await want('b')
  await want('c')
  const book = await want('book')
  await count(1)
  phone.last.arrive(400)
  queue.hurry(book)
  // Transfer 2 is the book, with 1000 bytes to come, and transfer 3 is a again, with 1000 - 400 =
  // 600. The list order decides after the book, hence a before b.
  for (const transfers of [2, 3]) {
    await count(transfers)
    phone.last.arrive(1000 - phone.last.startPos)
    phone.last.succeed()
  }
  await count(4)
  expect(fetched()).toEqual(['a.pdf 0', 'book.pdf 0', 'a.pdf 400', 'b.pdf 0'])
  expect(queue.runningKey).toBe(b)
})

it('a double tap on a file is one question, and both taps hear the answer', async () => {
  answer.toMobileData = false
  // 'unknown' is a network that isn't Wi-Fi, so the learner is asked before a file comes over it.
  phone.connection = 'unknown'
  const file = { type: 'course', itemId: 'c1', childId: 'a', childName: 'a', resourceId: 'a' } as const
  const choose = (): Promise<boolean> =>
    useDownloadStore().startDownload({ ...file, url: 'https://a.bc/a.pdf', extention: 'pdf', total: 1000 })
  // Both calls are made before either is awaited, so the second meets the open question of the
  // first.
  expect(await Promise.all([choose(), choose()])).toEqual([false, false])
  expect(answer.questions).toBe(1)
})

it('mobile data is used for what the learner has agreed to, and no longer than until Wi-Fi is left again', async () => {
  await want('a')
  const b = await want('b')
  await count(1)
  // Both files were wanted over Wi-Fi, so neither has an agreement for mobile data. a may finish,
  // but beginNext passes over b and holds the queue.
  phone.connection = 'unknown'
  phone.last.arrive(1000)
  phone.last.succeed()
  await rest()
  expect(fetched()).toEqual(['a.pdf 0'])

  answer.toMobileData = false
  expect(await useDownloadStore().resumeDownload(b)).toBe('declined')
  await want('declined')
  expect(Object.keys(useDownloadStore().downloadListInfo)).toHaveLength(2)
  answer.toMobileData = true
  expect(await useDownloadStore().resumeDownload(b)).toBe('runs')
  await count(2)
  // One question each for the declined resume, the declined new file and the resume that was
  // agreed to.
  expect(answer.questions).toBe(3)

  await queue.leaveWifi()
  expect(record(b)?.status).toBe(11)
  // With this setting suits() accepts b without an agreement. The resume asks nothing, and
  // leaveWifi, which forgets agreements and stops the transfer, begins b again at once.
  localStorage.setItem('lin_setting_allow_wifi_download', 'true')
  await useDownloadStore().resumeDownload(b)
  await count(3)
  await queue.leaveWifi()
  await count(4)
  expect(answer.questions).toBe(3)
})

it('over mobile data that the learner has agreed to, a file comes without a second question and waits for no Wi-Fi', async () => {
  phone.connection = 'unknown'
  const a = await want('a')
  const b = await want('b')
  await count(1)
  expect(await useDownloadStore().resumeDownload(a)).toBe('runs')
  expect(answer.questions).toBe(2)

  phone.last.fail()
  await rest()
  // b has its own agreement, so suits() is true and waitsFor says 'learner'. Without the agreement
  // it would say 'wifi'.
  expect([a, b].map(transferState)).toEqual(['failed', 'learner'])
})

it('downloads go on when Wi-Fi is back and when the running one is deleted, but for paused ones', async () => {
  const a = await want('a')
  const b = await want('b')
  // Lies in another item, so that it is still listed when a is deleted at the end.
  await want('c', { itemId: 'c2' })
  await useDownloadStore().pauseDownload(b)
  await count(1)
  phone.last.arrive(400)
  phone.connection = 'none'
  await queue.leaveWifi()
  // Without a network beginNext finds nothing it may fetch. It keeps the queue held up, which lets
  // the next goOn() begin.
  queue.goOn()
  expect(record(a)).toMatchObject({ status: 11, progress: 400 })

  phone.connection = 'wifi'
  queue.goOn()
  await count(2)
  // The transfer may notice before the phone does.
  phone.connection = 'none'
  // mayFetch asks the phone anew and finds no network, so this ends as 'held': no halt and no
  // failure, unlike the same break over Wi-Fi further down.
  phone.last.fail()
  await rest()
  expect(useDownloadStore().failedkey).toBeNull()

  phone.connection = 'wifi'
  queue.goOn()
  await count(3)
  phone.last.fail()
  await rest()
  phone.connection = 'none'
  // Nothing runs, yet the answer is true, because the file whose connection was lost may not come
  // over the present network. Its halt stays until goOn() finds a network.
  expect(await queue.leaveWifi()).toBe(true)
  queue.goOn()
  expect(transferState(a)).toBe('failed')

  phone.connection = 'wifi'
  queue.goOn()
  await count(4)
  // a is running, so remove() stops it, takes its file away and then calls beginNext, which
  // reaches c.
  await useDownloadStore().REMOVE_ALL_INFO([a])
  await count(5)
  expect(fetched().slice(1)).toEqual(['a.pdf 400', 'a.pdf 400', 'a.pdf 400', 'c.pdf 0'])
})

it.each([
  ['while it sleeps', true],
  ['seconds after it was taken up', false],
])('what the sleep of a phone cuts off goes on, told %s', async (_when, isToldAsleep) => {
  const following = effectScope()
  following.run(followDownloads)
  const key = await want('a')
  await count(1)
  phone.last.arrive(400)
  vi.useFakeTimers()
  root.isResume = false
  if (isToldAsleep) {
    phone.last.fail()
    // bring looks again after each 2000 ms and waits on while the phone sleeps, so a minute brings
    // no second transfer.
    await vi.advanceTimersByTimeAsync(60_000)
    expect(phone.transfers).toHaveLength(1)
  }
  root.isResume = true
  document.dispatchEvent(new Event('resume'))
  // isResume is true again by now, so only mayBeCut, set when the phone was taken up, tells this
  // break from an ordinary one. Without it the file would end as 'lost'.
  if (!isToldAsleep) phone.last.fail()
  await vi.advanceTimersByTimeAsync(2000)
  vi.useRealTimers()
  await count(2)
  expect(fetched()).toEqual(['a.pdf 0', 'a.pdf 400'])
  expect(useDownloadStore().failedkey).toBeNull()

  // What breaks off while the learner looks on waits for them.
  phone.last.fail()
  await rest()
  // bring set mayBeCut back to false before it tried again, so one waking excuses one break and
  // not the next.
  expect(transferState(key)).toBe('failed')
  following.stop()
})

it.each([
  {
    when: 'in the dark, before the phone knows of the tunnel',
    isDark: true,
    networks: ['none', 'unknown'] as const,
  },
  { when: 'after the phone has found Wi-Fi', isDark: false, networks: ['wifi'] as const },
])('over mobile data, what breaks off $when goes on by itself', async ({ isDark, networks }) => {
  phone.connection = 'unknown'
  // Tells root of the network before followDownloads starts, so that the first change it sees is
  // one that the test makes.
  checkConnectNetwork()
  const following = effectScope()
  following.run(followDownloads)
  await want('a')
  await count(1)
  phone.last.arrive(400)
  vi.useFakeTimers()
  root.isResume = !isDark
  if (isDark) phone.last.fail()
  for (const network of networks) {
    await vi.advanceTimersByTimeAsync(1000)
    phone.connection = network
    checkConnectNetwork()
  }
  // Vue runs watchers after the current step by default; the news of the network has to reach the
  // queue before the transfer breaks off.
  await nextTick()
  if (!isDark) phone.last.fail()
  await vi.advanceTimersByTimeAsync(2000)
  vi.useRealTimers()
  // beforeEach doesn't reset root, so a phone left asleep here would change how later tests end.
  root.isResume = true
  await count(2)
  expect(fetched()).toEqual(['a.pdf 0', 'a.pdf 400'])
  following.stop()
})

it('after "pause all", one tap goes on with all but what was paused before', async () => {
  const a = await want('a')
  const b = await want('b')
  await want('c')
  await useDownloadStore().pauseDownload(b)
  await count(1)
  // Halts a and c as 'pausedWithAll', whereas b keeps its own 'paused'. d is wanted afterwards and
  // isn't halted, so it runs alone.
  expect(await useDownloadStore().pauseAllDownload()).toBe(true)
  await want('d')
  await count(2)
  phone.last.arrive(1000)
  phone.last.succeed()
  await rest()
  expect(fetched()).toEqual(['a.pdf 0', 'd.pdf 0'])

  // Going on with a also frees c, which was halted with it, and leaves b where it was.
  await useDownloadStore().resumeDownload(a)
  for (const transfers of [3, 4]) {
    await count(transfers)
    phone.last.arrive(1000)
    phone.last.succeed()
  }
  await rest()
  expect(fetched().slice(2)).toEqual(['a.pdf 0', 'c.pdf 0'])
})

it('files that the phone has no room for are not begun, and one tap goes on with all of them', async () => {
  // One byte short of 1000. Each file ends as 'full' and the queue goes on to the next, so the
  // failure reported last is that of c.
  phone.freeBytes = 999
  const key = await want('a')
  const other = await want('c')
  await expect.poll(() => useDownloadStore().failedkey).toEqual({ key: other })
  expect(phone.transfers).toEqual([])
  expect(record(key)?.status).toBe(11)
  expect(useDownloadStore().halted).toEqual({ [key]: 'full', [other]: 'full' })

  const pay = vi.fn(() => Promise.resolve())
  // The lack of room is found before pay is called, so nothing is paid for a file that can't come.
  await expect(want('b', {}, { pay })).rejects.toThrow('手机空间不足')
  expect(pay).not.toHaveBeenCalled()

  phone.freeBytes = Infinity
  // c was chosen and comes first; a follows because this one tap lifts its 'full' as well.
  await useDownloadStore().resumeDownload(other)
  await count(1)
  phone.last.arrive(1000)
  phone.last.succeed()
  await count(2)
  expect(fetched()).toEqual(['c.pdf 0', 'a.pdf 0'])
})

it('a file that is deleted while it arrives leaves nothing behind', async () => {
  const key = await want('a')
  await count(1)
  phone.last.arrive(500)
  // remove() waits for the transfer to end before it deletes the file; in the other order a last
  // write could bring it back. carryOut then finds no record and writes no status.
  await useDownloadStore().REMOVE_ALL_INFO([key])
  expect(phone.files).toEqual({})
  expect(localStorage.getItem('downloadInfo')).toBe('{}')
  await want('a')
  await count(2)
  expect(fetched()[1]).toBe('a.pdf 0')
})

it('what is still to come of a course goes with what is here, but not the other way round, nor another course', async () => {
  for (const name of [1, 5]) phone.files[`${folder}/${name}.pdf`] = 1000
  // Items 2 and 23 give the keys courselin21 and courselin235. Both begin with courselin2, so
  // telling courses apart by the start of a key would take the wrong files.
  await want('1', { itemId: '2' })
  const here = await want('5', { itemId: '23' })
  await rest()
  const remove = async (key: string): Promise<string[]> => {
    await want('6', { itemId: '23' })
    await useDownloadStore().REMOVE_ALL_INFO([key])
    return Object.keys(useDownloadStore().downloadListInfo)
  }
  // Deleting the waiting file 6 leaves the finished 5 alone. The next call lists 6 again and
  // deletes 5, and then 6 goes with it.
  expect(await remove('courselin236')).toEqual(['courselin21', here])
  expect(await remove(here)).toEqual(['courselin21'])
})

it('two files of one name lie apart; the same file of two courses is one', async () => {
  const done = async (): Promise<void> => {
    phone.last.arrive(1000)
    phone.last.succeed()
    await rest()
  }
  await want('a')
  await count(1)
  await done()
  // Its address also ends in a.pdf, a name that is taken by another file, so it is stored as
  // b_a.pdf.
  await want('b', { url: 'https://other.bc/a.pdf?v=2' })
  await count(2)
  await done()
  const again = await want('a', { itemId: 'c2' })
  await rest()
  expect(phone.transfers).toHaveLength(2)
  // The first course still lists a.pdf, so just the entry goes and the file stays.
  await useDownloadStore().REMOVE_ALL_INFO([again])
  expect(phone.files).toEqual({ [`${folder}/a.pdf`]: 1000, [`${folder}/b_a.pdf`]: 1000 })
})

it('only files of whoever is signed in are fetched', async () => {
  await want('a')
  await want('b')
  await count(1)
  // followDownloads isn't running here, so a may finish. b stays unfetched because waiting() lists
  // the files of the present user alone.
  signIn('zhou')
  phone.last.arrive(1000)
  phone.last.succeed()
  await rest()
  expect(phone.transfers).toHaveLength(1)
})

it('what is under way ends with its learner, and keeps what has come', async () => {
  const following = effectScope()
  following.run(followDownloads)
  const key = await want('a')
  await count(1)
  phone.last.arrive(400)
  signIn('zhou')
  await nextTick()
  await rest()
  expect(record(key)).toMatchObject({ status: 11, progress: 400 })
  expect(useDownloadStore().failedkey).toBeNull()
  following.stop()
})

it('what failed says so among files that wait, and goes on when it is chosen again', async () => {
  const a = await want('a')
  const b = await want('b')
  expect([transferState(b), commonState([b, a])]).toEqual(['turn', 'runs'])
  await count(1)
  phone.last.arrive(400)
  phone.last.fail()
  await rest()
  // A lost connection holds the queue, but Wi-Fi suits b, so it waits for the learner and not for
  // a network.
  expect([a, b].map(transferState)).toEqual(['failed', 'learner'])

  // An earlier release had listed it, with an address alone.
  platform.path = 'a.pdf?day=2'
  // Wanting a listed file again lifts its halt and gives it the new address, and the 400 bytes on
  // the phone are still used.
  await want('a', { fileId: 'copy' }, { mobileData: 'agreed' })
  await count(2)
  expect(fetched()).toEqual(['a.pdf 0', 'copy/a.pdf?day=2 400'])
  expect([a, b].map(transferState)).toEqual(['runs', 'turn'])
})

it('a hundred reports in a second are one write at most, and a restart knows what is there', async () => {
  const key = await want('a')
  await count(1)
  const write = vi.spyOn(Storage.prototype, 'setItem')
  for (let report = 0; report < 100; report += 1) phone.last.arrive(1)
  // Progress may be stored late, so the list in localStorage can lag behind the phone; a write for
  // each report would make 100.
  expect(write.mock.calls.filter(([name]) => name === 'downloadInfo').length).toBeLessThanOrEqual(1)
  write.mockRestore()
  useDownloadStore().$reset()
  useDownloadStore().getDBDownloadInfo()
  // $reset has emptied the list in memory. It is read back from localStorage, and the progress has
  // to match the 100 bytes that have arrived.
  await expect.poll(() => record(key)).toMatchObject({ status: 11, total: 1000, progress: 100 })
})

it('whoever chooses an item of the knowledge base again that failed gets it, and pays no second time', async () => {
  const item = { id: 'c1', resourceId: 'a', name: 'a', type: 3 as const, fileType: 'pdf' }
  const key = await want('a', { type: 'knowledge' })
  await count(1)
  phone.last.fail(1)
  await rest()
  const pay = vi.fn(() => Promise.resolve())
  // Id and resourceId lead to the entry that want() made. As it is still listed, the item counts
  // as paid for and is resumed.
  await downloadKnowledge(item, pay)
  await count(2)
  expect(transferState(key)).toBe('runs')
  expect(pay).not.toHaveBeenCalled()
})

it('a file knows its item, also where the platform numbers people and items', async () => {
  // The casts pass numbers where the types promise strings. itemIdOf has to give '5' as a string
  // all the same.
  const [userId, itemId] = [17, 5] as unknown as string[]
  signIn(userId!)
  await want('a', { type: 'knowledge', itemId })
  expect(Object.values(useDownloadStore().downloadListInfo).map(itemIdOf)).toEqual(['5'])
})

it('what is to be paid is paid once, and only for a file that is listed then', async () => {
  const pay = vi.fn(() => Promise.resolve())
  // The second call starts while the first is still under way, so both have to share one payment.
  await Promise.all([want('a', {}, { pay }), want('a', {}, { pay })])
  expect(pay).toHaveBeenCalledOnce()
  const refused = vi.fn(() => Promise.reject(new Error('Too few points')))
  await expect(want('b', {}, { pay: refused })).rejects.toThrow('Too few points')
  // A refused payment rejects the call before b is listed; otherwise the queue could fetch a file
  // that nobody has paid for.
  expect(Object.keys(useDownloadStore().downloadListInfo)).toEqual(['courselinc1a'])
  expect(root.loaded).toBe(false)
})
