import { computed, type ComputedRef } from 'vue'
import { getPosition } from '@/api/class/nominations'
import { useLoaded } from '@/commons/lists/useLoaded'

/** The main position of somebody; empty where they have none, undefined until that is known. */
export function usePosition(memberId: () => string | undefined): ComputedRef<string | undefined> {
  const { value } = useLoaded(memberId, async (id) => (await getPosition([id]))[0]?.name ?? '')
  return computed(() => value.value)
}
