import { computed, nextTick, onBeforeUnmount, onMounted, ref, watch, type ComputedRef, type Ref } from 'vue'

/** Rows that are drawn while the learner is at the end; about as many are added on the way up. */
const fewest = 60
const step = 30
const most = 150
/** This close to an edge, more rows are drawn; this close to the end, the learner counts as being there. */
const nearEdge = 600
const nearEnd = 48

/**
 * Draws only the rows around the place in a long list where the learner reads. New rows at its end move the view only
 * while the learner is there. Rows are the children of `list`, which lies in the scrolling `area`.
 */
export function useRowWindow(
  area: Readonly<Ref<HTMLElement | null>>,
  list: Readonly<Ref<HTMLElement | null>>,
  lengthOf: () => number,
): {
  first: ComputedRef<number>
  last: ComputedRef<number>
  /** How many rows have come that the learner hasn't seen. */
  unseen: ComputedRef<number>
  follow: () => void
  toEnd: () => void
} {
  const isAtEnd = ref(true)
  const end = ref(lengthOf())
  const first = ref(Math.max(0, end.value - fewest))
  const seen = ref(lengthOf())

  watch(lengthOf, (length, before) => {
    if (isAtEnd.value || length < before) toEnd()
  })

  async function toEnd(): Promise<void> {
    isAtEnd.value = true
    end.value = seen.value = lengthOf()
    first.value = Math.max(0, end.value - fewest)
    await nextTick()
    area.value?.scrollTo({ top: area.value.scrollHeight })
  }

  // The keyboard takes room from the list: whoever stood at its end would no longer see what they answer.
  const observer = new ResizeObserver(() => isAtEnd.value && toEnd())
  onMounted(() => observer.observe(area.value!))
  onBeforeUnmount(() => observer.disconnect())

  /** Draws other rows; the one that is being read stays where it is on the screen. */
  async function draw(from: number, to: number): Promise<void> {
    const rows = [...(list.value?.children ?? [])]
    const top = area.value?.getBoundingClientRect().top ?? 0
    const at = rows.findIndex((row) => row.getBoundingClientRect().bottom > top)
    const offset = rows[at]?.getBoundingClientRect().top ?? 0
    const position = first.value + at
    first.value = from
    end.value = to
    await nextTick()
    const row = list.value?.children[position - from]
    const moved = row ? row.getBoundingClientRect().top - offset : 0
    // Any step, even one of 0, would stop a list that is gliding.
    if (area.value && moved) area.value.scrollTop += moved
  }

  function follow(): void {
    if (!area.value) return
    const { scrollTop, scrollHeight, clientHeight } = area.value
    // A tab that isn't shown has no height.
    if (!clientHeight) return
    const below = scrollHeight - scrollTop - clientHeight
    const length = lengthOf()
    isAtEnd.value = end.value === length && below < nearEnd
    if (isAtEnd.value) seen.value = length
    if (scrollTop < nearEdge && first.value > 0) {
      const from = Math.max(0, first.value - step)
      void draw(from, Math.min(end.value, from + most))
    } else if (below < nearEdge && end.value < length) {
      const to = Math.min(length, end.value + step)
      void draw(Math.max(first.value, to - most), to)
    }
  }

  return {
    first: computed(() => first.value),
    last: computed(() => end.value),
    unseen: computed(() => (isAtEnd.value ? 0 : lengthOf() - seen.value)),
    follow,
    toEnd,
  }
}
