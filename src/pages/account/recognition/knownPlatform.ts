import type { NavigationGuardReturn, RouteLocationNormalized } from 'vue-router'
import { validateCompany } from '@/api/face'
import { errorCodeOf, showFailure } from '@/commons/failure'
import { isCalledOff } from '@/commons/navigation/screens'
import { newestWish } from '@/commons/navigation/wishes'
import { showToast } from '@/commons/toast'
import { writeText } from '@/commons/storage'
import { recognitionString as texts } from '../i18n/recognition'

/** The platform that a face sign-in belongs to. A sign-in by password forgets it. */
export const platformKey = 'recognition_companyName'
export const noPlatformCode = '90123'

/** Remembers the platform; refuses a name that no platform has. */
export async function choosePlatform(name: string): Promise<void> {
  writeText(platformKey, await validateCompany(name))
}

/** An edition of one firm asks nobody for its name. Whoever goes on with the login form meanwhile stays there. */
export async function skipPlatform(
  to: RouteLocationNormalized,
  from: RouteLocationNormalized,
): Promise<NavigationGuardReturn> {
  if (!window.companyName) return true
  const isWanted = newestWish()
  try {
    await choosePlatform(window.companyName)
    if (isCalledOff(to)) return true
    return isWanted() && { name: 'recognitionLogin', query: to.query }
  } catch (failure) {
    if (isCalledOff(to)) return true
    if (!isWanted()) return false
    if (errorCodeOf(failure) === noPlatformCode) showToast(texts.noEnterCompany)
    else showFailure(failure)
    // Where nothing else stands yet, staying would leave an empty page.
    return from.matched.length ? false : { name: 'login', query: to.query }
  }
}
