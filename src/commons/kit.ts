import { UA } from './env'
import { requestAddress } from './address/platformAddress'

/* Helpers for the page itself. Elsewhere, "the kit" is the library of ready-made parts (Vant). */

/** Gives every picture of a text its whole address, and takes everything else from it. */
export function setFullImgUrl(html: string): string {
  return html?.replace(/<img\s(?:[^>]*?\s)?src=(["'])(.*?)\1[^>]*>/gi, (_, _quote, src: string) => {
    const isWhole = src.includes('http') || /^(data|blob):/.test(src)
    const address = isWhole ? src : requestAddress(src)
    return `<img src="${address.replace(/"/g, '&quot;')}" alt="" />`
  })
}

/** The browser's name and version, as the platform notes them with an exam. */
export function getExplorerInfo(): { type: string; version: string } {
  const rules = [
    { mark: 'firefox', type: 'Firefox' },
    { mark: 'micromessenger', type: 'Wechat' },
    { mark: 'chrome', type: 'Chrome' },
    { mark: 'safari', type: 'Safari', versionMark: 'version' },
  ]
  const rule = rules.find(({ mark }) => UA.includes(mark))
  if (!rule) return { type: '', version: '' }
  const version = new RegExp(`${rule.versionMark ?? rule.mark}/([\\d.]+)`).exec(UA)?.[1]
  return { type: rule.type, version: version ?? '' }
}
