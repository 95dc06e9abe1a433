import { request } from '@/commons/request'

/** What the platform publishes about the app's newest versions. */
export type AppConfig = {
  iosversion: string
  androidversion: string
  /** The store's page. */
  iosaddrs: string
  /** The installer. */
  androidaddrs: string
  /** "true": the learner can't put the update off. */
  forceFlag?: string
  /** Release notes. */
  content?: string
  /** "true": a build under review may be opened with the guest's account. */
  guestFlag?: string
  guestInfo?: { account: string; company: string }
}

export function fetchAppConfig(): Promise<AppConfig> {
  return request.get(`${checkUpdateUrl(window._domain_)}?${Date.now()}`)
}

/** It lies beside the edition's web pages; on a shared platform under the edition's own name. */
export function checkUpdateUrl(domain: string): string {
  const [scheme, , host = ''] = domain.split('/')
  return domain.includes('saas')
    ? `${scheme}//${host}/saas/app-${host.split('.')[0]}/app-config.json`
    : `${domain.slice(0, domain.lastIndexOf('/'))}/app-config.json`
}
