import { shallowRef, type ShallowRef } from 'vue'
import { onBeforeRouteUpdate, useRoute, type LocationQuery } from 'vue-router'

/** The query of a screen's own address, also when another link changes it. The next screen's is none of its business. */
export function useOwnQuery(): Readonly<ShallowRef<LocationQuery>> {
  const query = shallowRef(useRoute().query)
  onBeforeRouteUpdate((to) => {
    query.value = to.query
  })
  return query
}
