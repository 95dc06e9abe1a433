import type { VoteOption } from '@/api/class/votes'

/** What an option says. It travels as HTML; people write words and add pictures. */
export type OptionContent = {
  text: string
  /** Their addresses. */
  pictures: string[]
}

/** `value` is how the platform has it. */
export type WrittenOption = Pick<VoteOption, 'value'> & OptionContent

export function contentOf(value: string): OptionContent {
  const { body } = read(value)
  const pictures = [...body.querySelectorAll('img')].map((picture) => picture.getAttribute('src') ?? '')
  return { text: body.textContent ?? '', pictures: pictures.filter(Boolean) }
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
  return !!read(value).body.querySelector(':not(p):not(br):not(img)')
}

/** Nothing in it runs or loads. Blanks at the beginning would be lost before the body. */
function read(html: string): Document {
  return new DOMParser().parseFromString(`<body>${html}`, 'text/html')
}

const signs: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' }

function inClear(text: string): string {
  return text.replace(/[&<>"]/g, (sign) => signs[sign]!)
}
