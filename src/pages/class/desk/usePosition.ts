import { computed, type ComputedRef } from 'vue'
import { getPosition } from '@/api/class/nominations'
import { useLoaded } from '@/commons/lists/useLoaded'

/** The main position of somebody; empty until it is known. */
export function usePosition(memberId: () => string | undefined): ComputedRef<string> {
  const { value } = useLoaded(memberId, async (id) => (await getPosition([id]))[0]?.name ?? '')
  return computed(() => value.value ?? '')
}
