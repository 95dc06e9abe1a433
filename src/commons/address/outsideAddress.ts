import { hasShell, startPlugin } from '@/commons/plugin'
import { isOnOwnOrigin } from './frameSandbox'
import { getLocalBackendUrl, isPlatformAddress } from './platformAddress'
import { settings } from '@/commons/settings'
import { isOnSite, trustedSites } from './trustedSites'
import { isUpload } from './uploads'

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

/** Calls and letters are the phone's own matter: its programs open there, and the app stays. */
export function isForPhone(address: string): boolean {
  return ['tel:', 'sms:', 'mailto:'].includes(parse(address)?.protocol ?? '')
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

/** The pages of known sites: nobody else receives the session, nor does what somebody has uploaded there. */
export function mayReceiveSession(address: string | null | undefined): boolean {
  const page = parse(address)
  if (!page || !isOnKnownSite(page.href) || isUpload(page)) return false
  const isOnPlatform = isOnOwnOrigin(page.href) || isPlatformAddress(page.href)
  return !isOnPlatform || !namesFurtherPage(page)
}

/**
 * This app lies on the platform under more addresses than anybody can list, and opens whatever page its own address names:
 * the session would go along. Each way to write a page's address needs one of these characters; plain words and numbers do
 * without.
 */
function namesFurtherPage({ search, hash }: URL): boolean {
  const timeOfDay = /\d(:|%3a)(?=\d)/gi
  const values = (search + hash.replace(/^#[\w/-]*/, '')).replace(timeOfDay, '')
  return /[/\\:.]|%(2[5ef]|3a|5c|u)/i.test(values)
}

/**
 * Files with these endings can't run a script, whatever they hold. Only the ending counts by which the server goes: it
 * drops what follows a ";" or an encoded "?".
 */
const harmlessFile =
  /^([^;%]|%(?!00|2[35f]|3[bf]|5c)[\da-f]{2})+\.(pdf|jpe?g|png|gif|webp|bmp|mp[34]|m4[av]|mov|wav|docx?|xlsx?|pptx?|csv|wps|epub|txt|zip|rar)$/i

/** Somebody's page on the app's own origin: wherever it isn't locked in, its scripts could read the session. */
export function isUploadedPage(address: string): boolean {
  const page = uploadHere(address)
  return !!page && !harmlessFile.test(page.pathname)
}

/** Browsers show or save it in a tab, but not in a locked frame. */
export function isHarmlessFile(address: string): boolean {
  const file = parse(address)
  return !!file && harmlessFile.test(file.pathname)
}

/** The file service sends it to be saved, and its address doesn't tell of what kind it is. */
export function isOwnDownload(address: string): boolean {
  return !!uploadHere(address)?.pathname.endsWith('/download')
}

function uploadHere(address: string): URL | undefined {
  const page = parse(address)
  return page && isOnOwnOrigin(page.href) && isUpload(page) ? page : undefined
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
