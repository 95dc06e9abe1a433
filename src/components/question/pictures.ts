import { getModuleCoverUrl } from '@/commons/address/addresses'

const pictureAddress = /(<img\b[^>]*?\ssrc=")([^"]+)/gi

const wholeAddress = (address: string): string =>
  /http|^data:/.test(address) ? address : getModuleCoverUrl(address, 'exam')

/** Pictures of a paper lie on the platform. */
export function withWholeAddresses(html: string): string {
  return html.replace(pictureAddress, (_tag, start: string, address: string) => start + wholeAddress(address))
}

/** Loads the pictures of texts that are still to come. They are there at once as long as somebody keeps the answer. */
export function fetchPictures(texts: readonly string[]): HTMLImageElement[] {
  return texts.flatMap((html) =>
    [...html.matchAll(pictureAddress)].map(([, , address]) => {
      const picture = new Image()
      picture.src = wholeAddress(address!)
      return picture
    }),
  )
}
