/** The app's own emoji, "emoji1" to "emoji21": the phone's characters, as pictures. */
const characters = [...'😀😄😂😊😍😘😎🤔😮😢😭😡😴🙏👍👏💪🎉🌹☕⭐']

/** A picture's address; nothing for a name that is none of the app's emoji. */
export function emojiPicture(name: string): string | undefined {
  const character = characters[Number(name.replace('emoji', '')) - 1]
  if (!character) return undefined
  const svg =
    '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 24 24">' +
    `<text x="12" y="19" font-size="19" text-anchor="middle">${character}</text></svg>`
  return `data:image/svg+xml,${encodeURIComponent(svg)}`
}

/** Editors store an emoji as "&#xemoji7;", which an HTML parser takes for a broken character: `tagOf` gives its element. */
export function withEmoji(html: string, tagOf: (name: string, picture: string) => string): string {
  return html.replace(/&#x(emoji\d+);/g, (reference, name: string) => {
    const picture = emojiPicture(name)
    return picture ? tagOf(name, picture) : reference
  })
}
