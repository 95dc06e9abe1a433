import { countCourseShare, countResearchShare, fetchWeChatSignature } from '@/api/shares'
import { withoutSession } from '@/commons/address/addresses'
import { loadVendor } from '@/commons/address/vendorScript'
import { isWechat, isWXWork } from '@/commons/env'
import { currentRoute } from '@/commons/navigation/history'
import { stillWanted } from '@/commons/navigation/stillWanted'
import { root } from '@/commons/root'
import { defineTexts } from '@/commons/texts'
import { atMost } from '@/commons/time/wait'
import { showWaiting } from '@/commons/toast'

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
  /** The page gets no permission. */
  error: (listener: (reason: unknown) => void) => void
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

const texts = defineTexts({ zh: { opens: '正在打开…' }, en: { opens: 'Opening…' } })

/** What the shown page shares. The first one stands before WeChat is ready to hear it. */
let shared: WeChatShare = {}
/** There once WeChat listens to this page. */
let listening: WeChatSdk | undefined
let permission: Promise<WeChatSdk | undefined> | undefined

/**
 * Lets the app's pages speak with WeChat; until then its menu shares them as they are. It holds for the whole visit: the
 * signature runs out after a while, and whoever sends it again loses the permission. Nothing comes where the firm has no
 * script for it.
 */
export function jWeiXinInit(): Promise<WeChatSdk | undefined> {
  permission ??= askForPermission().catch((failure: unknown) => {
    permission = undefined
    throw failure
  })
  return permission
}

async function askForPermission(): Promise<WeChatSdk | undefined> {
  if (!isWechat) return undefined
  const script = import.meta.env.VITE_WECHAT_SCRIPT
  if (script) await loadVendor(script, 'wx')
  const sdk = window.wx
  if (!sdk) return undefined
  const { appId, timestamp, noncestr, signature } = await fetchWeChatSignature({
    requestUrl: location.href.split('#')[0]!,
    clientType: isWXWork ? 2 : 1,
    companyId: root.global.currentUser?.rootOrganization.id ?? '',
  })
  sdk.config({
    debug: false,
    appId,
    timestamp,
    nonceStr: noncestr,
    signature,
    jsApiList: ['scanQRCode', 'onMenuShareTimeline', 'onMenuShareAppMessage'],
  })
  await new Promise<void>((resolve, reject) => {
    sdk.ready(resolve)
    sdk.error(reject)
  })
  listening = sdk
  wechatConfig(shared)
  return sdk
}

/** Gives the shown page's title, picture and link to WeChat's menu. */
export function wechatConfig(share: WeChatShare = {}): void {
  shared = share
  if (!listening) return
  const link = withoutSession(share.link ?? shareLink())
  const usual = { title: document.title, desc: link, link, type: '', dataUrl: '', success: countShare }
  const full = { ...usual, ...share, link }
  listening.onMenuShareAppMessage(full)
  listening.onMenuShareTimeline(full)
}

const patienceMilliseconds = 5000

/**
 * The text of a QR code, read by WeChat's own scanner; empty when the learner turns back from it. Rejects where WeChat
 * doesn't scan for this page.
 */
export async function wechatScanQRCode(): Promise<string> {
  const isWanted = stillWanted()
  const sdk = listening ?? (await permissionSoon())
  if (!isWanted()) return ''
  if (!sdk) throw new Error('The page may not speak with WeChat.')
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

/** At a door, the first tap may come before the permission, or after it was lost with the network. */
async function permissionSoon(): Promise<WeChatSdk | undefined> {
  const endWaiting = showWaiting(texts.opens)
  return atMost(patienceMilliseconds, jWeiXinInit()).finally(endWaiting)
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
