import { isBrowser } from '@/commons/env'
import { addressIn } from '@/commons/address/addressIn'
import { isOnOwnOrigin } from '@/commons/address/frameSandbox'
import { mayOpen } from '@/commons/address/mayOpen'
import { whosePage } from '@/commons/address/whosePage'
import { isEntranceLink, ownPathOf } from '@/commons/address/outsideLinks'
import { openPath, openScreen } from '@/commons/navigation/screens'
import { asJudged, isForPhone, isHarmlessFile, mayReceiveSession } from '@/commons/address/outsideAddress'
import { hasShell } from '@/commons/plugin'
import { openWebPage, showLocked, showOutsidePage } from '@/commons/address/showOutsidePage'
import { readText } from '@/commons/storage'
import { itemOfAddress, openTarget } from './itemOfAddress'
import { signInFirst } from './openAfterSignIn'

/**
 * Links stand in messages, banners, subjects and courses. Most lead to a page of the platform's web edition that
 * the app has as a screen of its own; the others open as web pages.
 */
export type LinkOptions = {
  /** Header of the web page. */
  title?: string
  /** The item that the link belongs to; links to the platform's desktop pages are completed with it. */
  id?: string
  /** The web page gets the learner's session, if its site may have it. */
  withSession?: boolean
  /** The link stands in a text that anybody may have written: its page gets no session, and says whose it is. */
  isFromText?: boolean
  /** An outside address is not opened: the caller does it. */
  onlyInApp?: boolean
  /** The course from whose page a list of surveys is opened. */
  courseId?: string
  /**
   * The item of a subject that holds the link. Where the link is empty, the item may name a subject that opens in its
   * place.
   */
  subjectItem?: { type: number; subjectId: string; isRequired?: boolean; sourceId?: string }
}

export type LinkEnd = {
  /**
   * A screen of the app took over; the address is an outside one and was not opened (`onlyInApp`); the learner is
   * back from the web page; a browser or messenger has opened it, maybe in the app's place; or the address is none that
   * may be opened, which the learner has read.
   */
  end: 'inApp' | 'outside' | 'returned' | 'left' | 'refused'
  /** Once the page was opened: the subject that the link names, else the given `id`. */
  id?: string
}

export async function jumpToUrl(
  link: string | null | undefined,
  options: LinkOptions = {},
): Promise<LinkEnd> {
  const { id, subjectItem } = options
  if (!link) {
    if (subjectItem?.type === 8) {
      const { subjectId, ...rest } = subjectItem
      await openScreen('subject-detail-index', { id: subjectId, ...rest })
    } else if (id) await openScreen('subject-detail-index', { id })
    else if (!mayOpen(link)) return { end: 'refused' }
    return { end: 'inApp' }
  }
  if (isForPhone(link)) {
    location.assign(link)
    return { end: 'returned', id }
  }
  // Somebody's upload may have "link-pc" in its name or behind it: taken for a desktop page, it would learn the token.
  const isDesktopPage = /^[^?#]*\/link-pc(?=[/?#]|$)/.test(link)
  const appLink = link.replace('link-pc', 'link-app')
  const address = id && appLink.includes('link-app') ? `${appLink}/${id}` : appLink
  return follow(address, options, isDesktopPage, appLink)
}

/** `given` is the link without the item's id: that was added here, and names no further page. */
async function follow(
  link: string,
  options: LinkOptions,
  isDesktopPage = false,
  given = link,
): Promise<LinkEnd> {
  const target = isPageOfPlatform(link) && itemOfAddress(link, options.courseId)
  if (target) {
    await openTarget(target)
    return { end: 'inApp' }
  }
  const path = ownPathOf(link)
  if (path) {
    // A link of another system signs its visitor in at the start, as where somebody has typed it.
    if (isEntranceLink(link)) location.assign(link)
    else await openPath(path)
    return { end: 'inApp' }
  }
  const [, subjectId] = /\?subjectId=([^&]+)&/.exec(link) ?? []
  if (subjectId && link.includes('sectionType=3')) return { end: 'returned', id: subjectId }

  const page = asJudged(addressIn(link))
  // The phone opens its own files with the app's rights, also what somebody has uploaded and the learner downloaded.
  if (!mayOpen(/^(https?|ftp):/.test(page) ? page : null)) return { end: 'refused' }
  if (options.onlyInApp) return { end: 'outside' }
  if (options.isFromText && !hasShell()) {
    await showLinkedPage(page)
    return { end: 'left', id: options.id }
  }
  if (isBrowser) {
    await openWebPage(page, '')
    return { end: 'left', id: options.id }
  }
  const mayHaveSession = !options.isFromText && mayReceiveSession(addressIn(given))
  const asksForToken = isDesktopPage && mayHaveSession
  if (asksForToken && !readText('save_cookie')) {
    await signInFirst(() => follow(link, options, isDesktopPage, given))
    return { end: 'inApp' }
  }
  const nextLink = await openWebPage(
    asksForToken ? withToken(page) : page,
    options.isFromText ? whosePage(page) : (options.title ?? ''),
    options.withSession && mayHaveSession ? readText('save_cookie') : '',
  )
  // A page may close with a link that the app is to go on with. It is judged like any other.
  if (nextLink?.includes('/')) {
    await follow(nextLink, { title: options.title, isFromText: options.isFromText })
  }
  return { end: hasShell() ? 'returned' : 'left', id: options.id }
}

/**
 * Shows a page that only a text has named, and says whose it is. On the app's own origin, it may be somebody's upload,
 * which could read the session in a tab of its own: there it stands in a frame.
 */
export async function showLinkedPage(address: string): Promise<void> {
  if (hasShell() || !isOnOwnOrigin(address) || isHarmlessFile(address))
    showOutsidePage(address, whosePage(address))
  else await showLocked(address)
}

/** The platform's pages take the token in their path, before a query, or as a query of its own. */
function withToken(link: string): string {
  const token = readText('save_cookie').replace('authorization=', '')
  const [page, query] = link.split('?')
  return query === undefined ? `${link}?token=${token}` : `${page}/${token.replace('Bearer__', '')}?${query}`
}

/** The platform's pages stand behind a "#". With a token, a subject is meant for the site that has lent it. */
function isPageOfPlatform(link: string): boolean {
  return link.includes('#') && !(link.includes('outTokenVal') && link.includes('/study/subject/detail'))
}
