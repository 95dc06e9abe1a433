import {
  isNavigationFailure,
  NavigationFailureType,
  parseQuery,
  type NavigationGuardReturn,
  type RouteLocationNormalized,
  type Router,
} from 'vue-router'
import { isDingTalk, isWXWork } from './commons/env'
import { errorCodeStrings } from './commons/errorCode'
import { tellAlone } from './commons/failure'
import { loadAnew } from './commons/loadAnew'
import { leaveMaskBehind, showComing } from './commons/loadingMask'
import { answerLeftQuestions, closeMessageBox } from './commons/messageBox'
import { historyPosition, nextScreen } from './commons/navigation/history'
import {
  enterBeforeReload,
  invitesColleagues,
  isCalledOff,
  isForVisitors,
  knowAllScreens,
  startPages,
  wasOpenByOther,
  welcomesVisitors,
} from './commons/navigation/screens'
import { closePassing, closeTopmost, liesOnTop } from './commons/onTop'
import { isOutsideVisit, outsideSignIn } from './commons/address/outsideLinks'
import { qrLandingAddress } from './commons/address/qrAddress'
import { readText, writeText } from './commons/storage'
import { showToast } from './commons/toast'
import { wantedPathOf } from './pages/account/loginPath'
import { useLoginStore } from './store/account/login'
import { openAfterSignIn } from './store/openAfterSignIn'

const startPaths = startPages.map((name) => `/${name}`)

/** Where a link or a scanned code opened the app: the start pages come first, then this in place of the home page. */
let wantedFirst: Pick<RouteLocationNormalized, 'path' | 'query'> | undefined

/** Where the screen that is shown stands in the history. */
let shownPosition = 0

export function guardNavigation(router: Router): void {
  // An address that nobody knows yet may be that of a screen whose table is still to come.
  let knowsAll = false
  router.beforeEach(async (to, from) => {
    if (knowsAll || !('unknown' in to.params) || isStepBackOnTop()) return decide(to, from)
    await knowAllScreens()
    knowsAll = true
    if (isCalledOff(to)) return
    // What the browser itself has opened stands in the history already. A push doesn't.
    const hasMoved = router.options.history.location !== from.fullPath
    const { path, query, hash } = to
    return { path, query, hash, ...(hasMoved && { replace: true }) }
  })
  let hasCome = (): void => undefined
  router.beforeEach((to) => {
    hasCome()
    hasCome = showComing(() => !isCalledOff(to))
  })
  router.afterEach((to, from, failure) => {
    if (!isNavigationFailure(failure, NavigationFailureType.cancelled)) hasCome()
    if (!failure) shownPosition = historyPosition()
    // Before a screen stands, a second tap on a start page has to lead there, too.
    if (!failure && !startPaths.includes(to.path)) wantedFirst = undefined
    if (!failure && from.matched.length) leaveMaskBehind()
    // A cancelled navigation has given way to another one, whose end answers the open questions. Answered now, one of
    // them could lead back, and cancel that navigation, too.
    if (!isNavigationFailure(failure, NavigationFailureType.cancelled)) answerLeftQuestions()
  })
  router.onError(async (failure, to, from) => {
    console.error(failure)
    tellAlone(failure)
    const isWanted = (): boolean => !isCalledOff(to)
    if (!isWanted()) return
    hasCome()
    const isUnderWay = from.matched.length > 0
    // The start pages lead on by themselves: nobody could tap again there. A fresh page finds the way in its address.
    const isStarting = !isUnderWay || startPaths.includes(from.path)
    const wanted = wantedFirst && startPaths.includes(to.path) ? router.resolve(wantedFirst) : to
    if (isStarting) router.options.history.replace(wanted.fullPath)
    const enter = (): unknown => isStarting || enterBeforeReload(to)
    if (isUnderWay && (await loadAnew(isWanted, { enter }))) return
    if (isStarting) window.showStartFailure()
    else showToast(errorCodeStrings.network)
    answerLeftQuestions()
  })
}

/** The browser has gone back already, a push or a replacement hasn't moved yet. */
const isStepBackOnTop = (): boolean => historyPosition() < shownPosition && liesOnTop()

function decide(
  to: RouteLocationNormalized,
  from: RouteLocationNormalized,
): NavigationGuardReturn | Promise<void> {
  if (isStepBackOnTop()) {
    // What lies on top closes only once the browser stands on this screen again: those who wait for its answer then ask
    // whether the learner is still here.
    window.addEventListener('popstate', closeTopmost, { once: true })
    return false
  }

  allowZoom(to.meta.content === 'pdf')

  // On the way to the landing page, the browser still shows the scanned address.
  const landing = !('path1' in to.query) && qrLandingAddress(location.href)
  if (landing) {
    const [page, path = ''] = landing.split('#')
    // Where only the part behind the "#" is new, the page stays.
    if (location.href.split('#')[0] === page) return instead(path)
    location.replace(landing)
    return false
  }

  const isFirst = !readText('prestart', 'sessionStorage')
  // Also where the address is that of the start page: sent there again on its way on, it would stay for ever.
  if (isFirst) writeText('prestart', 'true', 'sessionStorage')
  if (isFirst && to.path !== '/prestart') {
    // A link from another system finds its own way, and leaves its token behind.
    const leadsOn = outsideSignIn.isUnderWay || ['/home', ...startPaths].includes(to.path)
    if (!leadsOn) wantedFirst = { path: to.path, query: to.query }
    return { path: '/prestart', replace: true }
  }

  if (outsideSignIn.isUnderWay && to.path !== '/prestart') {
    return from.path === '/prestart' ? false : { path: '/prestart', replace: true }
  }

  // A link to a page elsewhere has no screen, and leads on to the home page by itself.
  const leavesStart = to.path === '/home' && !to.redirectedFrom && startPaths.includes(from.path)
  if (wantedFirst && leavesStart) return { ...wantedFirst, replace: true }

  const { isLogin } = useLoginStore()
  const isStepBack = historyPosition() < shownPosition
  // A course of somebody else, for one, would begin in this learner's name.
  if (isLogin && isStepBack && wasOpenByOther() && to.path !== '/home') return instead('/home')
  const isSignedOut = !isLogin && !isOutsideVisit()
  const isForColleagues = !isForVisitors(to) || invitesColleagues(to)
  // Many have no password: WeCom and DingTalk sign them in, where WeChat itself might refuse. Not after a sign-out, which
  // leaves another screen.
  const canAskMessenger = (isWXWork || isDingTalk) && window.companyId && startPaths.includes(from.path)
  if (isSignedOut && isForColleagues && canAskMessenger) {
    const query = { organization: window.companyId, path1: encodeURIComponent(to.fullPath) }
    return { path: '/qrScan', query, replace: true }
  }
  if (isSignedOut && !isForVisitors(to)) {
    // Whoever has tapped it on a page for everybody can go back there.
    const staysBehind = historyPosition() === shownPosition && welcomesVisitors(from)
    return { path: '/login', query: { redirect: to.fullPath }, ...(!staysBehind && { replace: true }) }
  }
  if (isLogin && to.path === '/login') {
    // Whoever has looked around before the sign-in finds the screens behind again: the login page came in place of one, or
    // on top of it.
    if (isStepBack) {
      const { replaced, back } = window.history.state
      if (back == null) return instead('/home')
      return replaced ? instead(String(to.query.redirect || '/home')) : furtherBack()
    }
    const hasScreen = from.matched.length > 0 && !startPaths.includes(from.path)
    if (hasScreen) return false
    // Somebody has signed in here before, maybe on another page of the browser: this page goes on as after a sign-in of
    // its own. It stands on the home page by then, for to stay would leave an empty page.
    void nextScreen().then(() => openAfterSignIn(wantedPathOf(to.query)))
    return instead('/home')
  }

  closeMessageBox()
  closePassing()
  return true
}

/** Another screen takes this one's place in the history. */
function instead(address: string): NavigationGuardReturn {
  const [path = '', query = ''] = address.split('?')
  return { path, query: parseQuery(query), replace: true }
}

/** The browser takes another step back, and this navigation gives way to that one. */
function furtherBack(): Promise<void> {
  return new Promise((resolve) => {
    window.addEventListener('popstate', () => resolve(), { once: true })
    window.history.back()
  })
}

/** With `interactive-widget`, Android's keyboard makes the page smaller and hides nothing of it, as on older phones. */
function allowZoom(isAllowed: boolean): void {
  const fixed = 'minimum-scale=1.0,maximum-scale=1.0,user-scalable=no'
  const zoom = isAllowed ? ' user-scalable=yes' : fixed
  document
    .querySelector('meta[name=viewport]')
    ?.setAttribute(
      'content',
      `width=device-width,initial-scale=1.0,${zoom}, viewport-fit=cover, interactive-widget=resizes-content`,
    )
}
