import { compareVersions, readAppConfig } from '@/commons/phone/appUpdate'
import { isIOS } from '@/commons/env'
import { showFailure } from '@/commons/failure'
import { localforageKeys } from '@/commons/storage/localforageKeys'
import { openPath } from '@/commons/navigation/screens'
import { settings } from '@/commons/settings'
import { readJson } from '@/commons/storage'
import { useLoginStore, type CachedLogin } from './account/login'

/**
 * While a new version for iPhones is under review, the store's reviewers use a guest's account that the platform
 * names. True: the login page shows with that account filled in, and the reviewer types the password.
 */
export async function iosCheck(): Promise<boolean> {
  const login = useLoginStore()
  const config = isIOS && !login.isLogin ? await readAppConfig() : null
  const isUnderReview =
    !!config?.iosversion && compareVersions(config.iosversion, settings().global.version) < 0
  if (!config?.guestInfo || !isUnderReview || config.guestFlag !== 'true') return false

  login.CACHE_LOGIN({
    _uname: config.guestInfo.account,
    _upwd: '',
    _companyname: config.guestInfo.company,
    PASSWORD_TYPE: 'login-by-user',
    displayDynamic: true,
    userid: '',
  })
  await openPath('/login', { replace: true })
  return true
}

/** Signs the guest out once the version is published, or the platform has closed the account. */
export async function iosCheckOff(): Promise<void> {
  const config = isIOS ? await readAppConfig() : null
  if (!config?.guestInfo) return
  const isPublished = compareVersions(config.iosversion, settings().global.version) === 0
  if (!isPublished && config.guestFlag !== 'false') return

  const cached = readJson<CachedLogin>(localforageKeys.login.CACHE_LOGIN_KEY)
  const isGuest =
    cached?._uname === config.guestInfo.account && cached._companyname === config.guestInfo.company
  if (isGuest) await useLoginStore().logout().catch(showFailure)
}
