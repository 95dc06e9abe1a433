import { Setback } from '@/commons/failure'
import { useGenseeStore } from '@/store/live/gensee'
import { genseeStrings } from '../i18n'

/** Learners pass the entry check of the broadcast whose room they open, unless it has just sent them there. */
export async function passEntry(id: string, room: 0 | 2): Promise<void> {
  const store = useGenseeStore()
  if (String(store.genseeId) === id && store.supplyType === room) return
  const entry = { id, isReplace: true, inRoom: room, tellsItself: true }
  const { supplyType = 0 } = await store.goGenseeInspect(entry)
  if (supplyType !== room) throw new Setback(genseeStrings.cannotShow)
}
