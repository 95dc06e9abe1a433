import { isDesktopWeCom } from '@/commons/env'
import { readRule } from '@/commons/firmRule'
import { showMessageBox } from '@/commons/messageBox'
import { openPath } from '@/commons/navigation/screens'
import { rememberedSettings } from '@/commons/session/currentUser'
import { atMost } from '@/commons/time/wait'
import { useLoginStore } from '@/store/account/login'
import { messengerSignIn } from '@/store/account/messengerSignIn'
import { itemOfAddress, openTarget } from '@/store/itemOfAddress'
import { filterRouterPath, openAfterSignIn } from '@/store/openAfterSignIn'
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
  if (autoPath) {
    // Decoded once too often, it would lose what belongs to an address in it.
    const target = autoPath.startsWith('/') ? autoPath : decoded(autoPath)
    return useLoginStore().isLogin ? openAfterSignIn(target) : goWhere(target)
  }

  const scanned = path2 || path1
  if (scanned) return getUserPower(organization, decoded(scanned), tell, isWanted)

  const shared = selectUrl(arrival)
  if (!organization || !shared) return tell(texts.wrongLink)
  const { value: rule } = await readRule('SHARE_CONFIG', { organizationId: organization })
  if (!isWanted()) return
  if (Number(rule.weChat) !== 1) return tell(texts.notShared)
  await getUserPower(organization, shared, tell, isWanted)
}

const patienceMilliseconds = 3000

/** In a messenger, the firm's people sign in without a password. */
async function getUserPower(
  organization: string,
  target: string,
  tell: Tell,
  isWanted: IsWanted,
): Promise<void> {
  const login = useLoginStore()
  // The session that the phone has kept may have lapsed since: only the platform knows. The home page renews it by itself.
  if (login.isLogin && target !== '/home') {
    await atMost(patienceMilliseconds, login.refreshSettings()).catch(console.warn)
  }
  if (!isWanted()) return
  // Some platforms number their firms, and links hold text.
  const firm = String(rememberedSettings()?.currentUser?.rootOrganization.id ?? '')
  // What a colleague has forwarded leaves a session here, but the workbench still leads to the firm's desktop site.
  const isForDesktopSite = isDesktopWeCom && target === '/home'
  const isAtHome = login.isLogin && firm === organization
  if (!organization || (isAtHome && !isForDesktopSite)) return goWhere(target)
  const messenger = await messengerSignIn(organization, target)
  if (!isWanted()) return
  if (messenger) {
    tell(texts[messenger.name])
    // Where only the session has lapsed, its learner comes back to what they have written.
    if (firm !== organization) await signOut('noLogin', organization)
    return location.replace(messenger.address)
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

/** Codes carry their paths encoded once or twice. */
function decoded(path: string): string {
  try {
    return decodeURIComponent(path)
  } catch {
    return path
  }
}
