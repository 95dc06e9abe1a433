import { isMasked } from '@/commons/loadingMask'
import { currentRoute, flagOf, openPath } from '@/commons/navigation'
import { readJson } from '@/commons/storage'
import { openItem, type Item } from './openItem'
import { useLoginStore } from './account/login'

/** Time for the home page to stand before the target opens on top of it. */
const homeFirstMilliseconds = 1000

/** A live broadcast's share page that the sign-in interrupted. */
type InterruptedVisit = { entered?: boolean; page?: number; params?: { id: string } }

/** What a visitor tapped last. Its address alone would not tell all of it. */
let interruptedTap: { path: string; open: () => Promise<unknown> } | undefined

/**
 * A visitor tapped what only learners may open: it opens once they have signed in, exactly as it was tapped. `path`
 * stands for it where the sign-in loads the app anew.
 */
export async function signInFirst(open: () => Promise<unknown>, path = '/home'): Promise<void> {
  interruptedTap = { path, open }
  await openPath('/login', { query: { redirect: path } })
}

/** Opens what the learner wanted before the sign-in came between; without a wish, the home page. */
export async function openAfterSignIn(loginPath: string): Promise<void> {
  const login = useLoginStore()
  const tap = interruptedTap
  interruptedTap = undefined
  const visit = readJson<InterruptedVisit>('goBackPageLogger', 'sessionStorage')
  if (visit && !visit.entered) {
    const { useSysStore } = await import('./system/sys')
    return useSysStore().goBackPageLogger(visit)
  }

  const keptPath = login.afterRouterPath
  login.CHANGE_AFTER_ROUTER_PATH('')
  if (loginPath) return filterRouterPath(loginPath, tap?.path === loginPath ? tap.open : undefined)

  const isScanVisit = location.href.includes('fromQrScan')
  const isOwnFirm = currentRoute().query.organization === login.currentUser.rootOrganization?.id
  if (keptPath && (!isScanVisit || isOwnFirm)) return filterRouterPath(keptPath)

  await openPath('/home', { replace: true })
}

/**
 * Opens an in-app path on top of the home page, through the entry check of what it shows. Whoever has opened
 * something else by then stays there.
 */
export async function filterRouterPath(path: string, open = () => openInApp(path)): Promise<void> {
  await openPath('/home', { replace: true })
  const { path: home } = currentRoute()
  setTimeout(() => {
    const isOpeningOther = isMasked.value
    if (currentRoute().path !== home || isOpeningOther) return
    void open().catch(console.error)
  }, homeFirstMilliseconds)
}

function openInApp(path: string): Promise<unknown> {
  const item = itemOfPath(path)
  return item ? openItem(item) : openPath(path)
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
