import { readText } from '@/commons/storage'
import { settings } from '@/commons/settings'
import { isOnSite } from './trustedSites'

/**
 * Root of the platform's services: the edition's own host, or the site that the learner chose by company name.
 */
export function getLocalBackendUrl(): string {
  const { backendUrl, appVersion } = settings().global
  const site = backendUrl && chosenSite()
  if (!site) return backendUrl
  return site.includes(appVersion) ? site : `${site}/${appVersion}`
}

/** The full address of a request, on the chosen site where there is one. */
export function requestAddress(url: string): string {
  const site = chosenSite()
  const switched = site && !url.includes('cloud-center')

  if (isAbsolute(url)) {
    const ownHost = settings().global.hostName
    const onOwnHost = url === ownHost || url.startsWith(`${ownHost}/`)
    return tidy(switched && onOwnHost ? site + url.slice(ownHost.length) : url)
  }
  const { appVersion, backendUrl } = settings().global
  return tidy(switched ? `${site}/${appVersion}/${url}` : `${backendUrl}/${url}`)
}

/** Only the platform's own hosts receive the learner's session token with a request. */
export function isPlatformAddress(address: string): boolean {
  const { backendUrl, oauthUrl } = settings().global
  return isOnSite(address, [backendUrl, oauthUrl, chosenSite(), getLocalBackendUrl(), ...configuredHosts()])
}

function configuredHosts(): string[] {
  return (import.meta.env.VITE_PLATFORM_HOSTS ?? '').split(',').map((host) => host.trim())
}

/**
 * The site that a company name has led to; empty without one. A phone may remember a site from an edition that had the
 * switch: where this one has none, that site no longer counts.
 */
export function chosenSite(): string {
  if (!window._isOpenChangeSite_) return ''
  const found = Number.parseInt(readText('_app_url_temp_changeCompanyName'), 10) || 0
  return found === 0 ? '' : readText('_app_url_temp_root').replace(/\/+$/, '')
}

function isAbsolute(url: string): boolean {
  return /^[a-z][a-z\d+.-]*:\/\//i.test(url)
}

/** Joined paths carry double slashes; those of the scheme and of the query are meant. */
function tidy(address: string): string {
  const [, scheme = '', path = '', rest = ''] = /^([a-z][a-z\d+.-]*:\/\/)?([^?#]*)(.*)$/i.exec(address) ?? []
  return scheme + path.replace(/\/{2,}/g, '/') + rest
}
