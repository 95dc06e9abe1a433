import { changeKept, keptValue } from '@/commons/storage/keptValues'
import { localforageKeys } from '@/commons/storage/localforageKeys'
import { ownId } from '@/commons/root'

/** What a learner wrote and has not sent: an editor's fields by their names. */
export type Draft = Record<string, unknown>

/** As the phone keeps it: earlier releases didn't note when it was last changed. */
type KeptDraft = Draft & { changedAt?: number }

/** Colleagues share phones: each one's drafts lie under the id of their own. */
type DraftsByUser = Record<string, Record<string, KeptDraft>>

/** Nobody comes back to a draft after that. */
const longestKept = 90 * 24 * 3600 * 1000

const key = localforageKeys.ask.CACHE_ASK_DATA

/** Keeps one field of a draft, beside the others. */
export function cacheValue(field: string, value: unknown, draftId: string): Promise<void> {
  return change((drafts) => {
    drafts[draftId] = { ...drafts[draftId], [field]: value || '', changedAt: Date.now() }
  })
}

/** The draft as it was last kept; an empty record where there is none, and on a phone that keeps nothing. */
export async function getCacheValue<Fields extends Draft>(draftId: string): Promise<Partial<Fields>> {
  const userId = ownId()
  await lastChange
  try {
    const users = await keptValue<DraftsByUser>(key)
    const { changedAt: _, ...fields } = users?.[userId]?.[draftId] ?? {}
    return fields as Partial<Fields>
  } catch (failure) {
    console.error('A draft could not be read:', failure)
    return {}
  }
}

/** For a draft that was sent. */
export function removeCacheById(draftId: string): Promise<void> {
  return change((drafts) => {
    delete drafts[draftId]
  })
}

/** Changes are made in their turn: after the last one, all are there. */
let lastChange: Promise<void> = Promise.resolve()

/** All drafts are one stored record, which other windows change, too. */
function change(apply: (drafts: Record<string, KeptDraft>) => void): Promise<void> {
  const userId = ownId()
  lastChange = changeKept<DraftsByUser>(key, (users = {}) => {
    apply((users[userId] ??= {}))
    return withoutOld(users)
  })
    // A full phone must not stop the learner from writing on.
    .catch((failure: unknown) => console.error('A draft could not be kept:', failure))
  return lastChange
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
