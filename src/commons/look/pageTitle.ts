import { isDingTalk, isIOS } from '@/commons/env'
import { writeText } from '@/commons/storage'

declare global {
  interface Window {
    /** DingTalk's functions for pages, where the page has their script. */
    dd?: {
      ready: (start: () => void) => void
      biz: { navigation: { setTitle: (options: { title: string }) => void } }
    }
  }
}

/** Sets the page's title; inside messengers it is the edition's own. */
export function changeTiTle(title: string): void {
  document.title = window._wechatTitle_ || title
  writeText('wechat-page-title', title)
  tellDingTalk()
}

/** On iPhones DingTalk's title bar does not follow the page. */
export function tellDingTalk(): void {
  const messenger = isDingTalk && isIOS ? window.dd : undefined
  messenger?.ready(() => messenger.biz.navigation.setTitle({ title: document.title }))
}
