import { computed, shallowRef, watch, type ComputedRef, type ShallowRef } from 'vue'
import { isFinalRefusal } from '../failure'
import { whenBackOnline } from '../whenBackOnline'
import { lastReading } from './lastReading'
import { LatestAnswer } from './latestAnswer'

export type Loaded<Value> = {
  /** What the platform answered last. The screen may change it, for instance after a like. */
  value: ShallowRef<Value | undefined>
  /** What the place as a whole shows. A value that stands stays while a reload runs, and after one that failed. */
  status: ComputedRef<'loading' | 'ready' | 'failed'>
  /** Why there is no value. */
  failure: ShallowRef<unknown>
  isLoading: ComputedRef<boolean>
  /** False: it failed, and the value that stood before still does. */
  reload: () => Promise<boolean>
  /** Ends with the latest reading, whatever comes of it: an extra for what shall come together with it (`withExtras`). */
  arrival: () => Promise<unknown>
}

/**
 * The one loader behind every screen that shows one object: it reads it at once, and anew whenever `keyOf` names
 * another one. A late answer never lands in another object, and what a lost network has kept away comes once it is back.
 *
 *     const { value: course, ...rest } = useLoaded(() => props.id, fetchCourse)
 */
export function useLoaded<Key, Value>(
  keyOf: () => Key,
  fetchIt: (key: NonNullable<Key>) => Promise<Value>,
): Loaded<Value> {
  const value = shallowRef<Value>()
  const failure = shallowRef<unknown>()
  const isLoading = shallowRef(false)
  const answers = new LatestAnswer()

  let latest: Promise<boolean>
  const reload = (): Promise<boolean> => (latest = read(true))

  async function read(mayAskAgain: boolean): Promise<boolean> {
    const key = keyOf()
    const isLatest = answers.ask()
    // Nothing is wanted yet, or nothing any more.
    isLoading.value = key != null
    if (key == null) return true
    const before = value.value
    lastReading.askedAt = Date.now()
    try {
      const answer = await fetchIt(key)
      if (!isLatest()) {
        // Asked for again before anything stood: this will do until the next answer is there.
        if (value.value === undefined && key === keyOf()) value.value = answer
        return true
      }
      // The value has changed while this answer was on its way: by a like, say, which the answer may not know of. So it
      // is read once more. That second answer counts in any case, or a screen that keeps adding to its value would ask
      // for ever.
      if (mayAskAgain && before !== undefined && value.value !== before) return read(false)
      value.value = answer
      failure.value = undefined
      return true
    } catch (reason) {
      if (!isLatest()) return true
      console.error(reason)
      failure.value = reason
      return false
    } finally {
      if (isLatest()) isLoading.value = false
    }
  }

  watch(
    keyOf,
    () => {
      value.value = undefined
      failure.value = undefined
      void reload()
    },
    { immediate: true },
  )
  whenBackOnline(
    () => failure.value !== undefined && !isLoading.value && !isFinalRefusal(failure.value) && reload(),
  )

  return {
    value,
    failure,
    status: computed(() => {
      if (value.value !== undefined) return 'ready'
      return failure.value !== undefined && !isLoading.value ? 'failed' : 'loading'
    }),
    isLoading: computed(() => isLoading.value),
    reload,
    arrival: () => latest,
  }
}
