import { isAndroid } from '@/commons/env'
import { localforageKeys } from './localforageKeys'
import { root } from '@/commons/root'
import { readJson, writeJson } from './'

const keys = localforageKeys.settings

/** Where each lies, and what counts until the learner chooses. */
const settings = {
  /** A film asks before it uses mobile data. */
  asksOnMobileData: { key: keys.S_ALLOW_WIFI_PLAYTIPS, unset: true },
  downloadsOnMobileData: { key: keys.S_ALLOW_WIFI_DOWNLOAD, unset: false },
  /** The phone listens for its wake phrase. */
  wakesByVoice: { key: keys.S_AllOW_VOICE_AWAKEN, unset: false },
  /** Documents: 1 scroll through, 2 turn page by page. */
  documentPreview: { key: keys.S_AllOW_DOCUMENT_PREVIEW, unset: isAndroid ? 2 : 1 },
}

type Settings = typeof settings
type ValueOf<Name extends keyof Settings> = Settings[Name]['unset']

/** What a learner has set for themselves on this phone. Colleagues share phones: each has their own. */
export function ownSetting<Name extends keyof Settings>(name: Name): ValueOf<Name> {
  const { key, unset } = settings[name]
  return readJson<ValueOf<Name>>(placeOf(key)) ?? unset
}

export function keepOwnSetting<Name extends keyof Settings>(name: Name, value: ValueOf<Name>): void {
  writeJson(placeOf(settings[name].key), value)
}

function placeOf(key: string): string {
  return `${root.global.currentUser?.id}_${key}`
}
