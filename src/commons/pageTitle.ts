import { writeText } from './storage'

/** Sets the page's title; inside messengers it is the edition's own. */
export function changeTiTle(title: string): void {
  document.title = window._wechatTitle_ || title
  writeText('wechat-page-title', title)
}
