import { openScreen } from '@/commons/navigation/screens'
import { fetchScormPackage } from '../scormPackage'
import type { Elsewhere } from './section'

export const scorm: Elsewhere = {
  async open(section, { isPreview, isWanted }) {
    const scorm = { ...(await fetchScormPackage(section)), isPreview }
    if (isWanted()) await openScreen('CourseUrl', { scorm }, { query: { name: section.name } })
  },
}
