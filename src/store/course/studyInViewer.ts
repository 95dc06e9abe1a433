import { stillHere } from '@/commons/navigation/stillHere'
import type { StudiedSection } from './studyLog'
import { StudyRecorder } from './studyRecorder'

declare global {
  interface Window {
    /** The phone's readers call these when the learner puts one aside and takes it up again. */
    docPauseCallBack?: () => void
    docResumeCallBack?: () => void
  }
}

/**
 * The phone's own viewers lie over the app, and `view` lasts until the learner has closed one: all that time is study,
 * but for what the viewer spent in the background. Without a section nothing is recorded.
 */
export async function studyInViewer(
  section: StudiedSection | undefined,
  view: () => Promise<unknown>,
): Promise<void> {
  if (!section) return void (await view())
  const recorder = new StudyRecorder(section, { isInNativeViewer: true, isHeard: stillHere() })
  window.docPauseCallBack = recorder.leave
  window.docResumeCallBack = recorder.comeBack
  try {
    await view()
  } finally {
    delete window.docPauseCallBack
    delete window.docResumeCallBack
    void recorder.end()
  }
}
