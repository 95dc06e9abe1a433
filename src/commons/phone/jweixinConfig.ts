import {
  countCourseShare,
  countResearchShare,
  fetchWeChatSignature,
  type WeChatSignature,
} from '@/api/shares'
import { withoutSession } from '@/commons/address/addresses'
import { loadVendor } from '@/commons/address/vendorScript'
import { isWechat, isWXWork } from '@/commons/env'
import { currentRoute } from '@/commons/navigation/history'
import { root } from '@/commons/root'

/** What a page shares from WeChat's own menu. */
export type WeChatShare = {
  title?: string
  desc?: string
  link?: string
  imgUrl?: string
  type?: string
  dataUrl?: string
  success?: () => void
  cancel?: () => void
  fail?: () => void
}

/** The functions that WeChat offers to pages, where the page has its script. */
export type WeChatSdk = {
  config: (options: object) => void
  ready: (listener: () => void) => void
  onMenuShareAppMessage: (share: WeChatShare) => void
  onMenuShareTimeline: (share: WeChatShare) => void
  scanQRCode: (scan: {
    /** The page gets the text. Else, WeChat itself would open what it stands for. */
    needResult: 1
    scanType: string[]
    success: (result: { resultStr: string }) => void
    cancel: () => void
    fail: (reason: unknown) => void
  }) => void
}

declare global {
  interface Window {
    wx?: WeChatSdk
  }
}

let signature: WeChatSignature | undefined
/** What the shown page shares. The first one stands before WeChat is ready to hear it. */
let shared: WeChatShare = {}

/** Once a visit: lets the app's pages speak with WeChat. Until then its menu shares them as they are. */
export async function jWeiXinInit(): Promise<void> {
  if (!isWechat) return
  const script = import.meta.env.VITE_WECHAT_SCRIPT
  if (script) await loadVendor(script, 'wx')
  if (!window.wx) return
  signature = await fetchWeChatSignature({
    requestUrl: location.href.split('#')[0]!,
    clientType: isWXWork ? 2 : 1,
    companyId: root.global.currentUser?.rootOrganization.id ?? '',
  })
  wechatConfig(shared)
}

/** Gives the shown page's title, picture and link to WeChat's menu. */
export function wechatConfig(share: WeChatShare = {}): void {
  shared = share
  const sdk = window.wx
  if (!sdk || !signature) return
  sdk.config({
    debug: false,
    appId: signature.appId,
    timestamp: signature.timestamp,
    nonceStr: signature.noncestr,
    signature: signature.signature,
    jsApiList: ['scanQRCode', 'onMenuShareTimeline', 'onMenuShareAppMessage'],
  })
  sdk.ready(() => {
    const link = withoutSession(share.link ?? shareLink())
    const usual = { title: document.title, desc: link, link, type: '', dataUrl: '', success: countShare }
    const full = { ...usual, ...share, link }
    sdk.onMenuShareAppMessage(full)
    sdk.onMenuShareTimeline(full)
  })
}

/**
 * The text of a QR code, read by WeChat's own scanner; empty when the learner turns back from it. Rejects where WeChat
 * doesn't scan for this page.
 */
export async function wechatScanQRCode(): Promise<string> {
  const sdk = window.wx
  if (!sdk || !signature) throw new Error('The page may not speak with WeChat.')
  return new Promise((resolve, reject) => {
    sdk.scanQRCode({
      needResult: 1,
      scanType: ['qrCode'],
      success: ({ resultStr }) => resolve(resultStr),
      cancel: () => resolve(''),
      fail: reject,
    })
  })
}

/** A page that a scanned code opened is shared in the form in which codes carry it. */
function shareLink(): string {
  const [page, path = ''] = location.href.split('#')
  if (!location.href.includes('qrScan')) return location.href
  const organization = root.global.currentUser?.rootOrganization.id
  return `${page}?routerPath=${encodeURIComponent(path)}${organization ? `&organization=${organization}` : ''}`
}

function countShare(): void {
  const { path, params } = currentRoute()
  const id = String(params.id ?? '')
  const isCourse = /^\/study\/(course|subject)\/detail\//i.test(path)
  const isResearch = path.startsWith('/activity/research/')
  if (isCourse) countCourseShare(id).catch(console.warn)
  else if (isResearch) countResearchShare(id).catch(console.warn)
}
