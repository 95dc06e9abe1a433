import {
  fetchBusinessHomes,
  fetchHomeFooter,
  fetchHomeModules,
  type HomeEntry,
  type HomeModule,
} from '@/api/home'
import { withTextId } from '@/api/withTextId'
import { firmRule, readRule } from '@/commons/firmRule'
import { firmId, root } from '@/commons/root'
import { askOnce, forgetAsked } from '@/commons/session/askOnce'
import { whenBackOnline } from '@/commons/whenBackOnline'
import { roughly } from '@/commons/time/wait'
import { useLoginStore } from '../account/login'
import { useMessageStore } from '../message/message'
import { useSysStore } from '../system/sys'
import { fetchBlockItems, isBlockCode } from './blockItems'
import { footerOf } from './footer'
import { fetchBusinessModules, shownOrganization, versionOf } from './businessHome'
import { useHomeStore, type HomeBlock } from './home'
import { getSkinPeeler } from './skin'
import { chosenHome, homeConfigOf, takeAhead } from './whichHome'

const freshMilliseconds = 60_000

/** Counts the loads of this page's life. */
let lastLoad = 0
/** The load whose modules are still to come. */
let unfinishedLoad = 0
/** The session whose home was loaded last: another one, or a new start of the app, begins a new visit. */
let visitor: string | undefined

/**
 * The learner comes to the home page, or back to it: what the last visit showed stands at once. Within a minute only
 * the unread messages are counted again; after that, new content replaces the old in place. Rejects when the page can't
 * be read; a single block that fails only says so in its state.
 */
export async function openHome(): Promise<void> {
  void useMessageStore().countWaiting()
  const home = useHomeStore()
  if (isUnderWay() && !home.isBusinessHome) return
  const chosen = useSysStore().organizationSelect
  const isWanted = !home.isBusinessHome && (!chosen || chosen.id === home.homeSelectCompony)
  if (!isWanted || !isFresh()) await loadHome()
  else if (!home.homeBottomNavConfig.length) await fillFooter()
}

/** The home of a business unit, which its address names. */
export async function openBusinessHome(id: string): Promise<void> {
  void useMessageStore().countWaiting()
  const home = useHomeStore()
  const isShown = home.isBusinessHome && home.homeSelectCompony === id
  if (!isShown || (!isUnderWay() && !isFresh())) await loadHome(unitHome(id))
}

/**
 * Everything anew: the learner pulled the page down, or tries again after a failure. Blocks further down are read once
 * somebody comes near them.
 */
export async function reloadHome(): Promise<void> {
  forgetAsked()
  void useMessageStore().countWaiting()
  const home = useHomeStore()
  const { isBusinessHome, homeSelectCompony: id } = home
  await loadHome(isBusinessHome ? unitHome(id) : undefined)
  getSkinPeeler(home.homeConfig).catch(warn)
}

/** A single block that could not be read: the others stay as they are. */
export async function reloadBlock(block: HomeBlock): Promise<void> {
  const home = useHomeStore()
  const { homeLoad } = home
  block.state = 'loading'
  await fillBlock(block, () => home.homeLoad === homeLoad)
}

/** The learner tries again: what failed together may work again together, and so may the menu. */
export async function reloadFailed(): Promise<void> {
  const { homeSortDatas, homeBottomNavConfig } = useHomeStore()
  const failed = homeSortDatas.filter(({ state }) => state === 'failed')
  await Promise.all([...failed.map(reloadBlock), !homeBottomNavConfig.length && fillFooter()])
}

/** Another organisation's home, or a business unit's: the former one is gone at once. */
export function switchHome(home: HomeEntry): Promise<void> {
  return loadHome(home)
}

/** The home of a business unit, as the list of homes names it. */
function unitHome(id: string): HomeEntry {
  return { id, name: '', type: 1 }
}

/** False while a block shows what the last visit has left: the store survives a restart, with all that it says. */
export function isOfThisVisit({ state }: HomeBlock): boolean {
  const { homeState } = useHomeStore()
  return lastLoad > 0 && homeState === 'loaded' && state === 'loaded'
}

function isUnderWay(): boolean {
  return unfinishedLoad > 0 && unfinishedLoad === useHomeStore().homeLoad
}

function isFresh(): boolean {
  const { homeLoadedAt, homeSortDatas, homeState } = useHomeStore()
  const age = Date.now() - homeLoadedAt
  return (
    homeState !== 'failed' &&
    visitor === useLoginStore().authorization &&
    age >= 0 &&
    age < freshMilliseconds &&
    homeSortDatas.every(wasRead)
  )
}

function wasRead(block?: HomeBlock): boolean {
  return block?.state === 'loaded' || block?.state === 'kept'
}

/**
 * Ends when the modules stand in their order; each then fills by itself. Of several loads only the newest is heard:
 * `isCurrent` is asked after every answer.
 */
async function loadHome(wanted?: HomeEntry): Promise<void> {
  const home = useHomeStore()
  const load = ++lastLoad
  const isCurrent = (): boolean => home.homeLoad === load
  const { authorization } = useLoginStore()
  const beginsVisit = visitor !== authorization
  visitor = authorization
  // An empty home follows a sign-in or a first start, which have just read the settings.
  const hasOldSettings = beginsVisit && home.homeSortDatas.length > 0
  unfinishedLoad = load
  home.$patch({ homeLoad: load, homeState: 'loading' })

  try {
    const entry = withTextId(wanted ?? (await chosenHome(beginsVisit, leaveWithdrawnHome)))
    if (!isCurrent()) return
    const isBusinessHome = entry.type === 1
    if (entry.id !== home.homeSelectCompony) {
      home.HOME_EMPTY_ALL_DATAS()
      home.$patch({ homeLoad: load, homeSelectCompony: entry.id, isBusinessHome })
    }
    if (root.global.currentUser && !isBusinessHome) useSysStore().SYSTEM_SET_ORGANIZATION_ID_SELECT(entry)

    const ahead = takeAhead(entry.id)
    const config = (await ahead?.config) ?? (await homeConfigOf(entry))
    if (!isCurrent()) return
    const hasNewColours = beginsVisit || config.id !== home.homeConfig
    home.$patch({ homeConfig: config.id, homeNewId: config.organizationId })
    if (hasNewColours) getSkinPeeler(config.id).catch(warn)
    void fillFooter()

    const modules = isBusinessHome
      ? await fetchBusinessModules(entry.id)
      : withRecommended((await ahead?.modules) ?? (await fetchHomeModules(config.id)))
    if (!isCurrent()) return
    home.homeSortDatas = blocksOf(modules, home)
    home.$patch({ homeState: 'loaded', homeLoadedAt: Date.now() })
    // Nobody comes near a block that shows nothing.
    const wantedNow = home.homeSortDatas.filter(({ state, items }) => state === 'loading' || !items.length)
    void Promise.all(wantedNow.map((block) => fillBlock(block, isCurrent))).then(async () => {
      if (hasOldSettings) await useLoginStore().refreshSettings().catch(warn)
      if (isCurrent()) readFirmRules()
    })
  } catch (failure) {
    if (!isCurrent()) return
    home.homeState = 'failed'
    for (const block of home.homeSortDatas) if (block.state === 'loading') block.state = 'failed'
    throw failure
  } finally {
    if (unfinishedLoad === load) unfinishedLoad = 0
  }
}

function leaveWithdrawnHome(): void {
  useSysStore().organizationSelect = null
  visitor = undefined
  loadHome().catch(warn)
}

const blocksOfFirstScreen = 3

/**
 * The modules in their new order. Each keeps what it shows until its new items are there: of one that had none, nothing.
 * Further down, new items are read only when the learner comes near: most who open the app go on from its first screen.
 */
function blocksOf(
  modules: HomeModule[],
  { homeSortDatas: shown, homeLoadedAt }: { homeSortDatas: HomeBlock[]; homeLoadedAt: number },
): HomeBlock[] {
  return modules
    .filter(({ moduleCode }) => isBlockCode(moduleCode))
    .map((module, at) => {
      const earlier = shown.find(({ id, moduleCode }) => id === module.id && moduleCode === module.moduleCode)
      // Entries of the menu stand in the module itself.
      const isSeenFirst = at < blocksOfFirstScreen || module.moduleCode === 'quick-nav'
      const isKept = earlier?.items.length ? homeLoadedAt && !isSeenFirst : wasRead(earlier)
      return { ...module, items: earlier?.items ?? [], state: isKept ? 'kept' : 'loading' } as HomeBlock
    })
}

/** What may interest the learner stands at the end. */
function withRecommended(modules: HomeModule[]): HomeModule[] {
  const { isLogin } = useLoginStore()
  return isLogin ? [...modules, { id: 'guess-you-like', moduleCode: 'guess-you-like', name: '' }] : modules
}

async function fillBlock(block: HomeBlock, isCurrent: () => boolean): Promise<void> {
  try {
    const items = await fetchBlockItems(block, shownOrganization())
    if (!isCurrent()) return
    // Items that are the same stay the same objects: a banner does not begin anew.
    if (JSON.stringify(items) !== JSON.stringify(block.items)) Object.assign(block, { items })
    block.state = 'loaded'
  } catch (failure) {
    if (!isCurrent()) return
    console.warn(`The block "${block.name}" keeps what it has.`, String(failure))
    block.state = 'failed'
  }
}

/** Milliseconds before each further try: without the menu, nobody gets any further. */
const footerPauses = [2000, 5000]
let stopWaitingForFooter = (): void => undefined

async function fillFooter(pauses = footerPauses): Promise<void> {
  stopWaitingForFooter()
  const home = useHomeStore()
  const { homeLoad, homeConfig, homeNewId, homeSelectCompony, isBusinessHome } = home
  if (!homeConfig) return
  try {
    const configId = (isBusinessHome && (await versionOf(homeSelectCompony).catch(warn))) || homeConfig
    const entries = await fetchHomeFooter(configId)
    if (home.homeLoad !== homeLoad) return
    home.homeBottomNavConfig = footerOf(entries, {
      configId,
      newsOrganizationId: homeNewId,
      isBusinessHome,
    })
  } catch (failure) {
    warn(failure)
    if (home.homeLoad === homeLoad) fillFooterLater(pauses)
  }
}

/** After a pause, if there is one left, or as soon as the network comes back. */
function fillFooterLater([pause, ...laterPauses]: number[]): void {
  stopWaitingForFooter()
  const tryAgain = (): void => void fillFooter(laterPauses)
  const timer = pause && setTimeout(tryAgain, roughly(pause))
  const stopListening = whenBackOnline(tryAgain)
  stopWaitingForFooter = () => {
    clearTimeout(timer)
    stopListening()
  }
}

/* What can wait until the page stands, or until somebody wants it */

function readFirmRules(): void {
  void firmRule('PREVENT_SCREENSHOT_CONFIG')
  readRule('PAGE_CHANGE_GREYED', { organizationId: root.global.organization?.id })
    .then(({ value }) => useLoginStore().GRAY_CHANGED(value))
    .catch(warn)
  // Only without other organisations do they decide whether there is a choice at all.
  if (!useHomeStore().homeOrganizationIdDatas.length) void readBusinessHomes()
}

/** The homes of business units, for the choice of a home. False: nobody can say which there are. */
export async function readBusinessHomes(): Promise<boolean> {
  if (!useLoginStore().isLogin) return false
  const answer = askOnce('business homes', async () => {
    useHomeStore().homebusinesslist = await fetchBusinessHomes()
    return true
  })
  return (await answer.catch(warn)) ?? false
}

/** The learner goes on to another screen: now its rules are wanted, too. */
export function getSettingConfig(): void {
  if (!firmId()) return
  for (const key of ['SHARE_CONFIG', 'REWARD_RULE_CONFIG', 'FACE_CONFIG'] as const) void firmRule(key)
}

function warn(failure: unknown): undefined {
  console.warn(String(failure))
}
