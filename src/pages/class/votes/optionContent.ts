import type { VoteOption } from '@/api/class/votes'
import { bodyOf } from '@/commons/html/wordsOf'

/** What an option says. It travels as HTML; people write words and add pictures. */
export type OptionContent = {
  text: string
  /** Their addresses. */
  pictures: string[]
}

/** `value` is how the platform has it. */
export type WrittenOption = Pick<VoteOption, 'value'> & OptionContent

export function contentOf(value: string): OptionContent {
  const body = bodyOf(value)
  const pictures = [...body.querySelectorAll('img')].map((picture) => picture.getAttribute('src') ?? '')
  return { text: body.textContent, pictures: pictures.filter(Boolean) }
}

/** As long as nothing was changed, what somebody has formatted on a wide screen stays as it is. */
export function valueOf({ value, text, pictures }: WrittenOption): string {
  const isSame = JSON.stringify(contentOf(value)) === JSON.stringify({ text, pictures })
  return isSame
    ? value
    : inClear(text) + pictures.map((path) => `<img src="${inClear(path)}" alt="">`).join('')
}

/** It has links or formatting, which words alone can't keep. */
export function isFormatted(value: string): boolean {
  return !!bodyOf(value).querySelector(':not(p):not(br):not(img)')
}

const signs: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' }

function inClear(text: string): string {
  return text.replace(/[&<>"]/g, (sign) => signs[sign]!)
}
