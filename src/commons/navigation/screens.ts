import type { Component } from 'vue'
import type {
  HistoryState,
  LocationQueryRaw,
  NavigationFailure,
  RouteLocationGeneric,
  RouteLocationNamedRaw,
  RouteLocationNormalized,
  RouteLocationNormalizedLoaded,
  RouteLocationPathRaw,
  RouteLocationRaw,
  RouteRecordNormalized,
  Router,
} from 'vue-router'
import { loadForTap } from '../lateFiles'
import { ownId } from '../root'
import { language, type Language } from '../texts'
import {
  currentRoute,
  expectReturn,
  followRouter,
  goBack,
  historyPosition,
  isHomePage,
  previousScreen,
} from './history'
import { countTap, presentWish } from './wishes'

/*
 * Screens are opened here, by name or by path, and get the values that they were opened with.
 */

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
    /** A tab of the home page with a header of its own. */
    hasOwnHeader?: boolean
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

/**
 * For the start: the functions of this folder work with this router from now on. `addOthers` brings the screens that
 * it doesn't know yet.
 */
export function connectRouter(appRouter: Router, addOthers = async (): Promise<void> => undefined): void {
  router = appRouter
  addOtherScreens = addOthers
  otherScreens = undefined
  followRouter(appRouter)
  router.beforeEach((to, from) => {
    if (latestWay) waysInstead.set(latestWay, to)
    latestWay = to
    // What the browser itself has opened, and what leads on by itself, was no tap.
    const hasMoved = router.options.history.location !== from.fullPath
    if (hasMoved || leadsOn(from)) return
    const { redirectedFrom } = to
    wishBehind.set(to, (redirectedFrom && wishBehind.get(redirectedFrom)) ?? presentWish())
  })
  // The files of a screen may come after the next tap, and that tap may open no screen, but a film or a sheet.
  router.beforeResolve((to) => isStillWished(to))
  router.afterEach((to, _from, failure) => {
    if (failure) return
    keepFromOthers()
    carriedValues.set(to, window.history.state?.carried?.[String(to.name)] ?? {})
  })
}

/** The start knows the way in and the home page. All other screens can be opened once this has resolved. */
export function knowAllScreens(): Promise<void> {
  otherScreens ??= addOtherScreens().catch((failure: unknown) => {
    otherScreens = undefined
    throw failure
  })
  return otherScreens
}

/* Opening */

/** What a screen is opened with. */
export type OpenedWith<Name extends ScreenName> = NoValues extends Screens[Name]
  ? [values?: Screens[Name], way?: Way]
  : [values: Screens[Name], way?: Way]

/** Opens a screen by name. What its path does not declare travels with the history entry and survives a reload. */
export async function openScreen<Name extends ScreenName>(
  name: Name,
  ...[values, way]: OpenedWith<Name>
): Promise<NavigationFailure | void | undefined> {
  countTap()
  if (!router.hasRoute(name) && !(await loadForTap(() => knowAllScreens().then(() => true)))) return
  const inPath = pathValuesOf(name)
  const given = Object.entries(values ?? {}).filter(([, value]) => value !== undefined)
  const params = Object.fromEntries(
    given.filter(([key]) => inPath.includes(key)).map(([key, value]) => [key, String(value)]),
  )
  const carried = Object.fromEntries(given.filter(([key]) => !inPath.includes(key)))
  // The history refuses reactive records: it gets a plain copy.
  return push({ name, params, query: way?.query }, way, { [name]: JSON.parse(JSON.stringify(carried)) })
}

/** What the latest screen was opened with, while its files are still to come. */
let latestOpened: { path: string; carried?: HistoryState } | undefined

function push(
  screen: RouteLocationNamedRaw | RouteLocationPathRaw,
  way: Pick<Way, 'replace'> | undefined,
  carried: HistoryState | undefined,
): ReturnType<Router['push']> {
  latestOpened = { path: router.resolve(screen).fullPath, carried }
  return router.push({ ...screen, ...way, state: { carried } })
}

/**
 * For a screen that only a fresh page can show: it finds the history as if the screen had opened here, with all that it
 * was opened with.
 */
export function enterBeforeReload({ fullPath }: RouteLocationNormalized): void {
  const carried = latestOpened?.path === fullPath ? latestOpened.carried : undefined
  router.options.history.push(fullPath, { carried })
}

function pathValuesOf(name: ScreenName): string[] {
  const record = router.getRoutes().find((route) => route.name === name)
  return [...(record?.path ?? '').matchAll(/:(\w+)/g)].map(([, key]) => key!)
}

/** Opens an in-app path, as links, messages and configured menus give it. */
export function openPath(path: string, way?: Way): Promise<NavigationFailure | void | undefined> {
  countTap()
  return way?.query
    ? router.push({ path, query: way.query, replace: way.replace })
    : way?.replace
      ? router.replace(path)
      : router.push(path)
}

/** Home from a screen that never leads anywhere else: to the home page that the learner came from, if they did. */
export function leaveForHome(): void {
  if (isHomePage(previousScreen())) goBack()
  else void openPath('/home')
}

/** Fetches the files of a screen while its data is on the way. */
export function prepareScreen(name: ScreenName): void {
  // A failure shows when the screen opens.
  loadScreen(name).catch(() => undefined)
}

/** The component of a screen, for a place of another subject that shows it among its own. */
export async function loadScreen(name: ScreenName): Promise<Component> {
  if (!router.hasRoute(name)) await knowAllScreens()
  const parts = router.getRoutes().find((route) => route.name === name)?.components
  const screen = parts?.default
  if (typeof screen !== 'function') return screen as Component
  // The router would ask its loader again. Given the screen itself, it opens it within the tap.
  return (parts!.default = (await (screen as () => Promise<{ default: Component }>)()).default)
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
  expectReturn(path)
  return push({ path, query, hash }, way, left.carried)
}

/* What a screen was opened with */

const carriedValues = new WeakMap<object, Record<string, unknown>>()

/** A screen's props: the values of its path, flags as flags, and those that travel with the history entry. */
export function screenProps(route: RouteLocationNormalized): Record<string, unknown> {
  const values = Object.entries(route.params).map(([key, value]) => [key, value || undefined])
  // Also where the path has none: Vue takes a flag that is missing for a no.
  const flags = route.meta.flags?.map((key) => [key, flagOf(route.params[key] as string)]) ?? []
  return { ...Object.fromEntries([...values, ...flags]), ...carriedValues.get(route) }
}

/** A yes or no as addresses have it: "true" from the app, "1" from the platform. */
export function flagOf(value: string | undefined): boolean | undefined {
  return value ? ['true', '1'].includes(value) : undefined
}

/** Adds to what the present screen was opened with: a reload and the way back from a sign-in bring it along. */
export function carryAlong<Name extends ScreenName>(name: Name, values: Partial<Screens[Name]>): void {
  const { state } = window.history
  const carried = { ...state?.carried, [name]: { ...state?.carried?.[name], ...values } }
  window.history.replaceState({ ...state, carried }, '')
}

/**
 * Colleagues share phones: whoever goes back to a screen of somebody else doesn't find the values it was opened with.
 * While nobody is signed in, its learner may still come back. What only leads on is nobody's: a link has come in by it.
 */
function keepFromOthers(): void {
  const { openedBy = '', carried, ...state } = window.history.state ?? {}
  const learnerId = ownId()
  if (!learnerId || openedBy === learnerId || leadsOn(currentRoute())) return
  const own = openedBy ? undefined : carried
  window.history.replaceState({ ...state, carried: own, openedBy: learnerId }, '')
}

/** The login page has come in place of a screen of somebody else. What a visitor has tapped puts it on top of theirs. */
export function wasOpenByOther(): boolean {
  const { openedBy = '' } = window.history.state ?? {}
  return openedBy !== '' && openedBy !== ownId()
}

/** The present screen is nobody's: whoever signs in there finds it. */
export function leaveToNext(): void {
  window.history.replaceState({ ...window.history.state, openedBy: undefined }, '')
}

/** The app hasn't opened the present screen itself: everything that its address says comes from a link. */
export function isOpenedByLink(): boolean {
  return !window.history.state?.carried?.[String(currentRoute().name)]
}

/* What its route says */

/** The header's text as the learner's language has it; a query parameter `routeTitle` wins. */
export function titleOf(route: RouteLocationNormalizedLoaded): string {
  const { routeTitle } = route.query
  return typeof routeTitle === 'string' ? routeTitle : (route.meta.title?.[language.value] ?? '').trim()
}

/** The name by which the screen of a route stays alive; empty where its route doesn't ask for that. */
export function keptName(route: RouteRecordNormalized | undefined): string {
  const screen = route?.components?.default as { name?: string; __name?: string } | undefined
  return (route?.meta.keepAlive && (screen?.name ?? screen?.__name)) || ''
}

/* For guards of routes */

/** They lead on by themselves, and away from whatever was about to open there. */
export const startPages = ['prestart', 'startAD', 'guide']

/** Screens that lead on: nobody is meant to stay there. */
const entrances = [...startPages, 'qrScan', 'login']
const leadsOn = ({ matched, name }: Pick<RouteLocationGeneric, 'matched' | 'name'>): boolean =>
  !matched.length || entrances.includes(String(name))

/** Screens that a visitor may open before signing in, beside those whose route says so. */
const visitorPaths = [
  '/login',
  '/home',
  '/wechatLogin',
  '/resetPass',
  '/recognition',
  '/recognitionLogin',
  '/home/profile',
  '/business-home',
].map((path) => path.toLowerCase())
const visitorScreens = ['activity-gensee-share', 'activity-genseeQN']

type Place = Pick<RouteLocationGeneric, 'matched' | 'meta' | 'name' | 'path'>

export function isForVisitors({ meta, name, path }: Place): boolean {
  return (
    meta.auth === false || visitorPaths.includes(path.toLowerCase()) || visitorScreens.includes(String(name))
  )
}

/** The links to a live broadcast: everybody else has one of their own, though these open without a sign-in, too. */
export const invitesColleagues = ({ name, query }: Pick<RouteLocationGeneric, 'name' | 'query'>): boolean =>
  visitorScreens.includes(String(name)) && query.shareFrom !== 'outside'

/** Visitors look around there, and find it again behind the login page. */
export const welcomesVisitors = (route: Place): boolean => isForVisitors(route) && !leadsOn(route)

/** What a route answers that opens no screen: the learner stays where they are, or comes to the home page. */
export function stayAt(from: RouteLocationNormalized): RouteLocationRaw | false {
  return leadsOn(from) ? { path: '/home', replace: true } : false
}

let latestWay: RouteLocationNormalized | undefined
/** To each way the one that came after it. */
const waysInstead = new WeakMap<RouteLocationNormalized, RouteLocationNormalized>()
/** To each way that a tap has begun: is it still the newest wish? */
const wishBehind = new WeakMap<object, () => boolean>()

/**
 * For a guard that has waited: the learner has gone another way meanwhile, or wants something else. The guard then
 * returns nothing, and the navigation ends. A refusal or another target would still move the learner.
 */
export function isCalledOff(to: RouteLocationNormalized): boolean {
  return waysInstead.has(to) || !isStillWished(to)
}

function isStillWished(to: RouteLocationNormalized): boolean {
  return wishBehind.get(to)?.() ?? true
}

/** The learner still wants to get there, but the session has lapsed, and the login page has come between. */
export function isHeldUpBySignIn(to: RouteLocationNormalized): boolean {
  return waysInstead.get(to)?.name === 'login'
}
