import { onBeforeUnmount } from 'vue'
import { studyInViewer } from '@/store/course/studyInViewer'
import { StudyRecorder } from '@/store/course/studyRecorder'
import type { StudiedSection } from '@/store/course/studyLog'
import { viewPage } from './sections/link'

/** Records the study of a web page: in its frame from the moment when it stands, outside until the learner is back. */
export function useLinkStudy(
  section: StudiedSection | undefined,
  name: string,
): { loaded: (() => void) | undefined; openOutside: (address: string) => Promise<void> } {
  let recorder: StudyRecorder | undefined
  let hasLeft = false

  function begin(): void {
    if (section && !hasLeft) recorder ??= new StudyRecorder(section)
  }
  function end(): void {
    void recorder?.end()
    recorder = undefined
  }

  async function openOutside(address: string): Promise<void> {
    const wasStanding = !!recorder
    end()
    await studyInViewer(section, () => viewPage(address, name)).catch(console.warn)
    if (wasStanding) begin()
  }

  onBeforeUnmount(() => {
    hasLeft = true
    end()
  })
  return { loaded: section && begin, openOutside }
}
