/** Where the app runs: read once, from the user agent. */
export const UA = navigator.userAgent.toLowerCase()

export const isAndroid = UA.indexOf('android') > 0
export const isIOS = /iphone|ipad|ipod|ios/.test(UA)
/** With or without the shell. HarmonyOS is neither of the two above, but says that it is mobile. */
export const isPhone = isAndroid || isIOS || UA.includes('mobile')
/** On a computer only: a phone's own browser isn't meant. Whether the native shell is there, `hasShell` tells. */
export const isBrowser = !isPhone
/** Chrome's engine, in messengers and on HarmonyOS, too. No iPhone has it, whatever its browser is called. */
export const isChromium = UA.includes('chrome/')

/** The web views of WeChat and WeCom: both say so in their user agent. */
export const isWechat = UA.includes('micromessenger')
export const isWXWork = UA.includes('wxwork')
export const isDingTalk = UA.includes('dingtalk')
/** It opens no tabs: a page takes the app's place there, and no address bar tells whose it is. */
export const isPhoneMessenger = isPhone && (isWechat || isDingTalk)
/** WeCom on a computer: its workbench shows the firm's desktop site. */
export const isDesktopWeCom = isWechat && isWXWork && !isPhoneMessenger
/** Chrome or Edge themselves, not a web view: that names its app, or another maker's browser its own. */
export const isChromeOnAndroid = /android.*gecko\) chrome\/\S+( mobile)? safari\/\S+( edga\/\S+)?$/.test(UA)

export function isPC(): boolean {
  return !/Android|iPhone|SymbianOS|Windows Phone|iPad|iPod/.test(navigator.userAgent)
}
