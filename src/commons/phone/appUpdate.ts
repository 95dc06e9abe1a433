import { fetchAppConfig, type AppConfig } from '@/api/appConfig'
import { isAndroid, isIOS } from '@/commons/env'
import { showMessageBox } from '@/commons/messageBox'
import { untilCalm } from '@/commons/navigation/untilCalm'
import { presentWish } from '@/commons/navigation/wishes'
import { hasShell, startPlugin } from '@/commons/plugin'
import { settings } from '@/commons/settings'
import { defineTexts } from '@/commons/texts'

const updateStrings = defineTexts({
  zh: {
    title: '更新提示',
    question: (version: string) => `发现新版本${version}，是否前去更新？`,
  },
  en: {
    title: 'Update',
    question: (version: string) => `Version ${version} is available. Update now?`,
  },
})

/** The check that is under way: the login page and the home page ask for one, and the learner reads one question. */
let check: Promise<void> | undefined

/** Offers a newer version of the app on the phone that it is for, and resolves once the learner has answered. */
export function checkOnlineUpdate(): Promise<void> {
  return (check ??= offerUpdate().finally(() => (check = undefined)))
}

async function offerUpdate(): Promise<void> {
  const isUndisturbed = presentWish()
  const config = await readAppConfig()
  const update = config && updateFor(config)
  if (!config || !update) return
  await untilCalm(isUndisturbed)

  const box = { title: updateStrings.title, cancel: config.forceFlag !== 'true', mustRead: true }
  if (config.content && !(await showMessageBox({ ...box, message: config.content }))) return
  if (!(await showMessageBox({ ...box, message: updateStrings.question(update.version) }))) return
  startPlugin('versionDownload', { androidParams: [update.address], iosParams: update.address })
}

/**
 * Null without a network: nothing depends on it. It tells of the app's versions, and a browser or a messenger has none:
 * there, each visit brings the newest page.
 */
export async function readAppConfig(): Promise<AppConfig | null> {
  if (!hasShell()) return null
  try {
    return await fetchAppConfig()
  } catch (failure) {
    console.warn('检测更新失败:', failure)
    return null
  }
}

function updateFor(config: AppConfig): { version: string; address: string } | null {
  const offer = isIOS
    ? { version: config.iosversion, address: config.iosaddrs }
    : isAndroid && { version: config.androidversion, address: config.androidaddrs }
  // A version without a dot stands for "none published".
  if (!offer || !offer.version?.includes('.') || !isSafeSource(offer.address)) return null
  return compareVersions(offer.version, settings().global.version) > 0 ? offer : null
}

/** An installer that anyone on the way could have changed is not offered. Store pages have addresses of their own. */
function isSafeSource(address: string): boolean {
  return (
    /^https:/i.test(address) ||
    (isIOS && /^itms-/i.test(address)) ||
    (import.meta.env.DEV && /^http:/i.test(address))
  )
}

/** Above 0 when the first version is the newer one: 2.3.0 comes after 2.2.10. */
export function compareVersions(one: string, other: string): number {
  const parts = one.split('.').map(Number)
  const otherParts = other.split('.').map(Number)
  for (let place = 0; place < Math.max(parts.length, otherParts.length); place++) {
    const difference = (parts[place] ?? 0) - (otherParts[place] ?? 0)
    if (difference) return difference
  }
  return 0
}
