import { onBeforeUnmount } from 'vue'
import { getGenseeDetailDatas, type GenseeInfo } from '@/api/live'
import { showMessageBox } from '@/commons/messageBox'
import { leaveWith } from '@/commons/navigation/leaveWith'
import { backFromHere } from '@/commons/navigation/stillHere'
import type { Loaded } from '@/commons/lists/useLoaded'
import { useOnce } from '@/commons/useOnce'
import { useGenseeStore } from '@/store/live/gensee'
import { genseeStrings } from '../i18n'
import './belowPlayer.css'
import { useBeginning } from './useBeginning'
import { useReturn } from './useReturn'

type NativeRoom = {
  /** The player tells what it shows, maybe after the learner was told that it says nothing. */
  take: (told: GenseeInfo) => void
  /**
   * The player tells why it shows no more. The reason may pass: while the broadcast is on air, the learner can try
   * again.
   */
  stop: (message: string, closeText?: string) => Promise<void>
}

/** What the rooms around the phone's own players have in common. `opened` starts the player, which tells the broadcast. */
export function useNativeRoom(
  id: string,
  { value: live, failure, isLoading, reload }: Loaded<GenseeInfo>,
): NativeRoom {
  const store = useGenseeStore()

  /**
   * Nobody tells of a broadcast that was put off, has begun or ended while the phone didn't listen. A phone that is
   * unlocked says so in several ways, and the player starts once.
   */
  const { run: askAnew } = useOnce(async () => {
    const now = live.value && (await getGenseeDetailDatas(id).catch(console.warn))
    if (!now || !live.value) return
    const { status } = live.value
    live.value = now
    // Whoever holds the broadcast has begun it in the player, and would be thrown out there.
    if (now.status === status || (now.status === 2 && store.needMobilePublish)) return
    // The player doesn't know of the change, and its picture would hide how the broadcast stands.
    await reload()
  })
  useBeginning(() => live.value, askAnew)
  useReturn(askAnew)

  // The picture lies over the page: boxes make room for it.
  const { classList } = document.documentElement
  classList.add('below-player')
  onBeforeUnmount(() => {
    classList.remove('below-player')
    store.SET_NEED_MOBILE_PUBLISH(false)
  })

  return {
    take(told) {
      // What a player tells as it starts is what `opened` waits for.
      if (!isLoading.value && (live.value || failure.value)) live.value = told
    },
    async stop(message, closeText) {
      if (live.value?.status !== 2) return leaveWith(message, closeText)
      const goBackFromHere = backFromHere()
      const { enterAgain: confirmText, close: cancelText } = genseeStrings
      if (await showMessageBox({ message, confirmText, cancelText, cancel: true })) await reload()
      else goBackFromHere()
    },
  }
}
