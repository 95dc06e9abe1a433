import { computed, onDeactivated, ref, shallowRef, watch, type ComputedRef } from 'vue'
import { useOnTop } from '@/commons/onTop'

export type Ticks = {
  isEditing: ComputedRef<boolean>
  edit: (isEditing: boolean) => void
  /** Of the rows shown. */
  ids: ComputedRef<string[]>
  has: (id: string) => boolean
  toggle: (id: string) => void
  areAll: ComputedRef<boolean>
  /** Ticks all, or none where all are ticked. */
  toggleAll: () => void
  clear: () => void
}

/**
 * Rows of a list that are changed together. `idsOfAll` tells what "all" means where some rows are left to be ticked
 * one by one.
 */
export function useTicks(idsShown: () => string[], idsOfAll = idsShown): Ticks {
  const isEditing = ref(false)
  useOnTop(isEditing)
  const ticked = shallowRef<ReadonlySet<string>>(new Set())
  const areAll = computed(() => idsOfAll().length > 0 && idsOfAll().every((id) => ticked.value.has(id)))
  const clear = (): void => {
    ticked.value = new Set()
  }
  watch(isEditing, clear)
  onDeactivated(() => (isEditing.value = false))

  return {
    isEditing: computed(() => isEditing.value),
    edit: (isWanted) => (isEditing.value = isWanted),
    ids: computed(() => idsShown().filter((id) => ticked.value.has(id))),
    has: (id) => ticked.value.has(id),
    toggle: (id) => {
      const others = new Set(ticked.value)
      if (!others.delete(id)) others.add(id)
      ticked.value = others
    },
    areAll,
    toggleAll: () => {
      ticked.value = new Set(areAll.value ? [] : idsOfAll())
    },
    clear,
  }
}
