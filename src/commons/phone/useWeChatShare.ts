import { watch } from 'vue'
import { getModuleCoverUrl } from '@/commons/address/addresses'
import type { CoverType } from '@/commons/look/covers'
import { useIsShown } from '@/commons/navigation/useIsShown'
import { wechatConfig } from '@/commons/phone/jweixinConfig'

type Shared = {
  title: string
  cover?: string | null
  type: CoverType
  /** The path of the screen that is for everybody, where the page's own address isn't. */
  screen?: string
}

/**
 * What WeChat's own menu shares while the screen is shown. Every way to another screen sets the usual again, also the
 * way back to this one.
 */
export function useWeChatShare(sharedOf: () => Shared | undefined): void {
  const isShown = useIsShown()
  const tell = (): void => {
    const shared = isShown.value && sharedOf()
    if (!shared) return
    const { title, cover, type, screen } = shared
    const link = screen && `${location.origin}${location.pathname}#${screen}`
    wechatConfig({ title, link, imgUrl: getModuleCoverUrl(cover, type, true) })
  }
  watch([isShown, () => JSON.stringify(sharedOf())], tell, { immediate: true })
}
