/** The firm's mark over documents, links and pictures: a text or a picture. */
export type PageMark = {
  text?: string
  /** Its address. */
  picture?: string
  /** 0 to 1. */
  opacity: number
}
