import { language, type Language } from './texts'

/** Values as the learner reads them. */

const shortForms: Record<Language, Intl.NumberFormat> = {
  zh: new Intl.NumberFormat('zh-CN', { notation: 'compact', maximumFractionDigits: 1 }),
  en: new Intl.NumberFormat('en', { notation: 'compact', maximumFractionDigits: 1 }),
}

/** A count that fits into every row: whole up to four digits, then short, as "1234.6万" or "12.3M". */
export function shortNumber(count: number | null | undefined): string {
  const number = Number(count ?? 0)
  return Math.abs(number) < 10_000 ? String(number) : shortForms[language.value].format(number)
}

/** The plain text of an editor's HTML. */
export function filterHTMLTag(html: string | null | undefined): string {
  return (html ?? '')
    .replace(/<\/?[^>]*>/g, '')
    .replace(/\|*\n/, '')
    .replace(/&nbsp;/gi, '')
}

/** The platform may have tidied a text: what somebody has sent is found again without its blanks. */
export const withoutBlanks = (text: string): string => text.replace(/\s/g, '')

/** As much of a text as fits. A sign of two halves, as emoji are, is never cut in the middle: no address holds a half. */
export function beginningOf(text: string, most: number): string {
  return text.slice(0, most).replace(/[\uD800-\uDBFF]$/, '')
}

/** Scores come in tenths. */
export function formatScore(tenths: number | null | undefined): string {
  return ((tenths ?? 0) / 10).toFixed(1)
}

/** A size with three digits: "1.50 KB". */
export function bytesToSize(bytes: number | null | undefined): string {
  const units = ['B', 'KB', 'MB', 'GB', 'TB', 'PB', 'EB', 'ZB', 'YB']
  let size = bytes ?? 0
  let unit = 0
  while (size >= 1024 && unit < units.length - 1) {
    size /= 1024
    unit += 1
  }
  const digits = size >= 999.5 ? size.toFixed(0) : size.toPrecision(3)
  return `${size ? digits : 0} ${units[unit]}`
}

/** A size with one decimal, and without a blank: "1.5KB". */
export function byte2Cover(bytes: number): string {
  if (bytes < 1024) return `${bytes}B`
  if (bytes < 1024 ** 2) return `${(bytes / 1024).toFixed(1)}KB`
  if (bytes < 1024 ** 3) return `${(bytes / 1024 ** 2).toFixed(1)}MB`
  return `${(bytes / 1024 ** 3).toFixed(1)}GB`
}

/** For example "138****0000". */
export function hidePhoneNumber(phone: string): string {
  return phone && `${phone.slice(0, 3)}****${phone.slice(7)}`
}

/** For example "li***na@learn.example"; the shorter the name, the less of it shows. */
export function hideEmailName(address: string): string {
  const [name = '', domain] = address.split('@')
  if (!name) return address
  const shown = name.length > 5 ? 2 : name.length > 2 ? 1 : 0
  const masked = shown ? name.slice(0, shown) + '*'.repeat(name.length - 2 * shown) + name.slice(-shown) : ''
  return `${masked}@${domain}`
}

/** How many pictures a text holds, and the address of the first. */
export function filterImgInfo(html: string | null | undefined): { firstImg: string; imgNum: number } {
  const [, first = ''] = /<img src="([^>]*)/.exec(html ?? '') ?? []
  return {
    firstImg: /^http+[^\s"]*\.\w+/.exec(first)?.[0] ?? '',
    imgNum: html?.match(/<img/g)?.length ?? 0,
  }
}
