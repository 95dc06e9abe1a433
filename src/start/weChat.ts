import type { Router } from 'vue-router'
import { jWeiXinInit, wechatConfig } from '@/commons/phone/jweixinConfig'

/** Inside WeChat and WeCom every page is shared with its own title and link. */
export function followWeChat(router: Router): void {
  jWeiXinInit().catch((failure) => console.warn('wx.config:', failure))
  router.afterEach((_to, _from, failure) => {
    if (!failure) wechatConfig()
  })
}
