import { fetchHomeSkin, fetchSkinNumber } from '@/api/company'
import { fetchProtectedRule, fetchRuleOf } from '@/api/rules'
import type { SettingsRecord } from '@/api/settings'
import { decrypt } from '@/commons/crypto'
import { isAndroid, isBrowser } from '@/commons/env'
import { localforageKeys } from '@/commons/localforageKeys'
import { getLocalBackendUrl } from '@/commons/platformAddress'
import { startPlugin } from '@/commons/plugin'
import { dynamicCss, initSkin, type Skin } from '@/commons/skin'
import { readJson, writeText } from '@/commons/storage'
import { useSysStore } from '../system/sys'
import { askOnce } from './visit'
import { personalWatermark, type WatermarkRule } from '@/commons/watermark'

/**
 * What the firm's administrators have set, put where the app's areas look for it. A rule that can't be read
 * leaves the earlier one in force.
 */

/** What lies over every screen: dark or light signs in the phone's status bar. */
export async function readHeaderRule(organizationId: string): Promise<void> {
  if (isBrowser) return
  const { value } = await fetchRuleOf(organizationId, 'APP_HEADER_CONFIG')
  const hasLightHeader = decrypt(value) === '0'
  startPlugin('statusbarColor', { params: [hasLightHeader] })
}

/** For rewards in the community. */
export async function readRewardRule(organizationId: string): Promise<void> {
  useSysStore().SET_REWARD(await fetchProtectedRule(organizationId, 'REWARD_RULE_CONFIG'))
}

/** For the share sheet. */
export async function readShareRule(organizationId: string): Promise<void> {
  useSysStore().SHARE_CONFIG(await fetchProtectedRule(organizationId, 'SHARE_CONFIG'))
}

/** Watermarks and screenshots. */
export async function readPreventRule(organizationId: string): Promise<void> {
  const rule = await fetchProtectedRule<WatermarkRule>(organizationId, 'PREVENT_SCREENSHOT_CONFIG')
  const member = readJson<SettingsRecord>('localStorage_cache_user_data')?.currentUser
  if (!member) return
  const text = JSON.stringify(personalWatermark(rule, member))
  writeText('COURSE_WATERMAKING', text)
  writeText('enablePrevent', String(rule.appscreen))
  startPlugin('enablePrevent', { androidParams: [rule.appscreen] })
  startPlugin('setWaterMask', { params: [text, getLocalBackendUrl()] })
}

/** Whether hosted videos come as streams, which the phone's own player shows. */
export async function readVideoRule(organizationId: string): Promise<void> {
  const rule = await fetchProtectedRule<{ androidType: string; iosType: string }>(
    organizationId,
    'COURSE_COPY',
  )
  if (isBrowser) return
  const { useStudyStore } = await import('../course/study')
  useStudyStore().ALI_VIDEO_FLAG((isAndroid ? rule.androidType : rule.iosType) === 'm3u8')
}

/** Against courses that play while nobody is there. */
export async function readAntiIdleRule(organizationId: string): Promise<void> {
  const rule = await fetchProtectedRule(organizationId, 'ANTI_BRUSH_COURSE_MECHANISM')
  const { useStudyStore } = await import('../course/study')
  useStudyStore().AUTI_CONFIG(rule)
}

export async function readFaceRule(organizationId: string): Promise<void> {
  const { value } = await fetchRuleOf(organizationId, 'FACE_CONFIG')
  writeText(localforageKeys.rule.FACE_CONFIG, decrypt(value) || '{}', 'sessionStorage')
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
