import { shallowRef, watch, type ShallowRef } from 'vue'
import { useRoute, type LocationQuery } from 'vue-router'

/** The query of the screen's own address. It stays what it was while the learner looks at another screen. */
export function useOwnQuery(): Readonly<ShallowRef<LocationQuery>> {
  const route = useRoute()
  const { name } = route
  const query = shallowRef(route.query)
  watch(
    () => route.query,
    (latest) => {
      if (route.name === name) query.value = latest
    },
  )
  return query
}
