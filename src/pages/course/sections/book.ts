import { openBook } from '@/store/openBook'
import { studyInViewer } from './nativeViewer'
import type { Elsewhere } from './section'

export const book: Elsewhere = {
  open: (section, { isPreview, isWanted }) =>
    openBook(section.resourceId, {
      during: (read) => studyInViewer(isPreview ? undefined : section, read),
      asksFirst: true,
      isWanted,
    }),
}
