import type { WatermarkRule } from '@/commons/look/watermark'
import type { CourseTimeRule, ProcessRule } from './course'
import type { PersonRule } from './person'
import type { MenuRule } from './centre/profile'

/**
 * What a firm's administrators set, one line a rule: how its value travels, its type, and the value that counts where
 * the firm has set none. Where this usual value is a text, the firm's is one, too; every other value travels as JSON.
 * `firmRule('SHARE_CONFIG')` reads it.
 */
export const ruleTable = {
  /** The study bill's logo, where `logo` is set. That of the sign-in page comes with `APP_CONFIG_MSG`. */
  ADMIN_LOGO: generalRule<{ logo?: unknown; logoPath?: string }>({}),
  ANTI_BRUSH_COURSE_MECHANISM: protectedRule<AntiIdleRule>({}),
  APP_CONFIG_MSG: plainRule<EditionRule>({}),
  /** "0": dark signs in the phone's status bar. */
  APP_HEADER_CONFIG: protectedRule('1'),
  /** The personal centre's menu. */
  APP_USER_CENTER_CONFIG: generalRule<MenuRule>({}),
  /** Ways to ask for help. */
  BAY_WINDOW_CONFIG: plainRule<{ name: string; value: string; show?: boolean }[]>([]),
  COURSE_CATALOGUE_DISPLAY: generalRule<{ hierarchy?: number | string }>({}),
  COURSE_COMPLETE_RULE: generalRule<ProcessRule>({}),
  /** The kind of file in which hosted videos come: "m3u8" or "mp4". */
  COURSE_COPY: protectedRule<{ androidType?: string; iosType?: string }>({}),
  COURSE_STUDY_TIME_STATISTICS_RULE: generalRule<CourseTimeRule>({}),
  /** "1": of the homes that a learner may open, the last one comes first. */
  DEFAULT_HOME_PAGE_CONFIGURATION: generalRule(''),
  DISCOVER_CONFIG: plainRule<{ url?: string; orgcode?: string }>({}),
  /** 1: learners may sign in by SMS code. */
  DYNAMIC_PASSWORD_CONFIG: protectedRule<number | string>(0),
  FACE_CONFIG: protectedRule<object>({}),
  /** The quiz game's levels, in any order. */
  GAME_LEVEL_SETTINGS: generalRule<GameLevel[]>([]),
  /** "1": the quiz game has its place in the personal centre. */
  GAME_SWITCH: generalRule('1'),
  LIVE_BROADCASE: generalRule<{ open?: boolean; allLecturer?: boolean }>({}),
  LOGIN_PAGE_CONFIG: protectedRule<LoginPageRule>({}),
  /** "1" shows the whole app in greys. */
  PAGE_CHANGE_GREYED: plainRule('0'),
  PERSONAL_INFORMATION_CONFIGURATION: generalRule<PersonRule>({}),
  PREVENT_SCREENSHOT_CONFIG: protectedRule<WatermarkRule>({}),
  PSW_FORCE_UPDATE: plainRule<PasswordRule>({}),
  REGISTER_CONFIG: protectedRule<RegisterRule>({}),
  /** `platform` "1": outside activities have addresses of their own. */
  RESOURCE_STUDY_CONFIG: generalRule<{ platform?: string }>({}),
  REWARD_RULE_CONFIG: protectedRule<RewardRule>({}),
  SETTING_LANGUAGE: protectedRule<LanguageRule>({}),
  SHARE_CONFIG: protectedRule<ShareRule>({}),
  /** "0": the study bill has its dark skin. */
  STUDY_BILL_STYLE: generalRule(''),
  /** Address of the platform's web site. */
  WEBSITE_HOST: plainRule(''),
}

export type RuleKey = keyof typeof ruleTable
export type RuleValue<Key extends RuleKey> = (typeof ruleTable)[Key]['unset']
export type RuleRow<Value = unknown> = {
  /** A general rule is asked for by its key alone and never protected; the others belong to an organisation. */
  travels: 'protected' | 'plain' | 'general'
  unset: Value
}

function protectedRule<Value = string>(unset: Value): RuleRow<Value> {
  return { travels: 'protected', unset }
}

function plainRule<Value = string>(unset: Value): RuleRow<Value> {
  return { travels: 'plain', unset }
}

function generalRule<Value = string>(unset: Value): RuleRow<Value> {
  return { travels: 'general', unset }
}

/* Records of the rules. Numbers may arrive as texts. */

/** Against courses that play while nobody is there. */
export type AntiIdleRule = {
  /** "1": on. */
  appEnableAuti?: string | number
  /** "1": audio is watched, too. */
  appAudio?: string | number
  /** Minutes without a touch. */
  appPauseTime?: string | number
  /** "1": one device at a time. */
  enableUnique?: string | number
}

/** Logo and lines that the firm shows on its login page. */
export type EditionRule = {
  logo?: boolean
  logoPath?: string
  msgOne?: string
  msgTwo?: string
  msgThree?: string
}

/** A grade that players of the quiz game hold from so much experience on. */
export type GameLevel = { exp: number | string; name: string; /** Its badge. */ pic?: string | null }

/** What a firm lets its learners choose. */
export type LanguageRule = {
  /** 0: the language is fixed. 1: learners may switch, where several are offered. */
  switchLanguage?: number | string
  /** The offered languages, joined by commas: 1 Chinese, 2 English. */
  languageGroup?: number | string
}

/** The ways to sign in; 1 switches one on. */
export type LoginPageRule = {
  /** The way to sign in that shows first; true: by password. The other one counts for "style-2". */
  switch?: boolean
  switch2?: boolean
  style?: string
  accountValue?: number | string
  mobileValue?: number | string
  faceValue?: number | string
  weChatLogin?: number | string
}

/** What a firm wants of passwords. */
export type PasswordRule = {
  /** Other than 0: who still has the password of the first day is asked to change it. */
  PSW_FORCE_UPDATE?: number | string
  /** Other than 0: a meter tells how strong a new password is. */
  PSW_CHECK?: number | string
}

/** Who may register. */
export type RegisterRule = {
  /** 1: everybody; 0: nobody. */
  user_register?: number | string
  /** 1: an administrator has to approve. */
  audit_register?: number | string
}

/** Points that learners give each other for good answers. */
export type RewardRule = {
  rewardText?: string
  /** The amounts on offer. */
  reward1?: string
  reward2?: string
  reward3?: string
  /** The largest amount of one's own choice. */
  rewardCustom?: string
  /** "1": on in the community. */
  askSwitch?: string
}

/** 1 lets learners share, and share to each place. */
export type ShareRule = Partial<
  Record<'switchOpen' | 'weChatFriend' | 'weChat' | 'qq' | 'blog' | 'ask', number | string>
>
