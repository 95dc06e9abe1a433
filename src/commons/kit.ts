import { UA } from './env'
import { requestAddress } from './address/platformAddress'

/* Helpers for the page itself. Elsewhere, "the kit" is the library of ready-made parts (Vant). */

type PageFile = {
  src: string
  /** A file with an id is added once. */
  id?: string
  /** Hears the load, or `false` at once where the page has the file already. */
  onload?: (loaded: Event | false) => void
}

/** Adds an outside script to the page. */
export function loadScript({ src, id, onload }: PageFile): void {
  addOnce(Object.assign(document.createElement('script'), { src }), id, onload)
}

/** Adds an outside style sheet to the page. */
export function loadLink({ src, id, onload }: PageFile): void {
  addOnce(Object.assign(document.createElement('link'), { rel: 'stylesheet', href: src }), id, onload)
}

function addOnce(file: HTMLElement, id = '', onload: PageFile['onload']): void {
  if (id && document.head.querySelector(`[id="${CSS.escape(id)}"]`)) {
    onload?.(false)
    return
  }
  file.id = id
  if (onload) file.addEventListener('load', onload)
  document.head.append(file)
}

/** Gives every picture of a text its whole address, and takes everything else from it. */
export function setFullImgUrl(html: string): string {
  return html?.replace(/<img\s(?:[^>]*?\s)?src=(["'])(.*?)\1[^>]*>/gi, (_, _quote, src: string) => {
    const isWhole = src.includes('http') || /^(data|blob):/.test(src)
    const address = isWhole ? src : requestAddress(src)
    return `<img src="${address.replace(/"/g, '&quot;')}" alt="" />`
  })
}

/** Lets a long title run through its line, at a pace that can be read: the class holds the motion. */
export function setMarqueeAntTime(element: HTMLElement, text: string): void {
  const isLong = text.length >= 15
  element.classList.toggle('marquee-scroll', isLong)
  if (isLong) element.style.animationDuration = `${Math.max(6, element.offsetWidth / 50)}s`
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
