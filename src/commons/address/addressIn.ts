/** People leave out "https://", or paste a whole invitation. Read as an address, that would be a page of our own server. */
export function addressIn(words: string): string {
  const text = words.trim()
  if (/^(https?|ftp):/i.test(text)) return text
  const [, bare] = /^(www\.\S+)/i.exec(text) ?? []
  if (bare) return `http://${bare}`
  // A page of our own may have another one's address as a value.
  const [, pasted] = /[^\w=/](https?:\/\/[^\s，。；）]+)/i.exec(text) ?? []
  return pasted ?? text
}
