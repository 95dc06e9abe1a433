import { mayOpen } from './mayOpen'
import { asJudged, isForPhone, isOnKnownSite, isOwnDownload, isUploadedPage } from './outsideAddress'
import { whosePage } from './whosePage'
import { isPhoneMessenger } from '@/commons/env'
import { showFailure } from '@/commons/failure'
import { hasShell, startPlugin } from '@/commons/plugin'
import { untilNextScreen } from '@/commons/onTop'
import { openOnce } from '@/commons/openOnce'

/** Opens the web page that a link names over the screen where the learner is. */
export function showOutsidePage(link = '', title = ''): void {
  if (isForPhone(link)) return location.assign(link)
  const address = findWebAddress(link)
  if (mayOpen(address)) openWebPage(asJudged(address), title).catch(console.warn)
}

/**
 * Opens a web page over the app. Resolves when the learner is back, perhaps with a link that the app is to follow; in a
 * browser once it has opened, for no site has to tell when its tab is closed.
 */
export function openWebPage(
  ...params: [address: string, title: string, session?: string]
): Promise<string | undefined> {
  const [address] = params
  if (isUploadedPage(address) && !hasShell()) {
    void showLocked(address)
    return Promise.resolve(undefined)
  }
  const start = (done: (link?: string) => void, failed: (reason: unknown) => void): void =>
    startPlugin('visitUrl', { params, done, failed })
  return openOnce(address, () => new Promise(start))
}

/** For browsers: a page that could read the session in a tab of its own is locked in over the app, and says whose it is. */
export async function showLocked(address: string): Promise<undefined> {
  // Browsers save it, and its frame would stay empty. A messenger does with it what it can.
  if (isOwnDownload(address) && !isPhoneMessenger) return save(address)
  // The address of a link stands for a moment, before the screen from which it opens is back: it can't tell who stays.
  let isHere = true
  const stay = untilNextScreen(() => (isHere = false))
  try {
    const { showPageOnTop } = await import('@/components/outsidePage/showPageOnTop')
    stay()
    if (isHere) await showPageOnTop({ address, title: whosePage(address), isLinked: true })
  } catch (failure) {
    showFailure(failure)
  }
}

function save(address: string): undefined {
  const link = document.createElement('a')
  link.href = address
  // Whatever the file turns out to be, it doesn't open in the app's place.
  link.download = ''
  link.click()
}

/**
 * The web address in a text that comes with a link. Whatever stands before it is dropped: it could be a script.
 * A host without a dot is none that the world knows; only the platform's own may be called so.
 */
export function findWebAddress(text: unknown): string {
  const [address = ''] = /(https?|ftp):\/\/\S.*/is.exec(String(text ?? '')) ?? []
  return isWebAddress(address) ? address : ''
}

/** The text as a whole is the address of a web page. */
export function isWebAddress(text: string): boolean {
  const [, host = ''] = /^(?:https?|ftp):\/\/([\w-]+(\.[\w-]+)*)/i.exec(text) ?? []
  return host.includes('.') || (!!host && isOnKnownSite(text))
}
