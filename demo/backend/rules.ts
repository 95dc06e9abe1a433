import type { PersonRows } from '@/api/person'
import { ruleTable, type RuleKey, type RuleRow } from '@/api/ruleTable'
import { visitorIdOf, type Asker } from './visitor.ts'

/** What the firm's administrators have set. Records travel as JSON text, texts as they are. */
export type RuleValue = object | string

export type Rules = {
  /** The value's text, as it is for whoever asks; undefined for a rule that nobody has set. */
  textOf: (key: string, request: Asker) => string | undefined
  /** For everybody, or for one browser alone. */
  set: (key: string, value: RuleValue, visitorId?: string) => void
}

/** An area of the demo backend adds the rules that its own screens read: `demo.rules.set(...)`. */
export function createRules(): Rules {
  const values = new Map<string, RuleValue>(Object.entries(firmRules))
  const nameOf = (key: string, visitorId: string): string => (visitorId ? `${visitorId} ${key}` : key)
  return {
    textOf: (key, request) => {
      const value = values.get(nameOf(key, visitorIdOf(request))) ?? values.get(key)
      return typeof value === 'object' ? JSON.stringify(value) : value
    },
    set: (key, value, visitorId = '') => void values.set(nameOf(key, visitorId), value),
  }
}

/** Protected rules travel encrypted when they are asked for by organisation. */
export function isProtected(key: string): boolean {
  const rule: RuleRow | undefined = ruleTable[key as RuleKey]
  return rule?.travels === 'protected'
}

const ownRecord: PersonRows = {
  displayObj: {
    isPosition: true,
    isJob: true,
    isPolitical: true,
    isCredentials: true,
    isCredentialsNumber: true,
  },
  editObj: {
    head: true,
    name: true,
    sex: true,
    phoneNumber: true,
    email: true,
    political: true,
    credentials: true,
    credentialsNumber: true,
  },
}

/** Later, in the personal centre, they may change more. */
const wholeRecord: PersonRows = {
  ...ownRecord,
  editObj: { ...ownRecord.editObj, account: true, department: true, position: true, job: true },
}

const firmRules: Record<string, RuleValue> = {
  // Signing in: by password and by SMS code, in both languages, with registration open to everybody.
  LOGIN_PAGE_CONFIG: { switch: true, accountValue: 1, mobileValue: 1, faceValue: 1, weChatLogin: 1 },
  DYNAMIC_PASSWORD_CONFIG: '1',
  REGISTER_CONFIG: { user_register: 1, audit_register: 0 },
  SETTING_LANGUAGE: { switchLanguage: 1, languageGroup: 'zh,en' },
  PSW_FORCE_UPDATE: { PSW_CHECK: 1, PSW_FORCE_UPDATE: 1 },
  BAY_WINDOW_CONFIG: [{ name: '客服热线', show: true, value: '400-800-0001' }],
  APP_CONFIG_MSG: { logo: false },
  WEBSITE_HOST: '{origin}',
  DISCOVER_CONFIG: { url: '{origin}', orgcode: 'orvane' },

  // What members see of their own record, and what they may put right by themselves.
  PERSONAL_INFORMATION_CONFIGURATION: {
    item: { firstLogin: true, popInformation: ownRecord, perInformation: wholeRecord },
  },

  // The look of the app.
  APP_HEADER_CONFIG: '1',
  PAGE_CHANGE_GREYED: '0',
  DEFAULT_HOME_PAGE_CONFIGURATION: '1',

  // Study: how progress counts, when the app asks whether somebody is there, who may copy.
  COURSE_COMPLETE_RULE: { VIDEO_PALY_THRESHOLD: '90', VIDEO_PROCESS_THRESHOLD: '90', TIME_PLAY: '1' },
  COURSE_STUDY_TIME_STATISTICS_RULE: { submitInterval: 60_000, courseCompletionRules: '30' },
  ANTI_BRUSH_COURSE_MECHANISM: { appEnableAuti: '1', appAudio: '0', appPauseTime: '15', enableUnique: '0' },
  ONLINE_USER_NUMBER_CONTROL: { courseDetailMaxNumber: 0 },
  COURSE_CATALOGUE_DISPLAY: { hierarchy: 3 },
  COURSE_COPY: { androidType: 'mp4', iosType: 'mp4' },
  PREVENT_SCREENSHOT_CONFIG: {
    influence: ['course', 'knowledge', 'exam'],
    appscreen: false,
    video: {
      open: true,
      barrage: { select: false, preType: '0', text: '' },
      horseRaceLamp: { select: true, preType: '1', text: '内部资料' },
      imageWatermark: { select: false, file: '', opacity: 50 },
    },
    fileBookImag: { open: true, type: 2, file: '', opacityImg: 80, opacityText: 85, preType: '3', text: '' },
    examPaper: { open: true, type: '2', file: '', opacityImg: 80, opacityText: 90, preType: '1', text: '' },
  },
  FACE_CONFIG: {},

  // Community and live broadcasts.
  SHARE_CONFIG: { switchOpen: 1, weChatFriend: 1, weChat: 1, qq: 1, blog: 1, ask: 1 },
  REWARD_RULE_CONFIG: {
    askSwitch: '1',
    rewardText: '感谢分享，请收下这份心意',
    reward1: '5',
    reward2: '10',
    reward3: '20',
    rewardCustom: '100',
  },
  LIVE_BROADCASE: { open: true, allLecturer: true },
  RESOURCE_STUDY_CONFIG: { platform: '3' },
}
