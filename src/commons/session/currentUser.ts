import type { Member, SettingsRecord } from '@/api/settings'
import { startPlugin } from '../plugin'
import { root } from '../root'
import { readJson, writeText } from '../storage'
import { localforageKeys } from '../storage/localforageKeys'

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
