import { watch } from 'vue'
import { root } from '@/commons/root'
import { defineTexts } from '@/commons/texts'
import { showToast } from '@/commons/toast'
import { queue, useDownloadStore } from './download'

const texts = defineTexts({
  zh: { waitsForWifi: '已离开 Wi-Fi，下载将在恢复后继续' },
  en: { waitsForWifi: 'Wi-Fi is gone. The download goes on when it is back.' },
})

/** Keeps the downloads in step with who is signed in and with the phone's connection, for as long as the page lives. */
export function followDownloads(): void {
  // Signing in and out empties the stores: the download list then comes back from the phone.
  watch(
    () => root.global.currentUser?.id,
    () => {
      void queue.stop()
      useDownloadStore().getDBDownloadInfo()
    },
    { immediate: true },
  )
  watch(
    () => root.isConnectNetwork && root.isWifiNetwork,
    async (isOnWifi) => {
      if (!isOnWifi && (await queue.leaveWifi())) showToast(texts.waitsForWifi)
    },
  )
  watch([() => root.isConnectNetwork, () => root.isWifiNetwork], () => queue.goOn())
  document.addEventListener('resume', () => queue.wake())
  // The phone would go on writing while the next page begins a transfer of its own.
  window.addEventListener('pagehide', () => void queue.stop())
}
