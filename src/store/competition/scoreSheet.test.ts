/*
 * Drives ScoreSheet against the demo backend and reads from the backend's list of requests what
 * was sent, in which order and with which score. A test usually opens a sheet for the same visit,
 * answers it, causes some trouble and submits. Drafts are kept in a Map that nothing here empties,
 * so a sign-in comes before each test. Scores count in hundredths: 10000 is a hundred points.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { juryMarkScore, scoreSubmit } from '@/api/competition/jury'
import { setGlobal, type GlobalRecord } from '@/commons/root'
import { useDemoBackend } from '../../../tests/demoBackend'
import { ScoreSheet } from './scoreSheet'
import { answerRecords, isRequired, placesOf } from './scoreTable'

/**
 * vi.mock is moved above the imports, so the Map that its factory uses has to be hoisted as well.
 */
const kept = vi.hoisted(() => new Map<string, string>())
vi.mock('@/commons/storage/keptValues', () => ({
  // Reading through JSON gives a copy, so nobody changes a kept value by accident. A missing key
  // comes out as undefined.
  keptValue: async (key: string) => JSON.parse(kept.get(key) ?? 'null') ?? undefined,
  changeKept: async (key: string, change: (value: unknown) => unknown) =>
    void kept.set(key, JSON.stringify(change(JSON.parse(kept.get(key) ?? 'null') ?? undefined))),
}))

const { backend, signInColleague } = useDemoBackend()
const signIn = (): void =>
  setGlobal({ currentUser: signInColleague() as unknown as GlobalRecord['currentUser'] })
const visit = {
  id: 'works-returns',
  tabId: 'table-lessons',
  processWorksId: 'works-returns-entry-2',
  isFirst: true,
}

beforeEach(signIn)

/** A table with the best answer everywhere: a hundred points. */
async function filled(): Promise<ScoreSheet> {
  const sheet = await ScoreSheet.open(visit)
  for (const at of placesOf(sheet.table).filter(isRequired)) sheet.answer(at.place.id, '0')
  return sheet
}

/** What the platform got: how, and with which score. */
const received = (): string[] =>
  backend()
    .controls.received()
    .filter(({ url }) => /scoreSubmit|mark-score/.test(url))
    .map(({ method, url }) => `${method} ${/scoreSubmit|[?&]score=\d+/.exec(url)}`)

it('answers that the platform has taken are not sent again with a score that it has not', async () => {
  const sheet = await filled()
  backend().controls.trouble({ path: 'mark-score', status: 500, times: 1 })
  await expect(sheet.submit()).rejects.toThrow()

  // The judge looks at the work once more.
  const reopened = await ScoreSheet.open(visit)
  // The draft still holds the total in `taken` for the same records, so submit skips handIn and
  // repeats only the score.
  await reopened.submit()
  expect(received()).toEqual(['POST scoreSubmit', 'GET &score=10000', 'GET &score=10000'])
})

it('changed in between, they take the place of the first ones', async () => {
  const sheet = await filled()
  backend().controls.trouble({ path: 'mark-score', status: 500, times: 1 })
  await expect(sheet.submit()).rejects.toThrow()
  // Other records make the total in `taken` outdated. That there is one still tells findKnown to
  // look for the filled table, whose id makes the second submission a PUT.
  sheet.answer('table-topic', '1')
  await sheet.submit()
  expect(received()).toEqual(['POST scoreSubmit', 'GET &score=10000', 'PUT scoreSubmit', 'GET &score=9700'])
})

it.each(['scoreSubmit', 'mark-score'])(
  'what %s has done counts once, though its answer was lost',
  async (path) => {
    const sheet = await filled()
    backend().controls.trouble({ path, cut: 'answer', times: 1 })
    await sheet.submit()
    // When the answer to scoreSubmit is lost, hasArrived finds the table's id but no total, so a
    // PUT follows to get one. Only a second POST would make a second table.
    expect(received().filter((request) => request === 'POST scoreSubmit')).toHaveLength(1)
    expect(received().filter((request) => request.startsWith('GET'))).toEqual(['GET &score=10000'])
  },
)

/** The same judge gives the middle answer everywhere, on a phone that this one knows nothing of. */
async function scoreElsewhere({ table }: ScoreSheet): Promise<void> {
  const { id: businessId, tabId, processWorksId } = visit
  const answers = Object.fromEntries(placesOf(table).map(({ place }) => [place.id, '1']))
  const { score } = await scoreSubmit({
    researchQuestionaryId: tabId,
    researchAnswerRecords: answerRecords(table, answers),
    businessId,
    id: '',
  })
  await juryMarkScore({ processWorksId, score })
}

it('a table that the judge has filled in elsewhere meanwhile is changed, and no second one made', async () => {
  const sheet = await filled()
  // The sheet was opened before this, so its table has no id. On submit, the score in the work's
  // details leads findKnown to the other table.
  await scoreElsewhere(sheet)
  await sheet.submit()
  expect(received()).toEqual(['POST scoreSubmit', 'GET &score=6900', 'PUT scoreSubmit', 'GET &score=10000'])
})

it('the next judge on the same phone begins a table of their own', async () => {
  await (await filled()).submit()
  signIn()
  await (await filled()).submit()
  const urls = backend()
    .controls.received()
    .map(({ url }) => url)
  // Only a first visit sends this note. If the second judge were taken for the first, the
  // delivered score would turn the visit into a change and leave one note.
  expect(urls.filter((url) => url.includes('submitFirst'))).toHaveLength(2)
})

it('what was begun here and finished elsewhere shows as it was finished', async () => {
  await scoreElsewhere(await filled())
  // The draft was begun with `changes` empty. The table now has an id, so open drops the '0'
  // answers kept here.
  const { answers } = await ScoreSheet.open({ ...visit, isFirst: false })
  expect(new Set(Object.values(answers))).toEqual(new Set(['1']))
})

it('what a gateway refuses on the way is no blank table', async () => {
  await scoreElsewhere(await filled())
  backend().controls.trouble({ path: 'editTableInfo', status: 403, body: '{}', times: 1 })
  await expect(ScoreSheet.open({ ...visit, isFirst: false })).rejects.toThrow()
})

it('opened by its address alone, a table finds where its score belongs', async () => {
  const sheet = await ScoreSheet.open({ ...visit, processWorksId: '', isFirst: false })
  for (const at of placesOf(sheet.table).filter(isRequired)) sheet.answer(at.place.id, '0')
  await sheet.submit()
  const { url } = backend()
    .controls.received()
    .findLast(({ url }) => url.includes('mark-score'))!
  // The closing & keeps a longer id with the same beginning from matching.
  expect(url).toContain(`processWorksId=${visit.processWorksId}&`)
})

it('a remark that was deleted is handed in as none, and can be changed later', async () => {
  const sheet = await filled()
  sheet.answer('table-words', '差')
  await sheet.submit()
  const change = await ScoreSheet.open({ ...visit, isFirst: false })
  expect(change.answers['table-words']).toBe('差')
  // An empty text must hide the earlier remark: the draft's answers are spread over those of the
  // table.
  change.answer('table-words', '')
  await change.submit()
  const { body } = backend()
    .controls.received()
    .findLast(({ method }) => method === 'PUT')!
  const records = JSON.parse((body as Record<string, string>).researchAnswerRecords!) as object[]
  expect(records[records.length - 1]).toEqual({ answer: '', score: 0, questionId: 'table-words' })
})

it('once the time is over, nothing waits for another try', async () => {
  const sheet = await filled()
  backend().controls.trouble({ path: 'mark-score', errorCode: 80019 })
  await expect(sheet.submit()).rejects.toThrow()
  // The visit is still a first one, so the filled table isn't fetched and an answer could only
  // come from the draft.
  expect((await ScoreSheet.open(visit)).answers).toEqual({})
})
