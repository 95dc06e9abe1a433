import { ref, type Ref } from 'vue'
import type { Category } from '@/api/categories'
import { useKeptChoice } from '@/commons/lists/useKeptChoice'

/**
 * The category of the first level whose content a filter's panel shows; the list follows only when something of it is
 * chosen. The panel that is built anew for whoever comes back shows where that stands. Where a list has several such
 * panels, each has its own `name`.
 */
export function useOpenedCategory(chosen: Category | null | undefined, name = ''): Ref<Category | null> {
  const opened = useKeptChoice(ref<Category | null>(null), `opened category ${name}`)
  // A visit on which nobody has opened the panel leaves there what an earlier one had open, maybe of another catalogue.
  if (!chosen) opened.value = null
  return opened
}
