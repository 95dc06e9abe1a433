import { openBook } from '@/store/openBook'
import { downloadOf } from '../downloads'
import type { Elsewhere } from './section'

export const book: Elsewhere = {
  open: (section, { course, isPreview, isWanted, view }) =>
    openBook(section.resourceId, {
      listedAs: isPreview ? undefined : downloadOf(course, section),
      during: view,
      asksFirst: true,
      isWanted,
    }),
}
