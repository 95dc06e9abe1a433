import { fetchPerson, type Person } from '@/api/person'
import { useLoaded, type Loaded } from '@/commons/lists/useLoaded'
import { root } from '@/commons/root'

/** The learner's own record. What they have changed shows at once, before the platform tells it again. */
export function useOwnRecord(): { loaded: Loaded<Person>; show: (changed: Person) => void } {
  const loaded = useLoaded(() => root.global.currentUser?.id, fetchPerson)
  return {
    loaded,
    show(changed) {
      loaded.value.value = changed
      void loaded.reload()
    },
  }
}
