import { onBeforeUnmount } from 'vue'
import { onBeforeRouteLeave } from 'vue-router'
import { getGenseeDetailDatas, type GenseeInfo } from '@/api/live'
import type { Loaded } from '@/commons/useLoaded'
import { useGenseeStore } from '@/store/live/gensee'
import './belowPlayer.css'
import { useBeginning } from './useBeginning'
import { useReturn } from './useReturn'

/** What the rooms around the phone's own players have in common. `opened` starts the player, which tells the broadcast. */
export function useNativeRoom(id: string, { value: live, reload }: Loaded<GenseeInfo>): void {
  /** Nobody tells of a broadcast that has begun or ended while the phone didn't listen. */
  async function askAnew(): Promise<void> {
    const now = live.value && (await getGenseeDetailDatas(id).catch(console.warn))
    if (!now || now.status === live.value?.status) return
    if (now.status === 2) await reload()
    else live.value = now
  }
  useBeginning(() => live.value, askAnew)
  useReturn(askAnew)

  // The picture lies over the page: boxes make room for it.
  const { classList } = document.documentElement
  classList.add('below-player')
  onBeforeUnmount(() => classList.remove('below-player'))

  onBeforeRouteLeave(() => useGenseeStore().SET_NEED_MOBILE_PUBLISH(false))
}
