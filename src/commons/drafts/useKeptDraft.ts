import { shallowRef, watch, type ShallowRef } from 'vue'
import { cacheValue, getCacheValue, removeCacheById, type Draft } from './cacheData'
import { root } from '@/commons/root'

export type KeptDraft<Fields extends Draft> = {
  /** Read it once `isFound` has resolved. */
  fields: Readonly<ShallowRef<Fields>>
  /**
   * The phone has looked for what it kept. Where an earlier visit is still sending its text from here, it looks once it
   * is known whether that has arrived. True: it has.
   */
  isFound: Promise<boolean>
  /** Shows at once, and is kept. */
  change: (news: Partial<Fields>) => void
  /** Gives the draft other fields to go on from. The phone keeps them with the first change. */
  begin: (fields: Fields) => void
  /**
   * Sends what the draft holds. Once the task has ended well, the draft leaves the phone, unless the learner has written
   * something else since.
   */
  send: <Answer>(task: () => Promise<Answer>) => Promise<Answer>
  /** The platform has the text, or wants it no more: the draft leaves the phone, and no late write brings it back. */
  end: () => Promise<void>
  /** A slow way back leaves the sent text on the screen: it must not be sent again. */
  hasEnded: () => boolean
}

type Opened = {
  draft: KeptDraft<Draft>
  author: () => string | undefined
  /** Screens that name it now write the same draft. */
  isShared: () => boolean
  sending: () => Promise<unknown> | undefined
}

const open = new Map<string, Opened>()

/**
 * What a learner writes and hasn't sent, kept field by field at every change: also after the app was closed, they go on
 * where they were. Colleagues on the same phone never see it. Screens that name the same draft write the same one. A
 * draft that nobody has touched begins anew each time, for `empty` may tell of the platform's newest record.
 *
 *     const { fields, change, send } = useKeptDraft('answer-7-cache', { content: '' })
 */
export function useKeptDraft<Fields extends Draft>(draftId: string, empty: Fields): KeptDraft<Fields> {
  let author = userId()
  const known = open.get(draftId)
  const isOwn = known?.author() === author
  if (known && isOwn && known.isShared()) return known.draft as unknown as KeptDraft<Fields>
  const sentBefore = isOwn ? known?.sending() : undefined

  const fields = shallowRef(empty) as ShallowRef<Fields>
  let unkept: Partial<Fields> = {}
  let keeping: Promise<void> | undefined
  let sending: Promise<unknown> | undefined
  let isUntouched = false
  let hasEnded = false

  /** While one field is being written, the newest value of every field waits its turn; older values are left out. */
  async function keep(): Promise<void> {
    await draft.isFound
    // The session may have lapsed: this belongs to nobody else.
    while (Object.keys(unkept).length && userId() === author) {
      const news = unkept
      unkept = {}
      for (const [field, value] of Object.entries(news)) await cacheValue(field, value, draftId)
    }
    keeping = undefined
  }

  async function find(): Promise<boolean> {
    const hasArrived = !!sentBefore && (await sentBefore.then(() => true).catch(() => false))
    author ??= await nextUserId()
    const kept = await getCacheValue<Fields>(draftId)
    isUntouched = !Object.keys({ ...kept, ...unkept }).length
    fields.value = { ...fields.value, ...kept, ...unkept }
    return hasArrived
  }

  const draft: KeptDraft<Fields> = {
    fields,
    isFound: find(),
    change(news) {
      if (hasEnded) return
      isUntouched = false
      fields.value = { ...fields.value, ...news }
      unkept = { ...unkept, ...news }
      keeping ??= keep()
    },
    begin(start) {
      isUntouched = false
      fields.value = start
      unkept = { ...start }
    },
    async send(task) {
      const sent = JSON.stringify(fields.value)
      const delivery = task().then(async (answer) => {
        if (JSON.stringify(fields.value) === sent) await draft.end()
        return answer
      })
      sending = delivery
      try {
        return await delivery
      } finally {
        sending = undefined
      }
    },
    async end() {
      hasEnded = true
      unkept = {}
      if (open.get(draftId)?.draft === (draft as unknown)) open.delete(draftId)
      await keeping
      await removeCacheById(draftId)
    },
    hasEnded: () => hasEnded,
  }
  open.set(draftId, {
    draft: draft as unknown as KeptDraft<Draft>,
    author: () => author,
    isShared: () => !isUntouched && !sending,
    sending: () => sending,
  })
  return draft
}

const userId = (): string | undefined => root.global.currentUser?.id

/** A page that begins here learns a moment later who is signed in. */
function nextUserId(): Promise<string | undefined> {
  return new Promise((resolve) => {
    const stop = watch(
      userId,
      (id) => {
        stop()
        resolve(id)
      },
      { flush: 'sync' },
    )
  })
}
