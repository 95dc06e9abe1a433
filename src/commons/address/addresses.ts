import type { ResourceConfig } from '@/api/settings'
import { drawingOf, getCoverUrl, type CoverType } from '@/commons/look/covers'
import { isBrowser } from '@/commons/env'
import { hiddenStep } from './hiddenStep'
import { inPath } from './inPath'
import { asJudged, mayReceiveSession } from './outsideAddress'
import { chosenSite, getLocalBackendUrl } from './platformAddress'
import { accessToken } from '@/commons/request'
import { root } from '@/commons/root'
import { settings } from '@/commons/settings'

/**
 * Address of a cover. Without a path, the default picture of its kind; for readers outside the app (`isAbsolute`) one
 * that messengers show, too, at an address that outlives a release.
 */
export function getModuleCoverUrl(
  path: string | null | undefined,
  type: CoverType,
  isAbsolute = false,
): string {
  const own = path && (path.startsWith('http') ? path : onPlatform(path))
  // That of a post is whatever picture its author has put in.
  if (own && !hiddenStep.test(asJudged(own))) return own
  return isAbsolute ? pcDefaultCover(`static/covers/${drawingOf[type]}.png`) : getCoverUrl('', type)
}

/** Address of a picture that belongs to the app's own build, as the platform serves it. */
export function pcDefaultCover(path: string): string {
  return onPlatform(`app/wechat/${path}`)
}

/** Address under which a document viewer may open a file: it carries the learner's token. */
export function getFilePreviewUrl(fileId: string): string {
  const path = `${settings().global.urlRoot}human/file/preview/${inPath(fileId)}`
  return onPlatform(`${path}?access_token=${encodeURIComponent(accessToken())}`)
}

/** Address of a stored file. Sound and video come with a whole address. */
export function convertFileURL(path: string): string {
  return /\.mp[34]/.test(path) ? path : onPlatform(path)
}

type ResourceField = Exclude<keyof ResourceConfig, 'id' | 'name'>

/**
 * Address of a learning file on the server that holds it. With `cloud` 1 it lies with the cloud preview
 * service. Without a path, the server's own address.
 */
export function getResourceUrl(
  configId: string | null | undefined,
  field: ResourceField,
  path?: string | null,
  cloud?: unknown,
): string {
  const file = path?.replace(/\s/g, '')
  if (file?.startsWith('http')) return file
  if (file && cloud === 1) return `${root.global.cloudCdnPreviewAddress}/${file}`

  const servers = root.global.resourceConfigs ?? []
  const named = (id: string): ResourceConfig | undefined => servers.find((server) => server.id === id)
  const server = (named(configId || 'default') ?? named('default'))?.[field] ?? ''
  return file ? `${server}/${file}` : server
}

/** The address that a shared page opens under, from its path in the share site ("/#/..."). */
export function convertShareUrlURL(path: string): string {
  const site = chosenSite()
  window._app_url_temp_root = site
  const shareRoot = site ? `${site}/app/share` : settings().global.shareUrl
  if (isBrowser || !shareRoot) return path

  const { origin, hostname } = new URL(window._domain_)
  if (!window._domain_.includes('saas')) return `${shareRoot}/${path}`
  // Firms on a shared platform have one share page, which is told whose content it shows.
  const service = import.meta.env.VITE_SHARE_SERVICE || origin
  return `${service}/saas/share/?domain=${origin}&key=${hostname.split('.')[0]}${path}`
}

/**
 * What a shared object opens under: its page in the share site, or, on a computer, its own screen. Nothing of this visit
 * goes along.
 */
export function shareAddress({ page, screen }: { page: string; screen: string }): string {
  if (!isBrowser) return convertShareUrlURL(page)
  return `${location.origin}${location.pathname}#${screen}`
}

/** Puts the learner's token where a partner's page asks for it; only a site that may have the session gets it. */
export function replaceToken(address: string): string {
  if (!mayReceiveSession(address)) return address
  return asJudged(address).replace(/\{token\}|%7Btoken%7D/i, () => accessToken())
}

/** For an address that others get to see: some serve one learner, by the session in them. */
export function withoutSession(address: string): string {
  const token = accessToken()
  return token ? address.split(token).join('').split(encodeURIComponent(token)).join('') : address
}

/** A value of an address's query; null when it isn't there. */
export function getQueryStringByUrl(name: string, address: string): string | null {
  const [, query] = /\?(.*)/s.exec(address) ?? []
  const value = queryValue(query ?? '', name)
  return value && value.replace(/%u([\da-f]{4})|(?:%[\da-f]{2})+/gi, decodeEscape)
}

export function queryValue(query: string, name: string): string | null {
  const pair = query.split('&').find((entry) => entry.startsWith(`${name}=`))
  return pair === undefined ? null : pair.slice(name.length + 1)
}

/** Old pages write "%u5B66" for a character where others write its bytes. */
function decodeEscape(escape: string, code?: string): string {
  if (code) return String.fromCharCode(parseInt(code, 16))
  try {
    return decodeURIComponent(escape)
  } catch {
    return escape
  }
}

function onPlatform(path: string): string {
  const platform = getLocalBackendUrl()
  return platform ? `${platform.replace(/\/$/, '')}/${path.replace(/^\//, '')}` : path
}
