import { reactive, ref, type Ref } from 'vue'
import type { LoginPageRule, RuleKey, RuleValue } from '@/api/ruleTable'
import { fetchSettings } from '@/api/settings'
import { readRule } from '@/commons/firmRule'
import { hasShell, startPlugin } from '@/commons/plugin'
import { root } from '@/commons/root'
import { readJson, writeText } from '@/commons/storage'
import { useUntilAnswered } from './untilAnswered'

/** What the edition's login page shows of its firm. */
export type ConfigMsg = {
  /** Empty: several firms share the app, and the learner names theirs. */
  companyId: string
  companyName: string
  /** Nothing of the firm's own has been set. */
  local?: boolean
  info: { logoPath?: string; msgOne?: string; msgTwo?: string; msgThree?: string }
}

/** The firm's own record, as the app's start has stored it, else what the edition was built with. */
export function getConfigMsg(): ConfigMsg {
  const stored = readJson<ConfigMsg>('APP_CONFIG_INFO')
  if (stored?.info) return stored
  return {
    companyId: window.companyId,
    companyName: window.companyId && window.companyName,
    local: true,
    info: { msgOne: window.sponsor, msgTwo: window.undertake, msgThree: window.hotline },
  }
}

type Modes = {
  /** True: by password; false: by SMS code. */
  displayDynamic: boolean
  /** The learner may choose between both. */
  loginTypeSwitch: boolean
}

export function modesOf(rule: LoginPageRule): Modes {
  if (!Number(rule.mobileValue ?? 0)) return { displayDynamic: true, loginTypeSwitch: false }
  if (Number(rule.accountValue ?? 1) === 0) return { displayDynamic: false, loginTypeSwitch: false }
  const first = rule.style === 'style-2' ? rule.switch2 : rule.switch
  return { displayDynamic: first ?? true, loginTypeSwitch: true }
}

const initialConfig = {
  displayDynamic: true,
  loginTypeSwitch: false,
  /** The mode whose tab comes first. */
  firstMode: true,
  user_register_switch: false,
  dynamic_pwd_switch: false,
  isShowFaceBtn: false,
  isShowWeChatLoginBtn: false,
  isEnglish: false,
}

/**
 * What the firm offers for signing in. Until its rules have arrived: a password. A late rule adds ways to sign in, and
 * never changes a form that is in use.
 */
export function useLoginConfig(isInUse: () => boolean): {
  config: typeof initialConfig
  configMsg: Ref<ConfigMsg>
  init: () => Promise<string>
} {
  const config = reactive({ ...initialConfig })
  const configMsg = ref(getConfigMsg())
  const untilAnswered = useUntilAnswered()

  /** Finds the organisation whose rules apply. */
  async function init(): Promise<string> {
    const id =
      root.global.currentUser?.rootOrganization?.id ||
      readJson<ConfigMsg>('APP_CONFIG_INFO')?.companyId ||
      window.companyId ||
      (await askForOrganization())
    writeText('app_organization_id', id)
    startPlugin('storageSaveNativeCache')
    return id
  }

  /** Each rule shows as soon as it is there. */
  async function follow<Key extends RuleKey>(
    key: Key,
    organization: Promise<string | undefined>,
    apply: (value: RuleValue<Key>) => void,
  ): Promise<void> {
    const organizationId = await organization
    const rule =
      organizationId && (await untilAnswered((timeout) => readRule(key, { organizationId, timeout })))
    if (rule) apply(rule.value)
  }

  const organization = untilAnswered(init)
  void follow('LOGIN_PAGE_CONFIG', organization, (rule) => {
    const { displayDynamic, loginTypeSwitch } = modesOf(rule)
    if (!isInUse()) config.displayDynamic = displayDynamic
    config.loginTypeSwitch = loginTypeSwitch || config.displayDynamic !== displayDynamic
    config.firstMode = displayDynamic
    config.isShowFaceBtn = Number(rule.faceValue) === 1 && hasShell()
    config.isShowWeChatLoginBtn = Number(rule.weChatLogin) === 1 && hasShell()
  })
  void follow('DYNAMIC_PASSWORD_CONFIG', organization, (value) => {
    config.dynamic_pwd_switch = Number(value) === 1
  })
  void follow('REGISTER_CONFIG', organization, (rule) => {
    config.user_register_switch = Number(rule.user_register) === 1
  })
  void follow('SETTING_LANGUAGE', organization, (rule) => {
    config.isEnglish = Number(rule.switchLanguage) === 1
  })
  // The reader itself keeps the firm's own record.
  void follow('APP_CONFIG_MSG', Promise.resolve(window.companyId), () => (configMsg.value = getConfigMsg()))

  return { config, configMsg, init }
}

async function askForOrganization(): Promise<string> {
  return (await fetchSettings()).organization.id
}
