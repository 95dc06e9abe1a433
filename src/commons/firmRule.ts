import { fetchFirmRule, type ReadRule } from '@/api/rules'
import { ruleTable, type RuleKey, type RuleValue } from '@/api/ruleTable'
import { localforageKeys } from './storage/localforageKeys'
import { getLocalBackendUrl } from './address/platformAddress'
import { startPlugin } from './plugin'
import { accessToken } from './request'
import { firmId, root } from './root'
import { writeJson, writeText } from './storage'
import { askOnce } from './session/askOnce'

export type RuleQuestion = {
  /** Without one: the learner's own firm. */
  organizationId?: string
  /** What the visit has read before isn't good enough. */
  anew?: boolean
  /** Milliseconds. */
  timeout?: number
}

/**
 * What the firm has set, asked once a visit. A rule that can't be read counts as unset, and is asked for again the
 * next time.
 */
export async function firmRule<Key extends RuleKey>(
  key: Key,
  question?: RuleQuestion,
): Promise<RuleValue<Key>> {
  try {
    return (await readRule(key, question)).value
  } catch (failure) {
    console.warn(`The rule ${key} can't be read.`, String(failure))
    return ruleTable[key].unset
  }
}

/** Like `firmRule`, but it rejects where the rule can't be read. */
export function readRule<Key extends RuleKey>(
  key: Key,
  { organizationId = firmId(), anew, timeout }: RuleQuestion = {},
): Promise<ReadRule<Key>> {
  async function ask(): Promise<ReadRule<Key>> {
    const session = accessToken()
    const rule = await fetchFirmRule(key, organizationId, { timeout })
    const keepCopy = copies[key] as ((rule: ReadRule<Key>) => unknown) | undefined
    // An answer to somebody who has left tells nothing about the learner who is here now.
    if (session === accessToken()) await keepCopy?.(rule)
    return rule
  }
  const isGeneral = ruleTable[key].travels === 'general'
  return askOnce(`rule ${key} of ${isGeneral ? 'everybody' : organizationId}`, ask, anew)
}

/** Clock and battery stand on the firm's header: the phone writes them in a colour that can be read there. */
export async function suitStatusBar(question?: RuleQuestion): Promise<void> {
  const { value } = await readRule('APP_HEADER_CONFIG', question)
  startPlugin('statusbarColor', { params: [value === '0'] })
}

/**
 * Some rules are also stored: for the phone's native side, and for screens that can't wait for an answer. Where a rule
 * can't be read, its earlier copy stays in force.
 */
const copies: { [Key in RuleKey]?: (rule: ReadRule<Key>) => unknown } = {
  APP_CONFIG_MSG: ({ value, companyName }) => {
    writeJson('APP_CONFIG_INFO', {
      companyId: window.companyId,
      companyName: (value.logo && companyName) || window.companyName,
      ...(value.logo && { info: value }),
    })
    startPlugin('storageSaveNativeCache')
  },
  FACE_CONFIG: ({ value }) => writeJson(localforageKeys.rule.FACE_CONFIG, value, 'sessionStorage'),
  LOGIN_PAGE_CONFIG: ({ value }) => writeText('showWeChatLogin', String(value.weChatLogin ?? '')),
  PREVENT_SCREENSHOT_CONFIG: async ({ value }) => {
    const member = root.global.currentUser
    if (!member) return
    const { personalWatermark } = await import('./look/watermark')
    const text = JSON.stringify(personalWatermark(value, member))
    writeText('COURSE_WATERMAKING', text)
    writeText('enablePrevent', String(value.appscreen))
    startPlugin('enablePrevent', { androidParams: [value.appscreen] })
    startPlugin('setWaterMask', { params: [text, getLocalBackendUrl()] })
  },
}
