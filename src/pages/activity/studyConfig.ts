import type { RuleValue } from '@/api/ruleTable'
import { readRule } from '@/commons/firmRule'
import { readJson, writeJson } from '@/commons/storage'
import { atMost } from '@/commons/time/wait'

export type StudyConfig = RuleValue<'RESOURCE_STUDY_CONFIG'>

const key = 'store.state.activity.home.sResourceStudyConfig'

/** What the last visit knew is good enough to begin with: only the very first one waits for the platform. */
export async function studyConfig(): Promise<StudyConfig> {
  const asked = readRule('RESOURCE_STUDY_CONFIG')
    .then(({ value }) => {
      writeJson(key, value)
      return value
    })
    .catch((failure): StudyConfig => {
      console.warn(failure)
      return {}
    })
  return readJson<StudyConfig>(key) ?? asked
}

/** For what can do without it: that waits a while. */
export async function studyConfigSoon(): Promise<StudyConfig> {
  return (await atMost(3000, studyConfig())) ?? {}
}
