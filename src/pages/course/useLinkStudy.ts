import { onBeforeUnmount } from 'vue'
import { openWebPage } from '@/commons/address/showOutsidePage'
import type { StudiedSection } from '@/store/course/studyLog'
import { WebPageStudy } from '@/store/course/webPageStudy'

/** Records the study of a web page while its screen stands: in its frame, and outside. A link from elsewhere is no study. */
export function useLinkStudy(
  section: StudiedSection | undefined,
  name: string,
): { loaded: (() => void) | undefined; openOutside: (address: string) => Promise<void> } {
  const study = section && new WebPageStudy(section)
  onBeforeUnmount(() => study?.end())
  return {
    loaded: study?.loaded,
    // Whoever would rather not open it reads on here.
    openOutside: (address) => openWebPage(address, name).then(study?.openedOutside, console.warn),
  }
}
