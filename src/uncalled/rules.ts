import { ref, shallowRef } from 'vue'
import type { RewardRule, ShareRule } from '@/api/ruleTable'
import { readRule, suitStatusBar } from '@/commons/firmRule'
import { useStudyStore } from '@/store/course/study'

/* Rules of the firm as state. Screens read them with `firmRule`. */

export const reward = shallowRef<RewardRule>({})
export const SET_REWARD = (rule: RewardRule): void => void (reward.value = rule)

export const shareConfig = shallowRef<ShareRule | null>(null)
export const SHARE_CONFIG = (rule: ShareRule): void => void (shareConfig.value = rule)

const anew = { anew: true }
const readers = {
  headerConfig: () => suitStatusBar(anew),
  preventConfig: () => readRule('PREVENT_SCREENSHOT_CONFIG', anew),
  faceDetectConfig: () => readRule('FACE_CONFIG', anew),
  rewardConfig: async () => SET_REWARD((await readRule('REWARD_RULE_CONFIG', anew)).value),
  shareConfig: async () => SHARE_CONFIG((await readRule('SHARE_CONFIG', anew)).value),
  chooseVideo: () => useStudyStore().chooseVideo(anew),
  courseCompleteRule: () => useStudyStore().courseCompleteRule(anew),
}

/** Reads rules anew. One that can't be read leaves the earlier one in force. */
export async function promptlyConfig(names: (keyof typeof readers)[]): Promise<void> {
  await Promise.all(names.map((name) => readers[name]().catch(console.warn)))
}

/** The soft keyboard is up. */
export const inputFlag = ref(false)
export const INPUT_FLAG = (isKeyboardUp: boolean): void => void (inputFlag.value = isKeyboardUp)
