import { getModuleCoverUrl } from './addresses'
import { getLocalBackendUrl } from './platformAddress'

const pictures = /<img\b[^>]*?\ssrc\s*=\s*(["'])(.*?)\1[^>]*>/gi

/**
 * A text of the platform's editors, in which pictures may name their place on the platform only. Of each picture
 * the address is kept, not the size that it had on a wide screen.
 */
export function withPictures(html: string | null | undefined): string {
  return (html ?? '').replace(
    pictures,
    (_picture, quote: string, source: string) => `<img src=${quote}${wholeAddress(source)}${quote} alt="">`,
  )
}

function wholeAddress(source: string): string {
  // A page that the phone's shell opens from a file has no scheme to lend.
  if (source.startsWith('//')) return `${/^https?:/.exec(getLocalBackendUrl())?.[0] ?? 'https:'}${source}`
  return /^[a-z]+:/i.test(source) ? source : getModuleCoverUrl(source, 'default_watermark')
}
