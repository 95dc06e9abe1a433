import type { StudiedSection } from '@/store/course/studyLog'
import { StudyRecorder } from '@/store/course/studyRecorder'

/**
 * The phone's own viewers lie over the app, and `view` lasts until the learner has closed one: all that time is study.
 * Without a section nothing is recorded.
 */
export async function studyInViewer(
  section: StudiedSection | undefined,
  view: () => Promise<unknown>,
): Promise<void> {
  const recorder = section && new StudyRecorder(section, { isInNativeViewer: true })
  try {
    await view()
  } finally {
    void recorder?.end()
  }
}
