import { defineStore } from 'pinia'
import { watch } from 'vue'
import { ownId } from '@/commons/root'
import { useLoaded, type Loaded } from '@/commons/lists/useLoaded'

type KnownClass = { id: string; parts: Record<string, unknown> }

/** Few learners are in more classes at a time. */
const most = 3

/** What the pages of a class have shown: the learner finds it at once, also after a restart. */
const useKnownClassesStore = defineStore('known_classes', {
  state: (): { classes: KnownClass[] } => ({ classes: [] }),
  actions: {
    find(id: string, part: string): unknown {
      return this.classes.find((known) => known.id === id)?.parts[part]
    },
    keep(id: string, part: string, value: unknown): void {
      const parts = this.classes.find((known) => known.id === id)?.parts
      const others = this.classes.filter((known) => known.id !== id)
      this.classes = [{ id, parts: { ...parts, [part]: value } }, ...others].slice(0, most)
    },
  },
  persist: true,
})

/**
 * `useLoaded` for a part of a class, which shows what was there last until the platform has answered. Without an id,
 * nothing is asked.
 */
export function useKnownFirst<Value>(
  part: string,
  idOf: () => string | null,
  fetchIt: (id: string, known?: Value) => Promise<Value>,
): Loaded<Value> {
  const store = useKnownClassesStore()
  // Colleagues share phones.
  const find = (id: string): Value | undefined => store.find(`${ownId()} ${id}`, part) as Value | undefined

  const loaded = useLoaded(idOf, async (id) => {
    const asking = ownId()
    const value = await fetchIt(id, find(id))
    // A page that begins here learns a moment later who is signed in.
    if (!asking || asking === ownId()) store.keep(`${ownId()} ${id}`, part, value)
    return value
  })
  watch(
    [idOf, ownId],
    ([id]) => {
      if (id && loaded.value.value === undefined) loaded.value.value = find(id)
    },
    { immediate: true },
  )
  return loaded
}
