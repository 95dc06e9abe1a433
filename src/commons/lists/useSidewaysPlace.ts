import { onActivated, watch, type Ref } from 'vue'

/** A row that scrolls sideways stands where the learner has left it, also when its screen comes back. */
export function useSidewaysPlace(row: Readonly<Ref<HTMLElement | null>>): void {
  let place = 0
  function remember({ currentTarget }: Event): void {
    const { isConnected, scrollLeft } = currentTarget as HTMLElement
    // A screen that is put aside loses its place, and says so with a last scroll event.
    if (isConnected) place = scrollLeft
  }
  watch(row, (row) => row?.addEventListener('scroll', remember, { passive: true }))
  onActivated(() => {
    if (row.value) row.value.scrollLeft = place
  })
}
