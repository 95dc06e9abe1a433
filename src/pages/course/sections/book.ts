import { openBook } from '@/store/openBook'
import { downloadOf } from '../downloads'
import { studyInViewer } from '@/store/course/studyInViewer'
import type { Elsewhere } from './section'

export const book: Elsewhere = {
  open: (section, { course, isPreview, isWanted }) =>
    openBook(section.resourceId, {
      listedAs: isPreview ? undefined : downloadOf(course, section),
      during: (read) => studyInViewer(isPreview ? undefined : section, read),
      asksFirst: true,
      isWanted,
    }),
}
