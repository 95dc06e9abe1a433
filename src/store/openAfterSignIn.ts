import { isMasked } from '@/commons/loadingMask'
import { LatestAnswer } from '@/commons/lists/latestAnswer'
import { currentRoute, openPath, wayBackHere } from '@/commons/navigation'
import { ownId, root } from '@/commons/root'
import { readJson, removeStored, writeJson } from '@/commons/storage'
import { useLoginStore } from './account/login'
import { useSysStore } from './system/sys'

/** Time for the home page to stand before the target opens on top of it. */
const homeFirstMilliseconds = 1000

/** A live broadcast's share page that the sign-in interrupted. */
type InterruptedVisit = { entered?: boolean; page?: number; params?: { id: string } }

/** What a visitor tapped last, or a lapsed session closed. Its address alone would not tell all of it. */
let interruptedTap: { path: string; open: () => Promise<unknown> } | undefined

/**
 * A visitor tapped what only learners may open: it opens once they have signed in, exactly as it was tapped. `path`
 * stands for it where the sign-in loads the app anew.
 */
export async function signInFirst(open: () => Promise<unknown>, path = '/home'): Promise<void> {
  interruptedTap = { path, open }
  await openPath('/login', { query: { redirect: path } })
}

type Opening = () => Promise<unknown>

let opening: Opening | undefined

/** Opens what somebody has tapped. Until its entry check is through, it is still wanted when a sign-in comes between. */
export async function openTapped(open: Opening): Promise<unknown> {
  opening = open
  try {
    return await open()
  } finally {
    if (opening === open) opening = undefined
  }
}

export function beingOpened(): Opening | undefined {
  return opening
}

/**
 * The session has lapsed: its learner comes back to what they have just tapped, or else to the very post or file that
 * the present screen is about. A visitor had none, and may be anybody.
 */
export function comeBackAfterSignIn(learnerId: string | undefined, tapped: Opening | undefined): void {
  const { fullPath: path } = currentRoute()
  const openAgain = wayBackHere()
  const isSame = (): boolean => !learnerId || ownId() === learnerId
  const open = (): Promise<unknown> =>
    tapped && isSame() ? openTapped(tapped) : openInApp(path, isSame() ? openAgain : undefined)
  interruptedTap = { path, open }
}

const interruptionKey = 'app.interruption'

/** The learner has signed in elsewhere: they come back to what they were doing, and nobody else to their screen. */
export function comeBackAsSameLearner(learnerId: string | undefined, tapped: Opening | undefined): void {
  if (!learnerId) return
  comeBackAfterSignIn(learnerId, tapped)
  // Phones may drop the page before the next sign-in.
  writeJson(interruptionKey, { learnerId, path: currentRoute().fullPath }, 'sessionStorage')
}

/** The path to come back to, if it is the same learner who has signed in. */
function takeInterruption(): string | undefined {
  const left = readJson<{ learnerId: string; path: string }>(interruptionKey, 'sessionStorage')
  removeStored(interruptionKey, 'sessionStorage')
  return left?.learnerId === ownId() ? left?.path : undefined
}

/** Opens what the learner wanted before the sign-in came between; without a wish, the home page. */
export async function openAfterSignIn(loginPath: string): Promise<void> {
  const login = useLoginStore()
  const tap = interruptedTap
  interruptedTap = undefined
  const leftPath = takeInterruption()
  const visit = readJson<InterruptedVisit>('goBackPageLogger', 'sessionStorage')
  if (visit && !visit.entered) {
    return useSysStore().goBackPageLogger(visit)
  }

  const keptPath = login.afterRouterPath
  login.CHANGE_AFTER_ROUTER_PATH('')
  const wanted = loginPath || (!keptPath && leftPath)
  if (wanted) return filterRouterPath(wanted, tap?.path === wanted ? tap.open : undefined)

  const isScanVisit = location.href.includes('fromQrScan')
  const isOwnFirm = currentRoute().query.organization === root.global.currentUser?.rootOrganization.id
  if (keptPath && (!isScanVisit || isOwnFirm)) return filterRouterPath(keptPath)

  await openPath('/home', { replace: true })
}

const targets = new LatestAnswer()

/**
 * Opens an in-app path on top of the home page, through the entry check of what it shows. Whoever has opened
 * something else by then stays there.
 */
export async function filterRouterPath(path: string, open = () => openInApp(path)): Promise<void> {
  const isWanted = targets.ask()
  await openPath('/home', { replace: true })
  const { path: home } = currentRoute()
  const openHere = (): void => {
    if (!isWanted() || currentRoute().path !== home) return
    // Something is being opened, or only read: the address tells which, once it is done.
    if (isMasked.value) setTimeout(openHere, 200)
    else void open().catch(console.error)
  }
  setTimeout(openHere, homeFirstMilliseconds)
}

async function openInApp(path: string, openScreen?: () => Promise<unknown>): Promise<unknown> {
  const { openAddress } = await import('./itemOfAddress')
  return openAddress(path, openScreen)
}
