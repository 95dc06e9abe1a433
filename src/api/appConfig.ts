import { request } from '@/commons/request'

const paths = {
  advertisement: 'api/v1/system/advertisement-config/get-by-type',
  advertisementPictures: 'api/v1/system/advertisement-config-image',
}

/** What the platform publishes about the app's newest versions; a version that it leaves out is an empty text. */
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

export async function fetchAppConfig(): Promise<AppConfig> {
  // The start's guide waits for this answer: a dead network must not hold the learner there.
  const address = `${checkUpdateUrl(window._domain_)}?${Date.now()}`
  const config = await request.record<Partial<AppConfig>>(address, undefined, { timeout: 5000 })
  return {
    ...config,
    iosversion: config.iosversion ?? '',
    androidversion: config.androidversion ?? '',
    iosaddrs: config.iosaddrs ?? '',
    androidaddrs: config.androidaddrs ?? '',
  }
}

/** It lies beside the edition's web pages; on a shared platform under the edition's own name. */
export function checkUpdateUrl(domain: string): string {
  const [scheme, , host = ''] = domain.split('/')
  return domain.includes('saas')
    ? `${scheme}//${host}/saas/app-${host.split('.')[0]}/app-config.json`
    : `${domain.slice(0, domain.lastIndexOf('/'))}/app-config.json`
}

/** The picture with the code that others scan to get the app. */
export function downloadCodeAddress(domain: string): string {
  const [scheme, , host = ''] = domain.split('/')
  const edition = `app-${host.split('.')[0]}`
  const folder = domain.includes('app-') ? edition : domain.includes('saas') ? `saas/${edition}` : 'app'
  return `${scheme}//${host}/${folder}/qr.png`
}

/** While the app starts, and on the page about it. */
const pictureTypes = { start: 1, about: 3 }

/** Path of the picture that the firm has chosen for that place; empty when it has none. */
export async function fetchFirmPicture(place: keyof typeof pictureTypes): Promise<string> {
  const type = pictureTypes[place]
  const advertisement = await request.get<{ id?: string }>(paths.advertisement, { type })
  if (!advertisement?.id) return ''
  const pictures = await request.list<{ imagePath?: string }>(paths.advertisementPictures, {
    advertisementConfigId: advertisement.id,
  })
  return pictures[0]?.imagePath ?? ''
}
