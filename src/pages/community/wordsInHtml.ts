/** Plain words for a place that shows HTML: "a<b" is a word of theirs, no tag. Emoji references stay. */
export function wordsInHtml(words: string): string {
  return words.replaceAll('<', '&lt;')
}
