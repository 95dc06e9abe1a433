import { fetchHomeSkin, fetchSkinNumber } from '@/api/company'
import { isBrowser } from '@/commons/env'
import { readRule, type RuleQuestion } from '@/commons/firmRule'
import { startPlugin } from '@/commons/plugin'
import { dynamicCss, initSkin, type Skin } from '@/commons/look/skin'
import { writeText } from '@/commons/storage'
import { askOnce } from '@/commons/session/askOnce'
import { useSysStore } from '../system/sys'

/**
 * Rules that screens look up without waiting: in a store, or in the copy that reading them leaves. One that can't be
 * read leaves the earlier one in force.
 */
const readers = {
  headerConfig: async (question) => isBrowser || readRule('APP_HEADER_CONFIG', question),
  preventConfig: (question) => readRule('PREVENT_SCREENSHOT_CONFIG', question),
  faceDetectConfig: (question) => readRule('FACE_CONFIG', question),
  rewardConfig: async (question) => {
    useSysStore().SET_REWARD((await readRule('REWARD_RULE_CONFIG', question)).value)
  },
  shareConfig: async (question) => {
    useSysStore().SHARE_CONFIG((await readRule('SHARE_CONFIG', question)).value)
  },
  chooseVideo: async (question) => (await study()).chooseVideo(question),
  courseCompleteRule: async (question) => (await study()).courseCompleteRule(question),
} satisfies Record<string, (question: RuleQuestion) => Promise<unknown>>

const study = async () => (await import('../course/study')).useStudyStore()

export type LookedUpRule = keyof typeof readers

export async function readRules(names: LookedUpRule[], question: RuleQuestion = {}): Promise<void> {
  await Promise.all(
    names.map((name) => readers[name](question).catch((failure) => console.warn(String(failure)))),
  )
}

/**
 * The colours of a home page: its own, or those of the firm's built-in skin. Nothing when there are none, or when
 * another home is shown by the time they come.
 */
export async function applySkin(
  companyId: string,
  homeConfigId: string,
  isShown: () => boolean,
): Promise<Skin | undefined> {
  const [number, ownSkin] = await Promise.all([
    askOnce(`skin of ${companyId}`, () => fetchSkinNumber(companyId)),
    fetchHomeSkin(homeConfigId),
  ])
  const text = ownSkin || initSkin(number)
  if (!text || !isShown()) return undefined
  const skin = JSON.parse(text) as Skin
  writeText('skinPeeler', text)
  dynamicCss(skin)
  startPlugin('transColor', { params: [text] })
  return skin
}
