import type { PdfFile } from './openPdf'

/** What the pages of a document share, such as its fonts. */
type Shared = { resolve: (id: string, part?: { missingFile?: boolean } | null) => void }

/**
 * Many documents don't bring their Times or Helvetica along. The renderer takes what stands in for them to be as wide,
 * which the letters of Android and of many a computer aren't: they would overlap. So each is measured and fitted into its
 * place, as the renderer does by itself with fonts that it doesn't know.
 */
export function fitLetters(file: PdfFile): void {
  const { commonObjs: shared } = file._transport as { commonObjs: Shared }
  const resolve = shared.resolve.bind(shared)
  shared.resolve = (id, part) => {
    if (part?.missingFile) Object.defineProperty(part, 'remeasure', { value: true })
    resolve(id, part)
  }
}
