import { hasShell, startPlugin } from '@/commons/plugin'
import { getLocalBackendUrl } from './platformAddress'
import { settings } from '@/commons/settings'
import { isOnSite, trustedSites } from './trustedSites'
import { isUpload, pathAsServed } from './uploads'

/**
 * The one judgement on addresses that come from outside: messages, scanned codes, banners, page queries.
 */

const openableSchemes = ['http:', 'https:', 'ftp:']

/**
 * What may be opened or framed at all: web addresses and the app's own files. A script address would run with
 * the learner's session at hand.
 */
export function isOpenableAddress(address: string | null | undefined): boolean {
  const parsed = parse(address)
  if (!parsed) return false
  return openableSchemes.includes(parsed.protocol) || isOwnFile(parsed)
}

/** Pages of the app and downloads lie in the phone's file system, and so does everything else on it. */
function isOwnFile({ protocol, href }: URL): boolean {
  if (protocol !== 'file:' && protocol !== 'cdvfile:') return false
  // The phone may read these as steps to another folder.
  if (/%2f|%5c|\\/i.test(href)) return false
  return ownFolders().some((folder) => href.startsWith(folder))
}

function ownFolders(): string[] {
  const appFolder = new URL('.', location.href).href
  if (!hasShell()) return [appFolder]
  const downloads = `${startPlugin('file_applicationStorageDirectory')}${settings().global.DOWNLOADDIR}`
  // Each learner's files have a folder of their own: below it on Android, beside it on iOS.
  return [appFolder, `${downloads}/`, `${downloads}_`]
}

/**
 * The pages of known sites: nobody else receives the session, nor does what somebody has uploaded there, nor a page of this
 * app. Those know the learner by themselves, and may open whatever their own address names: the session would go along.
 */
export function mayReceiveSession(address: string | null | undefined): boolean {
  const parsed = parse(address)
  return !!parsed && isOnKnownSite(parsed.href) && !isUpload(parsed) && !isOwnPage(parsed)
}

/** They lie beside the present page, and where the codes lead that people scan. */
function isOwnPage(page: URL): boolean {
  const folder = appFolderOf(page)
  if (folder.endsWith('/app/wechat')) return true
  return page.origin === location.origin && folder === appFolderOf(new URL('.', location.href))
}

/**
 * Where the app would lie if the page were its own: the folder itself, `index.html` or a landing page. Some servers take
 * small letters for capital ones, pass over dots at the end of a name, and know a page without its ".html".
 */
function appFolderOf(page: URL): string {
  return pathAsServed(page)
    .toLowerCase()
    .replace(/(\.|%20)+(?=\/|$)/g, '')
    .replace(/(\/(index|oauth2-center|[\w-]+-auth)(\.html)?)?\/*$/, '')
}

/** The platform itself and the partner sites that the edition trusts. */
export function isOnKnownSite(address: string): boolean {
  return isOnSite(address, [settings().global.hostName, getLocalBackendUrl(), ...trustedSites()])
}

/**
 * The address in the form in which it is judged here. The phone reads some texts otherwise:
 * "http://a.example\@b.example" leads it to b.example.
 */
export function asJudged(address: string): string {
  const parsed = parse(address)
  return parsed && openableSchemes.includes(parsed.protocol) ? parsed.href : address
}

function parse(address: string | null | undefined): URL | null {
  const trimmed = address?.trim()
  if (!trimmed) return null
  try {
    return new URL(trimmed, location.href)
  } catch {
    return null
  }
}
