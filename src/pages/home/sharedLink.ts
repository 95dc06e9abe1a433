import { checkNotUserLogin, type FreeLogin } from '@/api/accountSetup'
import { isDingTalk, isWechat } from '@/commons/env'
import { readRule } from '@/commons/firmRule'
import { showMessageBox } from '@/commons/messageBox'
import { openPath } from '@/commons/navigation/screens'
import { rememberedSettings } from '@/commons/root'
import { useLoginStore } from '@/store/account/login'
import { itemOfAddress, openTarget } from '@/store/itemOfAddress'
import { filterRouterPath } from '@/store/openAfterSignIn'
import { selectUrl, type ShareLink } from './components/scanned'
import { sharedLinkStrings as texts } from './i18n/sharedLink'

/** What the address of the landing page may hold. */
export type Arrival = ShareLink & {
  /** The firm of whoever shared it. */
  organization?: string
  /** From a scanned code: the second one is the more precise. */
  path1?: string
  path2?: string
  /** A messenger has signed the learner in, who now goes on. */
  autoPath?: string
}

type Tell = (text: string) => void
type IsWanted = () => boolean

/**
 * Brings the learner to what a link shows, or tells why not. It rejects where asking again may help, and does nothing
 * more once another link has come.
 */
export async function followArrival(arrival: Arrival, tell: Tell, isWanted: IsWanted): Promise<void> {
  const { organization = '', autoPath, path1, path2 } = arrival
  if (autoPath) return goWhere(decoded(autoPath))

  const scanned = path2 || path1
  if (scanned) return getUserPower(organization, decoded(scanned), tell, isWanted)

  const shared = selectUrl(arrival)
  if (!organization || !shared) return tell(texts.wrongLink)
  const { value: rule } = await readRule('SHARE_CONFIG', { organizationId: organization })
  if (!isWanted()) return
  if (Number(rule.weChat) !== 1) return tell(texts.notShared)
  await getUserPower(organization, shared, tell, isWanted)
}

/** In a messenger, the firm's people sign in without a password. */
async function getUserPower(
  organization: string,
  target: string,
  tell: Tell,
  isWanted: IsWanted,
): Promise<void> {
  // The session that the phone has kept may have lapsed since: only the platform knows.
  const login = useLoginStore()
  if (login.isLogin) await login.refreshSettings().catch(console.warn)
  if (!isWanted()) return
  const firm = rememberedSettings()?.currentUser?.rootOrganization.id
  if (!organization || (login.isLogin && firm === organization)) return goWhere(target)
  const { app = [] } = await checkNotUserLogin(organization)
  if (!isWanted()) return
  const messenger = messengerFor(app)
  if (messenger) {
    tell(messenger.says)
    // Where only the session has lapsed, its learner comes back to what they have written.
    if (firm !== organization) await signOut('noLogin', organization)
    return location.replace(messenger.address(stateOf(organization, target)))
  }
  if (!firm || firm === organization) return goWhere(target)

  // Whoever would rather stay signed in where they are goes back.
  if (!(await showMessageBox({ message: texts.otherPlatform, confirmText: texts.confirm }))) return
  await signOut('login', organization)
  login.CHANGE_AFTER_ROUTER_PATH(target)
}

async function signOut(mode: 'login' | 'noLogin', organization: string): Promise<void> {
  const login = useLoginStore()
  if (login.isLogin) return login.logout({ fromQrScan: mode, organization })
  await login.forgetUser()
  if (mode === 'login') {
    await openPath('/login', { replace: true, query: { fromQrScan: 'true', organization } })
  }
}

/** Visitors sign in first where the target asks for it, and come to it afterwards. */
async function goWhere(target: string): Promise<void> {
  const login = useLoginStore()
  if (login.isLogin) return filterRouterPath(target)
  const item = itemOfAddress(target)
  const isOpenToVisitors = item && 'kind' in item && item.kind === 'live'
  if (isOpenToVisitors) return void (await openTarget(item))
  // Registering on the way loses the login page's address, but not this.
  login.CHANGE_AFTER_ROUTER_PATH(target)
  await openPath(target, { replace: true })
}

/* Messengers */

type Messenger = { says: string; address: (state: string) => string }

function messengerFor(apps: NonNullable<FreeLogin['app']>): Messenger | undefined {
  const appOf = (type: number): string | undefined => apps.filter((app) => app.type === type).pop()?.appId
  const [weCom, dingTalk] = [appOf(4), appOf(1)]
  if (isWechat && weCom !== undefined) {
    const back = pageBeside('work-wechat-auth.html')
    return {
      says: texts.weChat,
      address: (state) =>
        `${import.meta.env.VITE_WECHAT_SITE}/connect/oauth2/authorize?appid=${encodeURIComponent(weCom)}` +
        `&redirect_uri=${back}&response_type=code&scope=snsapi_base&state=${state}#wechat_redirect`,
    }
  }
  if (isDingTalk && dingTalk !== undefined) {
    const back = pageBeside('dingtalk-auth.html')
    return {
      says: texts.dingTalk,
      address: (state) =>
        `${import.meta.env.VITE_DINGTALK_SITE}/connect/oauth2/sns_authorize?appid=${encodeURIComponent(dingTalk)}` +
        `&response_type=code&scope=snsapi_auth&state=${state}&redirect_uri=${back}`,
    }
  }
}

/** The pages to which messengers send their people back lie beside the app's own. */
function pageBeside(name: string): string {
  return encodeURIComponent(new URL(name, `${location.origin}${location.pathname}`).href)
}

/** The page beside the app splits this text at the comma. An "&" would end the text on its way there. */
function stateOf(organization: string, target: string): string {
  return `${encodeURIComponent(organization)},${encodeURIComponent(target.replace(/&/g, '@'))}`
}

/** Codes carry their paths encoded once or twice. */
function decoded(path: string): string {
  try {
    return decodeURIComponent(path)
  } catch {
    return path
  }
}
