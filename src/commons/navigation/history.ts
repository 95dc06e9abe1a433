import { ref } from 'vue'
import {
  createWebHashHistory,
  isNavigationFailure,
  NavigationFailureType,
  type RouteLocationNormalizedLoaded,
  type Router,
  type RouterHistory,
} from 'vue-router'
import { isEntranceLink } from '../address/outsideLinks'
import { isIOS } from '../env'
import { closeAllOnTop } from '../onTop'
import { doubleTapMilliseconds } from '../openOnce'
import { readJson, writeJson } from '../storage'

/*
 * The history of this visit: where the learner stands in it, what lies behind them, and the ways back.
 */

let router: Router

type KeptEntry = { address: string; length: number; state: unknown }
const entryKey = 'app.history.entry'

/**
 * For the start: the history that the router works with. Where a reload finds no network, the browser's own page about
 * it empties the entry. Once there is one, the screen still has what it was opened with, and its way back.
 */
export function ownHistory(): RouterHistory {
  const kept = readJson<KeptEntry>(entryKey, 'sessionStorage')
  const { hash } = window.location
  const isSame = kept?.address === hash && kept.length === window.history.length
  if (isSame && !window.history.state) window.history.replaceState(kept.state, '')
  // The phone had dropped the page, or another one has come between. A new visit has no state yet.
  isReturn = !!window.history.state
  window.addEventListener('pagehide', keepEntry)
  // Of a page that the phone ends in the background, nothing more is heard.
  document.addEventListener('visibilitychange', keepEntry)
  return createWebHashHistory()
}

function keepEntry(): void {
  const { length, state } = window.history
  const entry: KeptEntry = { address: window.location.hash, length, state }
  writeJson(entryKey, entry, 'sessionStorage')
}

/** For the start, through `connectRouter`. */
export function followRouter(appRouter: Router): void {
  router = appRouter
  // Its files haven't come: the router steps forward again, and tells nobody else.
  router.onError(() => {
    endStep()
    stepsToCome = 0
  })
  router.afterEach(({ path }, _from, failure) => {
    endStep()
    hasMovedIn = movedInAddress === window.location.hash
    movedInAddress = ''
    if (!failure && path !== presentPath.value) {
      if (presentPath.value) isReturn = path === reopened || isStepBack()
      reopened = ''
      presentPath.value = path
    }
    if (!failure) noteVisit()
    if (isNavigationFailure(failure, NavigationFailureType.duplicated)) openedAgain.value += 1
    // Whoever was asked whether to leave, and stays, stays for good.
    if (isNavigationFailure(failure, NavigationFailureType.aborted)) stepsToCome = 0
    if (failure || !stepsToCome) return
    stepsToCome -= 1
    goBack()
  })
}

/* Here */

export function currentRoute(): RouteLocationNormalizedLoaded {
  return router.currentRoute.value
}

/** The address of the present screen without its query; empty before the first one stands. */
export const presentPath = ref('')

/** Resolves once the page's first screen stands. */
export function firstScreenReady(): Promise<void> {
  return router.isReady()
}

/** Where the learner stands in the history, which counts what the tab has shown before the app, too. */
export function historyPosition(): number {
  return Number(window.history.state?.position ?? 0)
}

/** Each visit to a screen, by its place in the history. Who goes back and opens the screen again begins another one. */
const visits: Visit[] = []
/** Mostly, nothing lies ahead of a new visit: the length of the history tells where it stands. */
type Visit = { lengthAtArrival: number }

function noteVisit(): void {
  const position = historyPosition()
  if (position >= visits.length) {
    backTappedAt = -Infinity
    stepsToCome = 0
  }
  visits.length = position + 1
  visits[position] ??= { lengthAtArrival: window.history.length }
}

/** For guards: the next screen lies behind the present one. */
export function isStepBack(): boolean {
  return historyPosition() < visits.length - 1
}

/** Stands for the visit to the present screen: another visit has another object. */
export function presentVisit(): Visit | undefined {
  return visits[historyPosition()]
}

/** How often somebody has opened the very screen on which they were. `useOpenedAgain` hears of it. */
export const openedAgain = ref(0)

/* What lies around */

/** The screen that "back" leads to: the learner came from there. Empty when the app was opened on this page. */
export function previousScreen(): string {
  return String(previousRoute()?.name ?? '')
}

/** The firm's home page, or that of a business unit. */
export const isHomePage = (name: unknown): boolean => name === 'home-index' || name === 'business-home'

/** A broadcast runs in the upper half of the screen. */
export const isLiveRoom = (name: unknown): boolean =>
  name === 'activity-gensee' || name === 'activity-genseeQN'

/** "Back" leads to a screen of this name, and to this very item there. */
export function isPrevious(name: string, id: string): boolean {
  return previousScreen() === name && previousRoute()?.params.id === id
}

export function previousRoute(): ReturnType<Router['resolve']> | undefined {
  const path: unknown = window.history.state?.back
  return typeof path === 'string' ? router.resolve(path) : undefined
}

/** The path of the screen that the learner has come back from; empty where they have come forward. */
export function pathAhead(): string {
  return String(window.history.state?.forward ?? '')
}

/** Not what the history entry says: a screen that takes another one's place there inherits what lies ahead. */
let isReturn = false

/** The learner has been on this screen before, and finds their place: it's no new visit. */
export function hasComeBack(): boolean {
  return isReturn
}

let reopened = ''

/** The screen of this path opens as it stood before something came between: that is a return, too. */
export function expectReturn(path: string): void {
  reopened = path
}

/* Ways back */

/**
 * Another system's link has opened the app: "back" leads to the page that holds it, also from a screen that takes the
 * present one's place.
 */
export function leadBackToLink(): void {
  window.history.replaceState({ ...window.history.state, isOpenedByPartner: true }, '')
}

const isOpenedByPartner = (): boolean => !!window.history.state?.isOpenedByPartner

/** A screen lies behind, or the page that has sent a visitor here. */
export function hasWayBack(): boolean {
  return window.history.state?.back != null || (isOpenedByPartner() && historyPosition() > 0)
}

/** What a visitor has come for has a tab of its own: no way back leads anywhere. */
export function isAloneInTab(): boolean {
  return isOpenedByPartner() && !hasWayBack()
}

/**
 * Runs while a step back is under way, until a screen stands. Where a framed page takes the step, none ever comes: after
 * a moment, the next tap counts again. A clock would go on while the phone hangs, a timer waits with the rest.
 */
let stepUnderWay: ReturnType<typeof setTimeout> | undefined
/** The position to which it leads. */
let goal = Infinity
/** There is nothing before the entry to which it leads. */
let leadsToFirst = false

function endStep(): void {
  clearTimeout(stepUnderWay)
  stepUnderWay = undefined
  goal = Infinity
}

/**
 * Leaves the screen, with all that lies on top of it. The phone's own back key closes the topmost thing only. A double
 * tap is one step.
 */
export function goBack(): void {
  closeAllOnTop()
  if (stepUnderWay) return
  if (!hasWayBack()) return void router.replace('/home')
  stepBy(-1)
}

function stepBy(steps: number): void {
  endStep()
  stepUnderWay = setTimeout(endStep, doubleTapMilliseconds)
  goal = historyPosition() + steps
  const { state } = window.history
  leadsToFirst = false
  if (state?.lengthAtArrival) {
    // Only the length tells how many pages have been turned, and a new entry cuts off those that lie ahead.
    window.history.pushState(state, '')
    const toFirst = 1 - window.history.length
    steps += Math.min(-1, state.lengthAtArrival - window.history.length)
    leadsToFirst = steps <= toFirst
    if (leadsToFirst) steps = toFirst
  }
  router.go(steps)
}

/**
 * For frames with web pages: links that are followed there write entries of their own in the history, which may stay
 * when the frame goes. The steps back from the present screen lead past them.
 */
export function expectTurnedPages(): void {
  const { lengthAtArrival } = presentVisit() ?? {}
  window.history.replaceState({ lengthAtArrival, ...window.history.state }, '')
}

// The length tells too little once the history is full, or where screens lay ahead when the page was loaded anew: the step
// may then be too short.
window.addEventListener('popstate', goOn)

function goOn(event: PopStateEvent): void {
  const steps = goal - event.state?.position
  if (!(steps < 0)) return
  event.stopImmediatePropagation()
  if (leadsToFirst) return openForgotten()
  // Firefox takes no step within another one.
  setTimeout(() => {
    expectTurnedPages()
    stepBy(steps)
  })
}

/**
 * Browsers keep 50 or 100 entries and forget the first ones: whoever has turned that many pages has no screen behind them
 * any more. It opens by its address. What lay further behind is gone, too: from there, the way back leads home.
 */
function openForgotten(): void {
  const { path, query } = previousRoute() ?? router.resolve('/home')
  expectReturn(path)
  void router.replace({ path, query, state: { back: null, lengthAtArrival: null, carried: null } })
}

/** Leaves the screen and the one behind it, which has one behind it, too. */
export function goBackTwice(): void {
  closeAllOnTop()
  stepBy(-2)
}

/** Goes back to where an earlier screen stands in the history, and resolves once it is there. */
export function goBackTo(position: number): Promise<void> {
  const isThere = nextScreen()
  stepBy(position - historyPosition())
  return isThere
}

/** Resolves once the next screen stands. */
export function nextScreen(): Promise<void> {
  return new Promise((resolve) => {
    const stop = router.afterEach(() => {
      stop()
      resolve()
    })
  })
}

/** When the learner last tapped a way back. Once they have gone on to another screen, that tap no longer counts. */
let backTappedAt = -Infinity
/** Taps of which a busy phone tells while a step is under way. Each has its own step, once a screen stands. */
let stepsToCome = 0

/**
 * Takes the step for a tap on a way back, and only one for a double tap. The screen behind may stand before the second
 * tap comes, with its own way back at the same place: `goBack` would take that tap for a new one. The time of the tap
 * counts, for a busy phone tells the app of it later.
 */
export function stepBackOnce({ timeStamp }: Event, step: () => void): void {
  if (timeStamp - backTappedAt < doubleTapMilliseconds) return
  backTappedAt = timeStamp
  if (stepUnderWay) stepsToCome += 1
  else step()
}

/*
 * After a swipe, the browser itself has moved the next screen in: the app doesn't do it again. Older iPhones don't tell.
 * There, that is each step that no way back of the app has taken, which is known only until the screen stands.
 */

/** After a swipe that only closes a sheet, the router steps forward again: that is no way to the next screen. */
let movedInAddress = ''
let hasMovedIn = false

window.addEventListener('popstate', ({ hasUAVisualTransition = isIOS && !stepUnderWay }) => {
  movedInAddress = hasUAVisualTransition ? window.location.hash : ''
})

/** The present screen has come in that way. */
export function hasBrowserMovedIn(): boolean {
  return hasMovedIn
}

/*
 * An address that somebody types or pastes into the open app is one step forward. Without this, the router would give
 * the new screen the position of the one before, and couldn't tell the way back between them from standing still.
 */

// This file loads before there is a router, whose own listener would otherwise hear of the address first.
window.addEventListener('popstate', followTypedAddress)

function followTypedAddress(event: PopStateEvent): void {
  if (event.state) return
  event.stopImmediatePropagation()
  // Links of other systems sign their visitor in at the start.
  if (isEntranceLink()) return window.location.reload()
  // Whoever was on their way back goes on from here.
  endStep()
  const { location: back, state } = router.options.history
  const current = window.location.hash.slice(1)
  const entry = { back, current, forward: null, replaced: false, position: Number(state.position) + 1 }
  window.history.replaceState(entry, '')
  window.dispatchEvent(new PopStateEvent('popstate', { state: entry }))
}
