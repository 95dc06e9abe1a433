import { checkNotUserLogin } from '@/api/accountSetup'
import { isDingTalk, isWechat, isWXWork } from '@/commons/env'
import { hasComeBack } from '@/commons/navigation/history'
import { isUntouched } from '@/commons/navigation/untouched'
import { signedInElsewhere } from '@/commons/request'
import { rememberedSettings } from '@/commons/session/currentUser'
import { readText, writeText } from '@/commons/storage'
import { forgetWayBack } from '../openAfterSignIn'

type MessengerSignIn = { name: 'weChat' | 'dingTalk'; address: string }

/**
 * Where the messenger signs the firm's people in without a password, and leads on to `target`; nothing elsewhere, or
 * where the edition doesn't name the messenger's site.
 */
export async function messengerSignIn(
  organization: string,
  target: string,
): Promise<MessengerSignIn | undefined> {
  const { app: apps = [] } = await checkNotUserLogin(organization)
  const appOf = (type: number): string | undefined => apps.filter((app) => app.type === type).pop()?.appId
  const [weCom, dingTalk] = [appOf(4), appOf(1)]
  const state = stateOf(organization, target)
  if (isWechat && weCom !== undefined && import.meta.env.VITE_WECHAT_SITE) {
    const isTooLong = state.length > mostOfWeCom
    const back = pageBeside(`work-wechat-auth.html${isTooLong ? `?path=${asOneValue(target)}` : ''}`)
    return {
      name: 'weChat',
      address:
        `${import.meta.env.VITE_WECHAT_SITE}/connect/oauth2/authorize?appid=${encodeURIComponent(weCom)}` +
        `&redirect_uri=${back}&response_type=code&scope=snsapi_base` +
        `&state=${isTooLong ? encodeURIComponent(organization) : state}#wechat_redirect`,
    }
  }
  if (isDingTalk && dingTalk !== undefined && import.meta.env.VITE_DINGTALK_SITE) {
    const back = pageBeside('dingtalk-auth.html')
    return {
      name: 'dingTalk',
      address:
        `${import.meta.env.VITE_DINGTALK_SITE}/connect/oauth2/sns_authorize?appid=${encodeURIComponent(dingTalk)}` +
        `&response_type=code&scope=snsapi_auth&state=${state}&redirect_uri=${back}`,
    }
  }
}

const askedKey = 'app.messengerAsked'
const hour = 60 * 60 * 1000

/**
 * The session has lapsed: the messenger brings the next one, and leads on to `path`. Ends only where the learner has to
 * sign in by themselves. `forcedBy`: the platform has signed them out, and this is its code.
 */
export async function renewByMessenger(path: string, forcedBy: string): Promise<void> {
  if (forcedBy && !mayTakeOver(forcedBy)) return
  const firm = rememberedSettings()?.currentUser?.rootOrganization.id
  // Where the platform refuses the new session, too, the learner would go round in a circle.
  const hasJustAsked = Date.now() - Number(readText(askedKey, 'sessionStorage')) < hour
  if (!firm || hasJustAsked) return
  // On a computer, "/home" stands for WeCom's workbench, and leads to the firm's desktop site.
  const messenger = await messengerSignIn(firm, path === '/home' ? '/' : path)
  if (!messenger) return
  writeText(askedKey, String(Date.now()), 'sessionStorage')
  forgetWayBack()
  location.replace(messenger.address)
  // This page still stands until the next one comes.
  await new Promise(() => undefined)
}

/** On a slow network, too, the first answers have come by then. */
const openingMilliseconds = 60_000

/**
 * Who opens the app after another device had signed them out is signed in again. A page that has stood for a while takes
 * the session from no other device, whatever made it ask: there, they read why.
 */
function mayTakeOver(forcedBy: string): boolean {
  // `performance.now()` would stand still while the phone sleeps.
  const isJustOpened = !hasComeBack() && Date.now() - performance.timeOrigin < openingMilliseconds
  // WeChat itself might refuse.
  return forcedBy === signedInElsewhere && isJustOpened && isUntouched() && (isWXWork || isDingTalk)
}

/** The pages to which messengers send their people back lie beside the app's own. */
function pageBeside(name: string): string {
  return encodeURIComponent(new URL(name, `${location.origin}${location.pathname}`).href)
}

/** WeCom shows an error page for a `state` of more bytes. The path then comes with the page to which it leads back. */
const mostOfWeCom = 128

/** The page beside the app splits this text at the comma. */
function stateOf(organization: string, target: string): string {
  return `${encodeURIComponent(organization)},${asOneValue(target)}`
}

/** An "&" would end the text on its way. */
function asOneValue(target: string): string {
  return encodeURIComponent(target.replace(/&/g, '@'))
}
