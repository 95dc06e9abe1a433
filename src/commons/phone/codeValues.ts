/** What a scanned code says behind its last "?". Its values count as they stand: "+" and "%" are part of them. */
export function codeValues(text: string): Partial<Record<string, string>> {
  const pairs = text.slice(text.lastIndexOf('?') + 1).split('&')
  return Object.fromEntries(
    pairs.map((pair) => {
      const [name = '', ...value] = pair.split('=')
      return [name, value.length ? value.join('=') : undefined]
    }),
  )
}
