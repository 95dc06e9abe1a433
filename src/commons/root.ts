import { reactive } from 'vue'
import type { SettingsRecord } from '@/api/settings'
import { isWechat } from './env'
import { settings, type Settings } from './settings'

/** What every area reads: the signed-in user, the platform's addresses, the network. */
export type Root = {
  /** App-wide busy flag: the loader shows while it is up. */
  loaded: boolean
  global: GlobalRecord
  /** The app runs in the web view of WeChat or WeCom. */
  isWechat: boolean
  isConnectNetwork: boolean
  isWifiNetwork: boolean
  /** A push message came while a start, guide or login screen was shown: the home page takes it up. */
  pushCacheFlag: boolean
  /** False between the phone's `pause` and the next `resume`. */
  isResume: boolean
}

export type GlobalRecord = Settings['global'] & Partial<SettingsRecord>

export const root: Root = reactive({
  loaded: false,
  global: settings().global,
  isWechat,
  isConnectNetwork: true,
  isWifiNetwork: true,
  pushCacheFlag: false,
  isResume: true,
})

/** The organisation whose rules and rankings the learner sees: their firm, for a visitor the one that the app shows. */
export function firmId(): string {
  const { currentUser, organization } = root.global
  return currentUser?.rootOrganization.id ?? organization?.id ?? ''
}

/** The company within the firm that the learner belongs to. */
export function companyId(): string {
  return root.global.currentUser?.companyOrganization?.id ?? firmId()
}

/** Who is signed in; empty while nobody is known. */
export function ownId(): string {
  return root.global.currentUser?.id ?? ''
}

/** Lays what the backend told about user and firm over the edition's own settings. */
export function setGlobal(record: Partial<SettingsRecord>): void {
  root.global = { ...settings().global, ...record }
}
