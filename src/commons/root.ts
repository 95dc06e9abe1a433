import { reactive } from 'vue'
import type { Member, SettingsRecord } from '@/api/settings'
import { isWechat } from './env'
import { localforageKeys } from './storage/localforageKeys'
import { startPlugin } from './plugin'
import { settings, type Settings } from './settings'
import { readJson, writeText } from './storage'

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

/**
 * The only way to change the signed-in user, who stands in `root.global.currentUser` and is read there: their names,
 * head portrait, organisation ... after an edit. Null while nobody is known: a session has begun or ended.
 */
export function changeUser(change: Partial<Member> | null): void {
  const { currentUser } = root.global
  // A late answer about somebody who has left.
  if (change && !currentUser && !change.id) return
  const user = change ? ({ ...currentUser, ...change } as Member) : undefined
  root.global = { ...root.global, currentUser: user }

  const remembered = rememberedSettings()
  if (user && user.id === remembered?.currentUser?.id) rememberSettings({ ...remembered, currentUser: user })
}

/*
 * What the phone remembers of the last user and their firm: a start without a network needs it, and a sign-in tells by
 * it whether somebody else has come.
 */

const rememberedKey = localforageKeys.user.SETTINGS

type RememberedSettings = SettingsRecord & {
  /** Somebody has signed in since: it may be this user again. */
  isFormer?: true
}

export function rememberedSettings(): RememberedSettings | null {
  return readJson<RememberedSettings>(rememberedKey)
}

export function rememberSettings(record: RememberedSettings | null): void {
  writeText(rememberedKey, record ? JSON.stringify(record) : '')
  startPlugin('storageSaveNativeCache')
}
