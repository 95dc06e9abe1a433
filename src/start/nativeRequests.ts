import { showToast } from '@/commons/toast'
import { useLoginStore } from '@/store/account/login'

declare global {
  interface Window {
    nativeHttpFaildCallBack: (status: number | string) => Promise<void>
  }
}

/** The phone's native side sends requests of its own, and tells the page when one was refused. */
export function hearNativeRefusals(): void {
  window.nativeHttpFaildCallBack = async (status) => {
    if (Number(status) !== 401) return
    const { homeStrings } = await import('@/pages/home/i18n')
    showToast(homeStrings.updataLoginInfoTip, { duration: 4000 })
    await useLoginStore().sessionRefused({ errorCode: '' })
  }
}
