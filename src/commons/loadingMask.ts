import { computed, shallowRef } from 'vue'

const isUp = shallowRef(false)

/** The app-wide loading mask is up. */
export const isMasked = computed(() => isUp.value)

/** A forgotten mask must not lock the learner out. */
const longestMaskMilliseconds = 20_000
let dropMask: ReturnType<typeof setTimeout> | undefined

export function MASK(): void {
  isUp.value = true
  clearTimeout(dropMask)
  dropMask = setTimeout(UNMASK, longestMaskMilliseconds)
}

export function UNMASK(): void {
  isUp.value = false
  clearTimeout(dropMask)
}

/** The mask stands while the task runs, however it ends. */
export async function masked<T>(task: () => Promise<T>): Promise<T> {
  MASK()
  try {
    return await task()
  } finally {
    UNMASK()
  }
}
