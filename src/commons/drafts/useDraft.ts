import {
  computed,
  shallowRef,
  toValue,
  watch,
  type MaybeRefOrGetter,
  type Ref,
  type ShallowRef,
  type WritableComputedRef,
} from 'vue'
import { ownId, root } from '@/commons/root'
import { readJson, removeStored, writeJson } from '@/commons/storage'

const storageKey = 'drafts'

type Drafts = Record<string, unknown>

export type Draft<Value> = WritableComputedRef<Value> & {
  /**
   * Missing, unless something that an earlier visit has sent from here is still on its way: then it tells whether that
   * has arrived. A form that is a screen of its own waits for it, and begins anew: `holdPage`.
   */
  isFree: Promise<boolean> | undefined
  /**
   * Sends what the draft holds. Once the task has ended well, the draft is empty, unless something else has been written
   * there since.
   */
  send: <Answer>(task: (sent: Value) => Promise<Answer>) => Promise<Answer>
}

type Kept = {
  /** `undefined`: nobody has touched it. */
  typed: ShallowRef<unknown>
  sending?: Promise<boolean>
}

/**
 * By name. All fields of one place share a draft: when a text is sent from a field that the learner has left, the field
 * that they have opened since is empty, too.
 */
const drafts = new Map<string, Kept>()

/**
 * What a learner has typed and not sent yet: a reload, a lapsed session and the way back find it again, until it is
 * `empty` once more or the learner signs out. `place` says what it belongs to; each person on the phone has their own.
 * What is changed begins with a record in place of `empty`: the newest one shows while nobody has typed.
 *
 *     const text = useDraft(`comment ${businessId}`, '')
 *     await text.send(postComment)
 */
export function useDraft<Value>(place: MaybeRefOrGetter<string>, empty: Value): Draft<Value> {
  // Taken once: when the session lapses, nobody is signed in while the field still stands.
  const owner = shallowRef(ownId())
  const name = computed(() => `${owner.value} ${toValue(place)}`)
  const kept = computed(() => keptAs(name.value))
  if (!root.global.currentUser) {
    // The phone's first start learns a moment later who is signed in: what was begun is theirs.
    const stop = watch(
      () => root.global.currentUser,
      () => {
        stop()
        const nobodys = name.value
        const { typed } = kept.value
        owner.value = ownId()
        if (typed.value !== undefined) change(typed.value)
        drafts.delete(nobodys)
        forget(nobodys)
      },
      { flush: 'sync' },
    )
  }

  function change(typed: unknown): void {
    kept.value.typed.value = typed
    if (typed === undefined) forget(name.value)
    else writeJson(storageKey, { ...readDrafts(), [name.value]: typed }, 'sessionStorage')
  }

  async function send<Answer>(task: (sent: Value) => Promise<Answer>): Promise<Answer> {
    const sentFrom = name.value
    const here = kept.value
    const sent = JSON.stringify(here.typed.value)
    const sending = task(draft.value).then((answer) => {
      if (JSON.stringify(here.typed.value) !== sent) return answer
      here.typed.value = undefined
      forget(sentFrom)
      return answer
    })
    const hasArrived = sending.then(
      () => true,
      () => false,
    )
    here.sending = hasArrived
    void hasArrived.then(() => here.sending === hasArrived && delete here.sending)
    return sending
  }

  const draft = computed({
    get: () => (kept.value.typed.value === undefined ? empty : (kept.value.typed.value as Value)),
    set: (value) => change(value === empty ? undefined : value),
  })
  return Object.assign(draft, { isFree: kept.value.sending, send })
}

/** One field of a draft that is a record, for a `v-model`. */
export function fieldOf<Fields extends object, Name extends keyof Fields>(
  draft: Ref<Fields>,
  name: Name,
): WritableComputedRef<Fields[Name]> {
  return computed({
    get: () => draft.value[name],
    set: (value) => (draft.value = { ...draft.value, [name]: value }),
  })
}

function keptAs(name: string): Kept {
  const kept = drafts.get(name) ?? { typed: shallowRef(readDrafts()[name]) }
  drafts.set(name, kept)
  return kept
}

function forget(name: string): void {
  const { [name]: _before, ...others } = readDrafts()
  writeJson(storageKey, others, 'sessionStorage')
}

/** The learner signs out. */
export function forgetDrafts(): void {
  drafts.clear()
  removeStored(storageKey, 'sessionStorage')
}

function readDrafts(): Drafts {
  return readJson<Drafts>(storageKey, 'sessionStorage') ?? {}
}
