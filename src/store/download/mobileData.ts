import { checkConnectNetwork } from '@/commons/phone/deviceState'
import { errorCodeStrings } from '@/commons/errorCode'
import { Setback } from '@/commons/failure'
import { showMessageBox } from '@/commons/messageBox'
import { ownSetting } from '@/commons/storage/ownSetting'
import { root } from '@/commons/root'
import { defineTexts } from '@/commons/texts'

const texts = defineTexts({
  zh: { usesMobileData: '当前为3G/4G网络，是否确认下载？' },
  en: { usesMobileData: 'You are using mobile data. Download it anyway?' },
})

/** Before a download: off Wi-Fi the learner is asked, unless their settings say already that it may use mobile data. */
export async function askAboutMobileData(): Promise<'unasked' | 'agreed' | 'declined'> {
  checkConnectNetwork()
  if (!root.isConnectNetwork) throw new Setback(errorCodeStrings.network)
  if (root.isWifiNetwork || ownSetting('downloadsOnMobileData')) return 'unasked'
  const hasAgreed = await showMessageBox({ message: texts.usesMobileData, cancel: true })
  return hasAgreed ? 'agreed' : 'declined'
}
