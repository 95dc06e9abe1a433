/** How many videos are framed in a text, and the address of the first. */
export function filterVideoInfo(html: string | null | undefined): { videoUrl: string; videoNum: number } {
  const frames = html?.match(/<iframe.*?>/gi) ?? []
  const [, , videoUrl = ''] = /\ssrc=(["'])(.*?)\1/i.exec(frames[0] ?? '') ?? []
  return { videoUrl, videoNum: frames.length }
}

/** "#2A70C9" as "rgb(42,112,201)"; any other text in lower case. */
export function setColorRgbVal(colour: string): string {
  const text = colour.toLowerCase()
  if (!/^#([\da-f]{3}|[\da-f]{6})$/.test(text)) return text
  const digits = text.length === 4 ? text.replace(/[\da-f]/g, '$&$&') : text
  const channels = [1, 3, 5].map((start) => parseInt(digits.slice(start, start + 2), 16))
  return `rgb(${channels.join()})`
}
