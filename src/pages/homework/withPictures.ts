import { getLocalBackendUrl } from '@/commons/platformAddress'

/**
 * Editors lay texts out for wide screens, and name the platform's pictures by their path alone: of each picture only
 * its source stays, as a whole address.
 */
export function withPictures(html: string): string {
  return html.replace(/<img\b[^>]*>/gi, (picture) => {
    const [, , source = ''] = /\ssrc\s*=\s*(["'])(.*?)\1/i.exec(picture) ?? []
    const isWhole = /^([a-z][a-z\d+.-]*:|\/\/)/i.test(source)
    const address = isWhole ? source : `${getLocalBackendUrl()}/${source.replace(/^\//, '')}`
    return `<img src="${address}" alt="">`
  })
}
