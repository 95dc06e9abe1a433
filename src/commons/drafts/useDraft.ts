import { computed, shallowRef, watch, type Ref, type ShallowRef, type WritableComputedRef } from 'vue'
import { ownId, root } from '@/commons/root'
import { readJson, removeStored, writeJson } from '@/commons/storage'

const storageKey = 'drafts'

type Drafts = Record<string, unknown>

/**
 * By name. All fields of one place share a draft: when a text is sent from a field that the learner has left, the field
 * that they have opened since is empty, too.
 */
const drafts = new Map<string, ShallowRef<unknown>>()

/**
 * What a learner has typed and not sent yet: a reload, a lapsed session and the way back find it again, until it is
 * `empty` once more or the learner signs out. `place` says what it belongs to; each person on the phone has their own.
 *
 *     const text = useDraft(`comment ${businessId}`, '')
 */
export function useDraft<Value>(place: string, empty: Value): WritableComputedRef<Value> {
  // Taken once: when the session lapses, nobody is signed in while the field still stands.
  let name = nameOf(place)
  const draft = (drafts.get(name) ?? shallowRef(readDrafts()[name] ?? empty)) as ShallowRef<Value>
  drafts.set(name, draft)
  if (!root.global.currentUser) {
    // The phone's first start learns a moment later who is signed in: what was begun is theirs.
    const stop = watch(
      () => root.global.currentUser,
      () => {
        stop()
        forget(name)
        name = nameOf(place)
        drafts.set(name, draft)
        if (draft.value === empty) draft.value = (readDrafts()[name] as Value) ?? empty
        else keep()
      },
      { flush: 'sync' },
    )
  }
  return computed({
    get: () => draft.value,
    set: (value) => {
      draft.value = value
      keep()
    },
  })

  function keep(): void {
    if (draft.value === empty) forget(name)
    else writeJson(storageKey, { ...readDrafts(), [name]: draft.value }, 'sessionStorage')
  }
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

function forget(name: string): void {
  const { [name]: _before, ...others } = readDrafts()
  writeJson(storageKey, others, 'sessionStorage')
}

/** The learner signs out. */
export function forgetDrafts(): void {
  drafts.clear()
  removeStored(storageKey, 'sessionStorage')
}

function nameOf(place: string): string {
  return `${ownId()} ${place}`
}

function readDrafts(): Drafts {
  return readJson<Drafts>(storageKey, 'sessionStorage') ?? {}
}
