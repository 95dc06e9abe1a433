import { isOutsideVisit } from '@/commons/address/outsideLinks'
import { showFailure } from '@/commons/failure'
import {
  currentRoute,
  goBackTo,
  hasComeBack,
  historyPosition,
  isHomePage,
  presentVisit,
  previousScreen,
} from '@/commons/navigation/history'
import {
  leaveToNext,
  openAgain,
  openPath,
  presentScreen,
  wasOpenByOther,
  type LeftScreen,
} from '@/commons/navigation/screens'
import { isUntouched } from '@/commons/navigation/untouched'
import { newWish, presentWish } from '@/commons/navigation/wishes'
import { accessToken } from '@/commons/request'
import { ownId, root } from '@/commons/root'
import { readJson, removeStored, writeJson } from '@/commons/storage'
import { useLoginStore } from './account/login'
import { useSysStore } from './system/sys'

/*
 * A sign-in often comes between a learner and what they want: a visitor taps what only learners may open, or the session
 * lapses during a tap or in the middle of a screen. What they wanted waits here, and opens once somebody has signed in.
 */

/* What is tapped */

type Opening = () => Promise<unknown>

/** What somebody has tapped on a visit to a screen, and whose entry check isn't through yet. */
let opening: { open: Opening; visit: unknown } | undefined

/** Opens what somebody has tapped. Until its entry check is through, it is still wanted when a sign-in comes between. */
export async function openTapped(open: Opening): Promise<unknown> {
  const own = { open, visit: presentVisit() }
  opening = own
  try {
    return await open()
  } finally {
    if (opening === own) opening = undefined
  }
}

/** Nothing once the learner has turned away from it. */
export function beingOpened(): Opening | undefined {
  return opening?.visit === presentVisit() ? opening?.open : undefined
}

/** What a visitor has tapped. Its path stands in the address of the login page, and tells less. */
let interruptedTap: { path: string; open: Opening } | undefined

/**
 * A visitor tapped what only learners may open: it opens once they have signed in, exactly as it was tapped. `path`
 * stands for it where the sign-in loads the app anew.
 */
export async function signInFirst(open: Opening, path = '/home'): Promise<void> {
  interruptedTap = { path, open }
  await openPath('/login', { query: { redirect: path } })
}

/** Opens what only learners can do. Behind the phone's scanner, the session may have lapsed already. */
export function openAsLearner(open: Opening, path?: string): Promise<unknown> {
  return accessToken() ? openTapped(open) : signInFirst(() => openTapped(open), path)
}

/* The screen that a lapsed session has closed */

/** A visitor has no `learnerId`, and may be anybody. A reload forgets what was `tapped`. */
type Interruption = LeftScreen & { learnerId: string; tapped?: Opening }

let interruption: Interruption | undefined
/** In session storage: phones may drop the page before the next sign-in. */
const interruptionKey = 'app.interruption'

/**
 * The session has lapsed. When its learner signs in again, they come back to the screen as it stood, and what they have
 * just tapped there opens. Anybody else who signs in there gets the screen as its address alone opens it; where that
 * would begin something in their name, the home page.
 */
export function comeBackAfterSignIn(learnerId: string, tapped: Opening | undefined): void {
  // A link has opened the page, and nobody has touched it since: whoever signs in now has come for that.
  if (!hasComeBack() && isUntouched()) leaveToNext()
  const left: Interruption = { ...presentScreen(), learnerId, tapped }
  // Other requests of the screen are refused, too, when nobody is signed in any more: the first refusal counts, which
  // knows the learner.
  if (!learnerId && interruption?.path === left.path) return
  interruptedTap = undefined
  interruption = left
  writeJson(interruptionKey, left, 'sessionStorage')
}

/** The sign-in happens outside the app, and nobody knows how many steps of the history it takes. */
export function forgetWayBack(): void {
  const left = interruption && { ...interruption, below: undefined }
  if (left) writeJson(interruptionKey, left, 'sessionStorage')
}

function takeInterruption(): Interruption | null {
  const left = interruption ?? readJson<Interruption>(interruptionKey, 'sessionStorage')
  interruption = undefined
  removeStored(interruptionKey, 'sessionStorage')
  return left
}

/** Nobody else gets what a learner's screen was opened with. */
const isFor = ({ learnerId }: Interruption): boolean => !learnerId || learnerId === ownId()

/* After the sign-in */

/** The learner has signed in, and gone elsewhere by themselves. */
export function forgetWishes(): void {
  interruptedTap = undefined
  takeInterruption()
  useLoginStore().CHANGE_AFTER_ROUTER_PATH('')
}

/** A live broadcast's share page that the sign-in interrupted. */
type InterruptedVisit = { entered?: boolean; page?: number; params?: { id: string } }

/** Opens what the learner wanted before the sign-in came between; without a wish, the home page. */
export async function openAfterSignIn(loginPath: string): Promise<void> {
  const login = useLoginStore()
  const tap = interruptedTap
  interruptedTap = undefined
  const interrupted = takeInterruption()
  const left = interrupted && isFor(interrupted) ? interrupted : undefined
  const keptPath = login.afterRouterPath
  login.CHANGE_AFTER_ROUTER_PATH('')
  const visit = readJson<InterruptedVisit>('goBackPageLogger', 'sessionStorage')
  if (visit && !visit.entered) {
    return useSysStore().goBackPageLogger(visit)
  }

  const wanted = loginPath || (!keptPath && left?.learnerId && left.path)
  if (wanted) {
    if (tap?.path === wanted) return filterRouterPath(wanted, tap.open)
    // Another page on top of the login page (or a second one), and one to which a messenger has come back, don't know more than the path.
    const isOfSomebodyElse =
      currentRoute().name === 'login' && previousScreen() !== 'login'
        ? wasOpenByOther()
        : !left && interrupted?.path === wanted
    if (isOfSomebodyElse && (await standsForItem(wanted))) return goHome()
    const screen = left && screenAt(wanted, left)
    return screen ? comeBackTo(screen) : filterRouterPath(wanted)
  }

  const isScanVisit = location.href.includes('fromQrScan')
  const isOwnFirm = currentRoute().query.organization === String(root.global.currentUser?.rootOrganization.id)
  if (keptPath && (!isScanVisit || isOwnFirm)) return filterRouterPath(keptPath)

  await goHome()
}

/**
 * The screen in whose place the login page stands: the one that was left, or one behind it. For each of them needs the
 * session, and who goes back from the login page meets the login page again, in place of the screen behind.
 */
function screenAt(path: string, left: Interruption): Interruption | undefined {
  if (left.path === path) return left
  const hasGoneBack = left.below !== undefined && historyPosition() <= left.below
  return hasGoneBack ? { ...presentScreen(), path, learnerId: left.learnerId } : undefined
}

/**
 * The very screen stands again where it stood, as after a reload, and the login page is gone. No entry check comes
 * between: it would begin what the learner has only looked at, or forget the values that the screen was opened with.
 * What they have tapped there opens on top of it.
 */
async function comeBackTo(left: Interruption): Promise<void> {
  const { path, below, learnerId, tapped } = left
  // Nothing lies below a screen by which the learner came in: it opens on top of the home page.
  if (!learnerId || below === undefined || below >= historyPosition()) {
    return filterRouterPath(path, async () => {
      const isWanted = presentWish()
      await openInApp(path, () => openAgain(left))
      if (tapped && isWanted()) await openTapped(tapped)
    })
  }
  const isInItsPlace = below === historyPosition() - 1
  if (!isInItsPlace) await goBackTo(below)
  await openAgain(left, { replace: isInItsPlace })
  if (tapped) void openTapped(tapped).catch(showFailure)
}

/** Time for the home page to stand before the target opens on top of it. */
const homeFirstMilliseconds = 1000

/**
 * Opens an in-app path on top of the home page, through the entry check of what it shows. Whoever has opened
 * something else by then stays there.
 */
export async function filterRouterPath(path: string, open = () => openInApp(path)): Promise<void> {
  const isNewest = newWish()
  await goHome()
  const { path: home } = currentRoute()
  setTimeout(() => {
    if (isNewest() && currentRoute().path === home) void open().catch(showFailure)
  }, homeFirstMilliseconds)
}

/** In place of the present screen, unless that is the login page on top of the home page. */
async function goHome(): Promise<void> {
  if (currentRoute().name === 'login' && isHomePage(previousScreen())) await goBackTo(historyPosition() - 1)
  else await openPath('/home', { replace: true })
}

/** Its entry check may register a learner, and a film may begin. */
async function standsForItem(path: string): Promise<boolean> {
  const { itemOfAddress } = await import('./itemOfAddress')
  return !!itemOfAddress(path) || isOutsideVisit(path)
}

async function openInApp(path: string, openScreen?: Opening): Promise<unknown> {
  // The home page has opened by now. Once more, it would cover the login page where the session has ended meanwhile.
  if (path === '/home' || path === '/') return
  const { openAddress } = await import('./itemOfAddress')
  return openAddress(path, openScreen)
}
