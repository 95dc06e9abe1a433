import {
  fetchBusinessHomes,
  fetchHomeConfig,
  fetchHomeFooter,
  fetchHomeModules,
  fetchHomeOrganizations,
  type HomeConfig,
  type HomeEntry,
  type HomeModule,
} from '@/api/home'
import { firmRule, readRule } from '@/commons/firmRule'
import { changeTiTle } from '@/commons/look/pageTitle'
import { firmId, root } from '@/commons/root'
import { readJson } from '@/commons/storage'
import { language } from '@/commons/texts'
import { askOnce, forgetAsked } from '@/commons/session/askOnce'
import { useLoginStore } from '../account/login'
import { keepToOfferedLanguage } from '../account/switchLanguage'
import { useMessageStore } from '../message/message'
import { useSysStore } from '../system/sys'
import { fetchBlockItems, isBlockCode } from './blockItems'
import { footerOf } from './footer'
import { fetchBusinessModules, shownOrganization, versionOf } from './businessHome'
import { useHomeStore, type HomeBlock } from './home'

const freshMilliseconds = 60_000

/** Counts the loads of this page's life. */
let lastLoad = 0
/** The load whose modules are still to come. */
let unfinishedLoad = 0
/** The session whose home was loaded last: another one, or a new start of the app, begins a new visit. */
let visitor: string | undefined

/**
 * The learner comes to the home page, or back to it: what the last visit showed stands at once. Within a minute only
 * the unread messages are counted again; after that, new content replaces the old in place. Like the other two, it
 * rejects when the page can't be read; a single block that fails only says so in its state.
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
  const home = useHomeStore()
  const isShown = home.isBusinessHome && home.homeSelectCompony === id
  if (!isShown || (!isUnderWay() && !isFresh())) await loadHome({ id, name: '', type: 1 })
}

/** Everything anew: the learner pulled the page down, or tries again after a failure. */
export async function reloadHome(): Promise<void> {
  forgetAsked()
  void useMessageStore().countWaiting()
  const home = useHomeStore()
  const { isBusinessHome, homeSelectCompony: id } = home
  home.homeLoadedAt = 0
  await loadHome(isBusinessHome ? { id, name: '', type: 1 } : undefined)
}

/** A single block that could not be read: the others stay as they are. */
export async function reloadBlock(block: HomeBlock): Promise<void> {
  const home = useHomeStore()
  const { homeLoad } = home
  block.state = 'loading'
  await fillBlock(block, () => home.homeLoad === homeLoad)
}

/** Another organisation's home, or a business unit's: the former one is gone at once. */
export function switchHome(home: HomeEntry): Promise<void> {
  return loadHome(home)
}

function isUnderWay(): boolean {
  return unfinishedLoad > 0 && unfinishedLoad === useHomeStore().homeLoad
}

function isFresh(): boolean {
  const { homeLoadedAt, homeSortDatas } = useHomeStore()
  const age = Date.now() - homeLoadedAt
  return (
    visitor === useLoginStore().authorization &&
    age >= 0 &&
    age < freshMilliseconds &&
    homeSortDatas.every(({ state }) => state === 'loaded' || state === 'kept')
  )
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
    const entry = wanted ?? (await chosenHome(beginsVisit))
    if (!isCurrent()) return
    const isBusinessHome = entry.type === 1
    if (entry.id !== home.homeSelectCompony) {
      home.HOME_EMPTY_ALL_DATAS()
      home.$patch({ homeLoad: load, homeSelectCompony: entry.id, isBusinessHome })
    }
    if (root.global.currentUser && !isBusinessHome) useSysStore().SYSTEM_SET_ORGANIZATION_ID_SELECT(entry)

    const ahead = takeAhead(entry.id)
    const config = (await ahead?.config) ?? (await fetchHomeConfig(entry, await askedLanguage(entry.id)))
    if (!isCurrent()) return
    const hasNewColours = beginsVisit || config.id !== home.homeConfig
    home.$patch({ homeConfig: config.id, homeNewId: config.organizationId })
    if (hasNewColours) void home.getSkinPeeler({ homeConfigId: config.id })
    void fillFooter()

    const modules = isBusinessHome
      ? await fetchBusinessModules(entry.id)
      : withRecommended((await ahead?.modules) ?? (await fetchHomeModules(config.id)))
    if (!isCurrent()) return
    home.homeSortDatas = blocksOf(modules, home)
    home.$patch({ homeState: 'loaded', homeLoadedAt: Date.now() })
    const wantedNow = home.homeSortDatas.filter(({ state }) => state === 'loading')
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

const blocksOfFirstScreen = 3

/**
 * The modules in their new order. Each keeps what it shows until its new items are there, and those come when the learner
 * is near: most who open the app go on from its first screen.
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
      const mayWait = homeLoadedAt && earlier?.items.length && !isSeenFirst
      return { ...module, items: earlier?.items ?? [], state: mayWait ? 'kept' : 'loading' } as HomeBlock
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

async function fillFooter(): Promise<void> {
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
  }
}

/* Which home, and in which language */

async function chosenHome(beginsVisit: boolean): Promise<HomeEntry> {
  const home = useHomeStore()
  const login = useLoginStore()
  if (login.isLogin && !home.homeSortDatas.length && !askedAhead) askAhead()
  if (login.isLogin ? !root.global.currentUser : !root.global.organization) await login.refreshSettings()
  const { currentUser, organization } = root.global
  if (!currentUser) {
    const edition = readJson<{ companyId?: string }>('APP_CONFIG_INFO')
    return { id: edition?.companyId || organization?.id || '', name: '' }
  }

  const chosen = useSysStore().organizationSelect
  const own = currentUser.rootOrganization
  const defaultRule = chosen ? undefined : askDefaultRule()
  const organizations = askOrganizations().then(keepOrganizations, warn)
  // The list of the last visit will do: the learner need not wait for it.
  const isListKnown = home.homeOrganizationIdDatas.length > 0 || (await organizations)

  // A choice of an earlier visit may be gone, and nothing else would lead away from it.
  const isOffered = (): boolean => [own, ...home.homeOrganizationIdDatas].some(({ id }) => id === chosen?.id)
  if (chosen && (isOffered() || !beginsVisit || !isListKnown)) {
    const { homeLoad } = home
    void organizations.then((isKnown) => {
      if (beginsVisit && isKnown && !isOffered() && home.homeLoad === homeLoad) leaveWithdrawnHome()
    })
    return chosen
  }
  const opensLast = (await defaultRule) === '1'
  return (opensLast && home.homeOrganizationIdDatas.slice(-1)[0]) || own
}

/** The list of the last visit was out of date: the learner belongs to another organisation now. */
function leaveWithdrawnHome(): void {
  useSysStore().organizationSelect = null
  visitor = undefined
  loadHome().catch(warn)
}

const askDefaultRule = () => firmRule('DEFAULT_HOME_PAGE_CONFIGURATION')
const askOrganizations = () => askOnce('organizations', fetchHomeOrganizations)

function keepOrganizations(organizations: HomeEntry[]): true {
  useHomeStore().homeOrganizationIdDatas = organizations
  return true
}

/** The home that most learners see, asked for before the app knows who signed in. It serves one load. */
type Ahead = {
  homeId: string
  config: Promise<HomeConfig | undefined>
  modules: Promise<HomeModule[] | undefined>
}
let askedAhead: Ahead | undefined

/** Right after a sign-in, or on a phone that knows nothing yet: saves the learner two round trips. */
export function askAhead(): void {
  void askDefaultRule()
  askOrganizations().catch(warn)
  const homeId = window.companyId
  askedAhead = undefined
  // In other languages a rule decides first.
  if (!homeId || language.value !== 'zh') return
  const config = fetchHomeConfig({ id: homeId, name: '' }, 1).catch(warn)
  const modules = config.then((found) => found && fetchHomeModules(found.id)).catch(warn)
  askedAhead = { homeId, config, modules }
}

function takeAhead(homeId: string): Ahead | undefined {
  const ahead = askedAhead
  askedAhead = undefined
  return ahead?.homeId === homeId ? ahead : undefined
}

/** 1 Chinese, 2 any other. Learners who read Chinese need not wait for the firm's rule. */
async function askedLanguage(organizationId: string): Promise<1 | 2> {
  const ownFirm = root.global.currentUser?.rootOrganization.id ?? organizationId
  const rule = askOnce('language', () => readLanguageRule(ownFirm)).catch(warn)
  const readsChinese = (): boolean => language.value === 'zh'
  if (readsChinese()) return 1
  // The rule may have changed the language. Without a rule, Chinese is what every firm offers.
  return (await rule) && !readsChinese() ? 2 : 1
}

/** Names the page after the firm, too. */
async function readLanguageRule(organizationId: string): Promise<true> {
  const { companyName, value } = await readRule('SETTING_LANGUAGE', { organizationId })
  if (companyName) changeTiTle(companyName)
  keepToOfferedLanguage(value)
  return true
}

/* What can wait until the page stands, or until somebody wants it */

function readFirmRules(): void {
  import('./firmRules').then(({ readRules }) => readRules(['headerConfig', 'preventConfig'])).catch(warn)
  readRule('PAGE_CHANGE_GREYED', { organizationId: root.global.organization?.id })
    .then(({ value }) => useLoginStore().GRAY_CHANGED(value))
    .catch(warn)
  // Only without other organisations do they decide whether there is a choice at all.
  if (!useHomeStore().homeOrganizationIdDatas.length) void readBusinessHomes()
}

/** The homes of business units, for the choice of a home. */
export async function readBusinessHomes(): Promise<void> {
  if (!useLoginStore().isLogin) return
  await askOnce('business homes', async () => {
    useHomeStore().homebusinesslist = await fetchBusinessHomes()
  }).catch(warn)
}

/** The learner goes on to another screen: now its rules are wanted, too. */
export function leaveHome(): void {
  if (firmId()) void useHomeStore().getSettingConfig().catch(warn)
}

function warn(failure: unknown): undefined {
  console.warn(String(failure))
}
