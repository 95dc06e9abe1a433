import { readJson, writeJson } from '@/commons/storage'

/**
 * A customer firm may bring code of its own, which runs before anything of the app. This finds out where it
 * lies: in the package's own configuration while the code is being developed, else on the platform's list.
 */

export type ModuleEntry = {
  id: string
  name: string
  /** What the module is asked for by: "app" is the one that the start loads. */
  moduleName: string
  /** Base address of the firm's files, with a "/" at its end. */
  domain: string
  moduleLoadPath: string
  description?: string
  /** 1: a style sheet "custom.css" lies beside the code. */
  customCss?: number | string
}

export type CustomModule = Omit<ModuleEntry, 'customCss'> & {
  styleLoadPath?: string
  isLoad?: boolean
}

export type CustomModules = {
  customModuleDomain: string
  styleLoadPath: string
  modules: CustomModule[]
}

declare global {
  interface Window {
    /** The firm's modules, for the app and for the firm's own code, which may ask for more of them. */
    tvlBlackBoxVersion?: string
    tvlCustomModules?: CustomModules | null
    customCssLoad?: boolean
    customRequire: (moduleName: string) => Promise<void>
  }
}

type Configuration = { version?: string; customMode?: string; customModules?: ModuleEntry[] }

/** The app may have to wait for an answer: on a dead network no longer than this. */
const longestWaitMilliseconds = 5000

/** The platform's list as the last start found it. Most firms have no modules, and few ever change them. */
const listKey = 'customModules'

/** The package's own configuration as the last start found it. */
const configurationKey = 'customConfiguration'

/** The firm's code is being developed: it may also lie on a developer's own machine. */
let isDevelopment = false

/**
 * Publishes the firm's modules as page globals; null where the platform did not tell them. Only the first start on a
 * phone waits for configuration and list: the later ones take the last known, and new ones hold from the next start on.
 */
export async function getBlackBoxData(): Promise<void> {
  // Nearly every start needs the platform's list: it is asked for before the package has said so.
  const lastList = listOf(readJson(listKey))
  const platformList = fetchPlatformList()
  const lastConfiguration = readJson<Configuration>(configurationKey)
  const newConfiguration = fetchConfiguration()
  // Who develops a firm's code changes it between two starts.
  const isKnown = lastConfiguration && lastConfiguration.customMode !== 'development'
  const configuration = isKnown ? lastConfiguration : await newConfiguration

  window.tvlBlackBoxVersion = configuration?.version
  isDevelopment = configuration?.customMode === 'development'
  const entries = isDevelopment ? (configuration?.customModules ?? []) : (lastList ?? (await platformList))
  window.tvlCustomModules = entries && extractData(entries)
}

export function extractData(entries: ModuleEntry[]): CustomModules {
  return {
    customModuleDomain: entries[entries.length - 1]?.domain ?? '',
    styleLoadPath: entries.some(({ customCss }) => Number(customCss) === 1) ? 'custom.css' : '',
    modules: entries.map(({ customCss: _, ...module }) => module),
  }
}

/** Code runs with the learner's session at hand: nobody on the way may have changed it. */
export function isSafeSource(address: string): boolean {
  try {
    const { protocol } = new URL(address, location.href)
    return protocol === 'https:' || (isDevelopment && protocol === 'http:')
  } catch {
    return false
  }
}

async function fetchConfiguration(): Promise<Configuration | null | undefined> {
  const configuration = await fetchJson<Configuration>('./custom/config.json')
  if (configuration) writeJson(configurationKey, configuration)
  return configuration
}

async function fetchPlatformList(): Promise<ModuleEntry[] | null> {
  const platform = window._domain_.split('/app/')[0]
  const answer = await fetchJson(`${platform}/api/v1/system/custom-config/front`)
  // For a firm without modules, the platform may answer with nothing at all.
  const entries = answer === null ? [] : listOf(answer)
  if (entries) writeJson(listKey, entries)
  return entries
}

/** Anything else than a list would stop the start. */
function listOf(answer: unknown): ModuleEntry[] | null {
  return Array.isArray(answer) ? (answer as ModuleEntry[]) : null
}

/** Null is an empty answer, `undefined` whatever can't be read in time. */
function fetchJson<T>(address: string): Promise<T | null | undefined> {
  return new Promise((resolve) => {
    const reader = new XMLHttpRequest()
    reader.open('GET', `${address}?_=${Date.now()}`)
    reader.timeout = longestWaitMilliseconds
    reader.onloadend = () => {
      try {
        resolve(answerOf(reader) as T | null | undefined)
      } catch {
        resolve(undefined)
      }
    }
    reader.send()
  })
}

/** The page's own files may lie in the phone, which answers without a status. So does a lost network, with no text. */
function answerOf({ status, responseText }: XMLHttpRequest): unknown {
  if ([200, 204].includes(status) && !responseText.trim()) return null
  return [0, 200].includes(status) ? JSON.parse(responseText) : undefined
}
