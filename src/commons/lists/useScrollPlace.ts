import { onActivated, onMounted, watch, type Ref } from 'vue'

/** Where the learner was in what they left, for screens that are built anew when they come back. */
const left = new Map<string, number>()

export type ScrollPlace = {
  /** For every scroll event. */
  remember: () => void
  /** Goes to the place left before, as far as the content reaches; call it again when more has come. */
  find: () => void
  /** The learner scrolls: the old place is no longer wanted. */
  letGo: () => void
}

/**
 * Keeps the place in a scrolling element: when its screen leaves and returns, when the learner goes back to a
 * screen, and between the `part`s that one element shows in turn.
 */
export function useScrollPlace(element: Readonly<Ref<HTMLElement | null>>, part: () => string): ScrollPlace {
  const places = new Map<string, number>()
  const cameBack = window.history.state?.forward != null
  let screen = ''
  let wanted = 0
  const key = (): string => `${screen} ${part()}`

  function find(): void {
    if (!element.value || !wanted) return
    element.value.scrollTop = wanted
    if (element.value.scrollTop >= wanted - 1) wanted = 0
  }

  function comeTo(): void {
    screen = window.location.hash.split('?')[0]!
    wanted = places.get(key()) ?? (cameBack ? left.get(key()) : undefined) ?? 0
    if (wanted) find()
    else if (element.value) element.value.scrollTop = 0
  }

  onMounted(() => {
    comeTo()
    if (!cameBack) left.delete(key())
  })
  onActivated(comeTo)
  watch(part, comeTo, { flush: 'post' })

  return {
    remember: () => {
      // A screen that is put aside loses its place, and says so with a last scroll event.
      if (!element.value?.isConnected) return
      places.set(key(), element.value.scrollTop)
      left.set(key(), element.value.scrollTop)
    },
    find,
    letGo: () => {
      wanted = 0
    },
  }
}
