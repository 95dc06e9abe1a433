import type { PDFPageProxy } from 'pdfjs-dist'
import type { TextContent } from 'pdfjs-dist/types/src/display/api'

/** What stands on a page, to be read aloud. */
export async function wordsOf(page: PDFPageProxy): Promise<string> {
  // `getTextContent` loops over this stream, which iPhones and older web views can’t.
  const parts = (page.streamTextContent({}) as ReadableStream<TextContent>).getReader()
  let words = ''
  for (let part = await parts.read(); !part.done; part = await parts.read())
    for (const item of part.value.items) if ('str' in item) words += item.str + (item.hasEOL ? '\n' : '')
  return withSigns(words)
}

/** Many documents write radicals in place of the signs that look the same; nobody could say those. */
export const withSigns = (words: string): string =>
  words.replace(/[\u2e80-\u2fdf]/g, (radical) => simplified[radical] ?? radical.normalize('NFKC'))

const simplified: Partial<Record<string, string>> = Object.fromEntries(
  '⻅见 ⻉贝 ⻋车 ⻓长 ⻔门 ⻙韦 ⻚页 ⻛风 ⻜飞 ⻝食 ⻢马 ⻥鱼 ⻦鸟 ⻧卤 ⻨麦 ⻩黄 ⻬齐 ⻮齿 ⻰龙 ⻳龟'
    .split(' ')
    .map((pair) => [...pair]),
)
