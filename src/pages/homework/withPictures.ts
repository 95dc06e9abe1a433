import { getModuleCoverUrl } from '@/commons/addresses'

/**
 * Editors lay texts out for wide screens, and name the platform's pictures by their path alone: of each picture only
 * its source stays, as a whole address.
 */
export function withPictures(html: string): string {
  return html.replace(/<img\b[^>]*>/gi, (picture) => {
    const [, , source] = /\ssrc\s*=\s*(["'])(.*?)\1/i.exec(picture) ?? []
    if (!source) return ''
    const isWhole = /^([a-z][a-z\d+.-]*:|\/\/)/i.test(source)
    return `<img src="${isWhole ? source : getModuleCoverUrl(source, 'course')}" alt="">`
  })
}
