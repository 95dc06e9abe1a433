import type { Component } from 'vue'
import type {
  HistoryState,
  LocationQueryRaw,
  NavigationFailure,
  RouteLocationNormalized,
  RouteLocationNormalizedLoaded,
  RouteLocationRaw,
  RouteRecordNormalized,
  Router,
} from 'vue-router'
import { isResourcePlatform, isResourceSide } from './address/outsideLinks'
import { errorCodeStrings } from './errorCode'
import { loadAnew } from './lateFiles'
import { closeAllOnTop } from './onTop'
import { doubleTapMilliseconds } from './openOnce'
import { ownId } from './root'
import { language, type Language } from './texts'
import { showToast } from './toast'

/**
 * The screens by route name, each with the values that it needs. Every area adds its own in its `router.ts`,
 * so the compiler finds a wrong name and a missing value.
 */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type -- filled by the areas
export interface Screens {}

export type ScreenName = keyof Screens

/** A screen without values of its own. */
export type NoValues = Record<never, never>

export type Way = { query?: LocationQueryRaw; replace?: boolean }

declare module 'vue-router' {
  interface RouteMeta {
    /** The header's text, in both languages. Some screens tell their title themselves. */
    title?: Record<Language, string>
    /** Whoever comes back finds the screen as they left it. The component has a name of its own. */
    keepAlive?: boolean
    /** False: opens without sign-in. */
    auth?: boolean
    /** Documents may be zoomed with two fingers. */
    content?: 'pdf'
    /** Number of the tab that the position frame highlights. */
    titleKey?: number
    /** Values that stand in the path as a yes or no and reach the screen as flags. */
    flags?: string[]
  }
}

let router: Router
let addOtherScreens: () => Promise<void>
let otherScreens: Promise<void> | undefined

/** The start knows the way in and the home page. All other screens can be opened once this has resolved. */
export function knowAllScreens(): Promise<void> {
  otherScreens ??= addOtherScreens().catch((failure: unknown) => {
    otherScreens = undefined
    throw failure
  })
  return otherScreens
}

/** False where the learner has gone on meanwhile, or where the files that are missing didn't arrive. */
async function canStillOpenOthers(): Promise<boolean> {
  const isHere = stillHere()
  try {
    await knowAllScreens()
    return isHere()
  } catch (failure) {
    console.error(failure)
    if (!(await loadAnew())) showToast(errorCodeStrings.network)
    return false
  }
}

/** What a screen is opened with. */
export type OpenedWith<Name extends ScreenName> = NoValues extends Screens[Name]
  ? [values?: Screens[Name], way?: Way]
  : [values: Screens[Name], way?: Way]

/** Opens a screen by name. What its path does not declare travels with the history entry and survives a reload. */
export async function openScreen<Name extends ScreenName>(
  name: Name,
  ...[values, way]: OpenedWith<Name>
): Promise<NavigationFailure | void | undefined> {
  if (!router.hasRoute(name) && !(await canStillOpenOthers())) return
  const inPath = pathValuesOf(name)
  const given = Object.entries(values ?? {}).filter(([, value]) => value !== undefined)
  const params = Object.fromEntries(
    given.filter(([key]) => inPath.includes(key)).map(([key, value]) => [key, String(value)]),
  )
  const carried = Object.fromEntries(given.filter(([key]) => !inPath.includes(key)))
  return router.push({
    name,
    params,
    query: way?.query,
    replace: way?.replace,
    // The history refuses reactive records: it gets a plain copy.
    state: { carried: { [name]: JSON.parse(JSON.stringify(carried)) } },
  })
}

/** Fetches the files of a screen while its data is on the way. */
export function prepareScreen(name: ScreenName): void {
  // A failure shows when the screen opens.
  loadScreen(name).catch(() => undefined)
}

/** The component of a screen, for a place of another subject that shows it among its own. */
export async function loadScreen(name: ScreenName): Promise<Component> {
  if (!router.hasRoute(name)) await knowAllScreens()
  const screen = router.getRoutes().find((route) => route.name === name)?.components?.default
  // The router keeps the loader until the screen first opens.
  if (typeof screen === 'function') return (await (screen as () => Promise<{ default: Component }>)()).default
  return screen as Component
}

/** Opens an in-app path, as links, messages and configured menus give it. */
export function openPath(path: string, way?: Way): Promise<NavigationFailure | void | undefined> {
  return way?.query
    ? router.push({ path, query: way.query, replace: way.replace })
    : way?.replace
      ? router.replace(path)
      : router.push(path)
}

/** A screen that was left, with all its values: also those that its address doesn't hold. */
export type LeftScreen = {
  path: string
  carried?: HistoryState
  /** Where the screen beneath it stands in the history; nothing where the learner came in by it. */
  below?: number
}

export function presentScreen(): LeftScreen {
  const { back, carried } = (window.history.state ?? {}) as { back?: string | null; carried?: HistoryState }
  const below = back == null ? undefined : historyPosition() - 1
  return { path: currentRoute().fullPath, carried, below }
}

export function openAgain(left: LeftScreen, way?: Pick<Way, 'replace'>): Promise<unknown> {
  const { path, query, hash } = router.resolve(left.path)
  return router.push({ path, query, hash, ...way, state: { carried: left.carried } })
}

/** Goes back to where an earlier screen stands in the history, and resolves once it is there. */
export function goBackTo(position: number): Promise<void> {
  return new Promise((resolve) => {
    const stop = router.afterEach(() => {
      stop()
      resolve()
    })
    router.go(position - historyPosition())
  })
}

/** When the step back began that is on its way: until the next screen stands, whatever is tapped leads no further. */
let backSince = -Infinity

/**
 * Leaves the screen, with all that lies on top of it. The phone's own back key closes the topmost thing only. A double
 * tap is one step.
 */
export function goBack(): void {
  closeAllOnTop()
  // Where a framed page has taken the step, no screen ever comes: the next tap counts again.
  if (performance.now() - backSince < doubleTapMilliseconds) return
  if (window.history.state?.back == null) return void openPath('/home', { replace: true })
  backSince = performance.now()
  router.back()
}

/** When the learner last tapped a way back, and hasn't gone on since. */
let backTappedAt = -Infinity

/**
 * Once the screen behind stands, it has its way back at the same place: the second half of a double tap would take that
 * one, too. What counts is when it was tapped: a busy phone hears of it later.
 */
export function isSecondTapBack({ timeStamp }: Event): boolean {
  if (timeStamp - backTappedAt < doubleTapMilliseconds) return true
  backTappedAt = timeStamp
  return false
}

/** Screens that lead on: nobody is meant to stay there. */
const entrances = ['prestart', 'startAD', 'guide', 'login']

/** What a route answers that opens no screen: the learner stays where they are, or comes to the home page. */
export function stayAt(from: RouteLocationNormalized): RouteLocationRaw | false {
  const staysPut = from.matched.length > 0 && !entrances.includes(String(from.name))
  return staysPut ? false : { path: '/home', replace: true }
}

let latestWay: RouteLocationNormalized | undefined

/**
 * For guards that have waited: the learner has gone another way meanwhile. Such a guard says nothing and lets pass, and
 * the router ends the navigation. A refusal or another target would still move the learner.
 */
export function isCalledOff(to: RouteLocationNormalized): boolean {
  return to !== latestWay
}

/** By its place in the history, each visit to a screen. Whoever goes back and comes again begins another one. */
const visits: object[] = []

function noteVisit(): void {
  const position = historyPosition()
  if (position >= visits.length) backTappedAt = -Infinity
  visits.length = position + 1
  visits[position] ??= {}
}

/**
 * For whoever waits for an answer, which may come late: false once the learner has gone on, also where they have gone
 * back and come again. Whoever returns from a screen further on is still here.
 */
export function stillHere(): () => boolean {
  const { fullPath } = currentRoute()
  const position = historyPosition()
  const visit = visits[position]
  return () =>
    currentRoute().fullPath === fullPath && historyPosition() === position && visits[position] === visit
}

/** Back, if the learner is still here by then. */
export function backFromHere(): () => void {
  const isHere = stillHere()
  return () => {
    if (isHere()) goBack()
  }
}

/** Leaves the screen and the one behind it, which has one behind it, too. */
export function goBackTwice(): void {
  closeAllOnTop()
  router.go(-2)
}

/*
 * Whoever types or pastes an address into the open app goes one step forward. The router would take both screens for the
 * same step: from the second, Back would be none.
 */

// Here, before there is a router: its own listener would come first.
window.addEventListener('popstate', followTypedAddress)

function followTypedAddress(event: PopStateEvent): void {
  if (event.state) return
  event.stopImmediatePropagation()
  // Links of other systems sign their visitor in at the start.
  if (isResourceSide() || isResourcePlatform()) return window.location.reload()
  const { location: back, state } = router.options.history
  const current = window.location.hash.slice(1)
  const entry = { back, current, forward: null, replaced: false, position: Number(state.position) + 1 }
  window.history.replaceState(entry, '')
  window.dispatchEvent(new PopStateEvent('popstate', { state: entry }))
}

/** Where the learner stands in the history of this visit. */
export function historyPosition(): number {
  return Number(window.history.state?.position ?? 0)
}

/** The name by which the screen of a route stays alive; empty where its route doesn't ask for that. */
export function keptName(route: RouteRecordNormalized | undefined): string {
  const screen = route?.components?.default as { name?: string; __name?: string } | undefined
  return (route?.meta.keepAlive && (screen?.name ?? screen?.__name)) || ''
}

export function currentRoute(): RouteLocationNormalizedLoaded {
  return router.currentRoute.value
}

/** Resolves once the page's first screen stands: before that, nobody knows where the learner wants to go. */
export function firstScreenReady(): Promise<void> {
  return router.isReady()
}

/** The screen that "back" leads to: the learner came from there. Empty when the app was opened on this page. */
export function previousScreen(): string {
  return String(previousRoute()?.name ?? '')
}

/** "Back" leads to a screen of this name, and to this very item there. */
export function isPrevious(name: ScreenName, id: string): boolean {
  return previousScreen() === name && previousRoute()?.params.id === id
}

function previousRoute(): ReturnType<Router['resolve']> | undefined {
  const path: unknown = window.history.state?.back
  return typeof path === 'string' ? router.resolve(path) : undefined
}

/** The path of the screen that the learner has come back from; empty where they have come forward. */
export function pathAhead(): string {
  return String(window.history.state?.forward ?? '')
}

/** The app hasn't opened the present screen itself: everything that its address says comes from a link. */
export function isOpenedByLink(): boolean {
  return !window.history.state?.carried?.[String(currentRoute().name)]
}

/** The header's text as the learner's language has it; a query parameter `routeTitle` wins. */
export function titleOf(route: RouteLocationNormalizedLoaded): string {
  const { routeTitle } = route.query
  return typeof routeTitle === 'string' ? routeTitle : (route.meta.title?.[language.value] ?? '').trim()
}

const carriedValues = new WeakMap<object, Record<string, unknown>>()

/**
 * Lets the functions above navigate, and keeps what each history entry carries. `addOthers` brings the screens that the
 * router doesn't know from the start.
 */
export function connectRouter(appRouter: Router, addOthers = async (): Promise<void> => undefined): void {
  router = appRouter
  addOtherScreens = addOthers
  otherScreens = undefined
  router.beforeEach((to) => {
    latestWay = to
  })
  router.afterEach((to, _from, failure) => {
    backSince = -Infinity
    if (failure) return
    keepFromOthers()
    carriedValues.set(to, window.history.state?.carried?.[String(to.name)] ?? {})
    noteVisit()
  })
}

/**
 * Colleagues share phones: whoever goes back to a screen of somebody else doesn't find what that was opened with. While
 * nobody is signed in, its learner may still come back.
 */
function keepFromOthers(): void {
  const { openedBy = '', carried, ...state } = window.history.state ?? {}
  const learnerId = ownId()
  if (!learnerId || openedBy === learnerId) return
  const own = openedBy ? undefined : carried
  window.history.replaceState({ ...state, carried: own, openedBy: learnerId }, '')
}

/** Adds to what the present screen was opened with: a reload and the way back from a sign-in bring it along. */
export function carryAlong<Name extends ScreenName>(name: Name, values: Partial<Screens[Name]>): void {
  const { state } = window.history
  const carried = { ...state?.carried, [name]: { ...state?.carried?.[name], ...values } }
  window.history.replaceState({ ...state, carried }, '')
}

/** A screen's props: the values of its path, flags as flags, and those that travel with the history entry. */
export function screenProps(route: RouteLocationNormalized): Record<string, unknown> {
  const flags = route.meta.flags ?? []
  const params = Object.entries(route.params).map(([key, value]) => [
    key,
    flags.includes(key) ? flagOf(value as string) : value || undefined,
  ])
  return { ...Object.fromEntries(params), ...carriedValues.get(route) }
}

/** A yes or no as addresses have it: "true" from the app, "1" from the platform. */
export function flagOf(value: string | undefined): boolean | undefined {
  return value ? ['true', '1'].includes(value) : undefined
}

function pathValuesOf(name: ScreenName): string[] {
  const record = router.getRoutes().find((route) => route.name === name)
  return [...(record?.path ?? '').matchAll(/:(\w+)/g)].map(([, key]) => key!)
}
