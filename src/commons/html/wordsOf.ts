/** What a text says, for a place that shows plain words in one line. */
export function wordsOf(html: string | null | undefined): string {
  return bodyOf(inOneLine(html)).textContent.replace(/\s+/g, ' ').trim()
}

/** Once the tags of its lines have gone, a blank stands between them. */
export function inOneLine(html: string | null | undefined): string {
  const text = html ?? ''
  return (firstTag.test(text) ? text : inHtml(text)).replace(lineEnds, ' $&')
}

/** The platform shortens texts: the end of a line that an editor has begun may be gone. */
const firstTag = /^\s*<(p|div|span|section|h[1-6]|table|ul|ol)[\s>]/i

/** What follows them stands in a line or a cell of its own. */
const lineEnds = /<\/?(br|hr|p|div|section|article|h\d|li|dt|dd|td|th|caption|blockquote|pre)\b/gi

/** Nothing in it runs or loads. Blanks at the beginning would be lost before the body. */
export function bodyOf(html: string): HTMLElement {
  return new DOMParser().parseFromString(`<body>${html}`, 'text/html').body
}

const tags = /<\/\w+>|<(br|hr|img)[\s/>]/i

/** What was typed in a plain field has lines, but no tags for them; and "a<b" is a word of it. */
export function inHtml(text: string): string {
  return tags.test(text) ? text : text.replaceAll('<', '&lt;').replaceAll('\n', '<br>\n')
}
