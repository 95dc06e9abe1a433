import { ownId } from '@/commons/root'
import { readJson, removeStored, writeJson } from '@/commons/storage'
import { changeKept, keptValue } from '@/commons/storage/keptValues'
import { localforageKeys } from '@/commons/storage/localforageKeys'
import { defineTexts } from '@/commons/texts'
import { showToast } from '@/commons/toast'

const texts = defineTexts({
  zh: { isFull: '本机存储已满，文字只在本页，请尽快提交' },
  en: { isFull: 'This device is full: this text is on this page only. Please send it soon.' },
})

/** What a learner wrote and has not sent: an editor's fields by their names. */
export type Draft = Record<string, unknown>

/** As the phone keeps it: earlier releases didn't note when it was last changed. */
type KeptDraft = Draft & {
  changedAt?: number
  /** It was sent, and of what had been written until then, nothing counts any more. */
  sentAt?: number
}

/** Colleagues share phones: each one's drafts lie under the id of their own. */
type DraftsByUser = Record<string, Record<string, KeptDraft>>

/** Nobody comes back to a draft after that. */
const longestKept = 90 * 24 * 3600 * 1000

/** In the database. A full phone may refuse to open it or to write there: then they lie in local storage. */
const key = localforageKeys.ask.CACHE_ASK_DATA

/** Keeps one field of a draft, beside the others. Where the phone has no room, whoever has typed it is told. */
export async function cacheValue(
  field: string,
  value: unknown,
  draftId: string,
  isTyped = true,
): Promise<void> {
  const isKept = await change(draftId, (draft) => ({ ...draft, [field]: value || '' }))
  if (!isKept && isTyped) tellOnce()
}

/** The draft as it was last kept; an empty record where there is none, and on a phone that keeps nothing. */
export async function getCacheValue<Fields extends Draft>(draftId: string): Promise<Partial<Fields>> {
  const userId = ownId()
  await lastChange
  const { changedAt: _, sentAt: _sent, ...fields } = (await readDrafts())[userId]?.[draftId] ?? {}
  return fields as Partial<Fields>
}

/** For a draft that was sent. An empty one takes its place, so that no older copy of it comes back. */
export async function removeCacheById(draftId: string): Promise<void> {
  await change(draftId, () => ({ sentAt: Date.now() }))
}

/** Changes are made in their turn: after the last one, all are there. */
let lastChange: Promise<unknown> = Promise.resolve()

/** All drafts are one stored record, which other windows change, too. False: only this page remembers the change. */
function change(draftId: string, apply: (draft: Draft) => Draft): Promise<boolean> {
  const userId = ownId()
  const changed = (users: DraftsByUser): DraftsByUser => {
    const drafts = (users[userId] ??= {})
    drafts[draftId] = { ...apply(drafts[draftId] ?? {}), changedAt: Date.now() }
    return withoutOld(users)
  }
  const keeping = lastChange.then(async () => {
    try {
      await changeKept<DraftsByUser>(key, (users) => changed(withOthers(users)))
      removeStored(key)
      return true
    } catch (failure) {
      console.error('The database has not kept a draft:', failure)
      return writeJson(key, changed(readJson<DraftsByUser>(key) ?? {}))
    }
  })
  lastChange = keeping
  return keeping
}

async function readDrafts(): Promise<DraftsByUser> {
  const users = await keptValue<DraftsByUser>(key).catch((failure: unknown) => {
    console.error('The database gives no drafts:', failure)
    return undefined
  })
  return withOthers(users)
}

/** Joins what the database has with what had to lie elsewhere. */
function withOthers(users: DraftsByUser = {}): DraftsByUser {
  for (const [userId, drafts] of Object.entries(readJson<DraftsByUser>(key) ?? {})) {
    const known = (users[userId] ??= {})
    for (const [id, draft] of Object.entries(drafts)) known[id] = joined(known[id] ?? {}, draft)
  }
  return users
}

/** The copy that was changed last counts. While the database gave nothing, only what was changed then got into it. */
function joined(one: KeptDraft, other: KeptDraft): KeptDraft {
  const timeOf = ({ changedAt = 0 }: KeptDraft): number => changedAt
  const [older, newer] = timeOf(one) > timeOf(other) ? [other, one] : [one, other]
  return (newer.sentAt ?? -1) >= timeOf(older) ? newer : { ...older, ...newer }
}

function withoutOld(users: DraftsByUser): DraftsByUser {
  const now = Date.now()
  for (const drafts of Object.values(users)) {
    for (const [id, draft] of Object.entries(drafts)) {
      draft.changedAt ??= now
      if (now - draft.changedAt > longestKept) delete drafts[id]
    }
  }
  return users
}

let isTold = false
function tellOnce(): void {
  if (!isTold) showToast(texts.isFull)
  isTold = true
}
