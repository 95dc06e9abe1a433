import { currentRoute, flagOf, openPath } from '@/commons/navigation'
import { readJson } from '@/commons/storage'
import { useAskStore } from './ask/ask'
import { openItem, type Item } from './openItem'
import { useLoginStore } from './sys/login'

/** Time for the home page to stand before the target opens on top of it. */
const homeFirstMilliseconds = 1000

/** A live broadcast's share page that the sign-in interrupted. */
type InterruptedVisit = { entered?: boolean; page?: number; params?: { id: string } }

/** Opens what the learner wanted before the sign-in came between; without a wish, the home page. */
export async function openAfterSignIn(loginPath: string): Promise<void> {
  const login = useLoginStore()
  const visit = readJson<InterruptedVisit>('goBackPageLogger', 'sessionStorage')
  if (visit && !visit.entered) {
    const { useSysStore } = await import('./sys/sys')
    return useSysStore().goBackPageLogger(visit)
  }

  const keptPath = login.afterRouterPath
  login.CHANGE_AFTER_ROUTER_PATH('')
  if (loginPath) return filterRouterPath(loginPath)

  const isScanVisit = location.href.includes('fromQrScan')
  const isOwnFirm = currentRoute().query.organization === login.currentUser.rootOrganization?.id
  if (keptPath && (!isScanVisit || isOwnFirm)) return filterRouterPath(keptPath)

  await openPath('/home', { replace: true })
}

/**
 * Opens an in-app path on top of the home page, through the entry check of what it shows. Whoever has opened
 * something else by then stays there.
 */
export async function filterRouterPath(path: string): Promise<void> {
  await openPath('/home', { replace: true })
  const { path: home } = currentRoute()
  setTimeout(() => {
    const isOpeningOther = useAskStore().loading
    if (currentRoute().path !== home || isOpeningOther) return
    const item = itemOfPath(path)
    void (item ? openItem(item) : openPath(path)).catch(console.error)
  }, homeFirstMilliseconds)
}

/** The item behind an in-app path; null for lists, editors and every other screen. */
export function itemOfPath(path: string): Item | null {
  const [, area, place, third, ...rest] = path.split('?')[0]!.split('/')
  const [id, type, isRequired] = rest

  switch (`${area}/${place}`) {
    case 'study/course':
      if (third !== 'detail' || !id) return null
      return { kind: 'course', id, type, isRequired: flagOf(isRequired) }
    case 'study/subject':
      return third === 'detail' && id ? { kind: 'subject', id } : null
    case 'activity/basic':
      return third === 'exam' && id ? { kind: 'exam', id, from: 'qrcode' } : null
    case 'activity/research':
      return third && rest.length === 1 ? { kind: 'research', id: third, businessId: id } : null
    case 'activity/gensee':
      return third && rest.length === 0 ? { kind: 'live', id: third } : null
    case 'lottery/0':
      return third ? { kind: 'lottery', id: third } : null
    default:
      return area === 'classdetails' && place ? { kind: 'class', id: place } : null
  }
}
