import { openScreen } from '@/commons/navigation'
import { useSysStore } from '@/store/system/sys'
import { openPage } from './link'
import type { Elsewhere } from './section'

/** The platform shows some documents by a page of its own; the app shows the others. */
export const pdf: Elsewhere = {
  async open(section, visit) {
    const { resourceId, name } = section
    const { url } = await useSysStore().getDownEncodeAuthAction({ id: resourceId })
    if (!visit.isWanted()) return
    if (url) return openPage(url, section, visit)
    const studied = visit.isPreview ? undefined : section
    await openScreen('CoursePDF', { id: resourceId, fileName: name, section: studied })
  },
}
