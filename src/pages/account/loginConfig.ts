import { reactive } from 'vue'
import { showToast } from '@/commons/toast'
import type { LoginPageRule, RuleKey, RuleValue } from '@/api/ruleTable'
import { fetchSettings } from '@/api/settings'
import { readRule } from '@/commons/firmRule'
import { commonsStrings } from '@/commons/i18n'
import { startPlugin } from '@/commons/plugin'
import { root } from '@/commons/root'
import { readJson, writeText } from '@/commons/storage'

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

/** What the firm offers for signing in. Until its rules have arrived: a password. */
export function useLoginConfig(): {
  config: typeof initialConfig
  init: () => Promise<string>
  websiteHost: () => Promise<void>
} {
  const config = reactive({ ...initialConfig })
  let isKnown = false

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

  /**
   * Reads the four rules at once; each one shows as soon as it is there. Once is enough: a form in which somebody
   * types does not change any more.
   */
  async function websiteHost(): Promise<void> {
    if (isKnown) return
    const organizationId = await init()

    async function follow<Key extends RuleKey>(
      key: Key,
      apply: (value: RuleValue<Key>) => void,
    ): Promise<void> {
      try {
        apply((await readRule(key, { organizationId, timeout: 10_000 })).value)
      } catch (failure) {
        console.warn(String(failure))
        tellOfSlowNetworkLater()
      }
    }

    await Promise.all([
      follow('LOGIN_PAGE_CONFIG', (rule) => {
        isKnown = true
        Object.assign(config, modesOf(rule))
        config.firstMode = config.displayDynamic
        config.isShowFaceBtn = Number(rule.faceValue) === 1 && !root.isWechat
        config.isShowWeChatLoginBtn = Number(rule.weChatLogin) === 1 && !root.isWechat
      }),
      follow('DYNAMIC_PASSWORD_CONFIG', (value) => {
        config.dynamic_pwd_switch = Number(value) === 1
      }),
      follow('REGISTER_CONFIG', (rule) => {
        config.user_register_switch = Number(rule.user_register) === 1
      }),
      follow('SETTING_LANGUAGE', (rule) => {
        config.isEnglish = Number(rule.switchLanguage) === 1
      }),
    ])
  }

  return { config, init, websiteHost }
}

async function askForOrganization(): Promise<string> {
  return (await fetchSettings()).organization.id
}

let slowNetworkTimer: ReturnType<typeof setTimeout> | undefined

/** The form works without its rules: the learner hears of the network once, a little later. */
function tellOfSlowNetworkLater(): void {
  clearTimeout(slowNetworkTimer)
  slowNetworkTimer = setTimeout(() => showToast(commonsStrings.wifiSlowSpeed, { duration: 3000 }), 10_000)
}
