import { onActivated, shallowRef, type ShallowRef } from 'vue'
import type { LocationQuery } from 'vue-router'
import { currentRoute } from '@/commons/navigation'

/**
 * A kept-alive screen that shows one list after the other: a learner who comes back from further on finds the list
 * as it was, each new visit begins a new one. The number serves as its key, the query stays when the learner leaves.
 */
export type Visit = { number: number; query: LocationQuery }

export function useVisit(): ShallowRef<Visit> {
  const visit = shallowRef<Visit>({ number: 0, query: currentRoute().query })
  let address = currentRoute().fullPath
  let isFirst = true
  onActivated(() => {
    const { fullPath, query } = currentRoute()
    const isSameList = window.history.state?.forward != null && fullPath === address
    if (!isFirst && !isSameList) visit.value = { number: visit.value.number + 1, query }
    address = fullPath
    isFirst = false
  })
  return visit
}
