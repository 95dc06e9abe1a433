import { fetchHomeSkin, fetchSkinNumber } from '@/api/company'
import { isAndroid, isBrowser } from '@/commons/env'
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
  /** Whether hosted videos come as streams, which the phone's own player shows. */
  chooseVideo: async (question) => {
    const { value } = await readRule('COURSE_COPY', question)
    if (isBrowser) return
    const { useStudyStore } = await import('../course/study')
    useStudyStore().ALI_VIDEO_FLAG((isAndroid ? value.androidType : value.iosType) === 'm3u8')
  },
  courseCompleteRule: async (question) => {
    const { value } = await readRule('ANTI_BRUSH_COURSE_MECHANISM', question)
    const { useStudyStore } = await import('../course/study')
    useStudyStore().AUTI_CONFIG(value)
  },
} satisfies Record<string, (question: RuleQuestion) => Promise<unknown>>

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
