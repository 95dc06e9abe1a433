import { onBeforeUnmount } from 'vue'
import { StudyRecorder } from '@/store/course/studyRecorder'
import type { StudiedSection } from '@/store/course/studyLog'
import { studyPage } from './sections/link'

/** Records the study of a web page: in its frame from the moment when it stands, outside until the learner is back. */
export function useLinkStudy(
  section: StudiedSection | undefined,
  name: string,
): { loaded: (address: string) => Promise<void>; openOutside: (address: string) => Promise<void> } {
  let recorder: StudyRecorder | undefined
  let hasLeft = false

  function begin(): void {
    if (section && !hasLeft) recorder ??= new StudyRecorder(section)
  }
  function end(): void {
    void recorder?.end()
    recorder = undefined
  }

  /** A frame tells the same of a page and of the browser's own word that there is none. */
  async function loaded(address: string): Promise<void> {
    if (!section || recorder) return
    const hasCome = await fetch(address, { method: 'HEAD', mode: 'no-cors' }).catch(() => undefined)
    if (hasCome) begin()
  }
  /** Some sites show their page, but don't tell that it has come. Who taps into the page has it in front of them. */
  function followTap(): void {
    if (document.activeElement instanceof HTMLIFrameElement) begin()
  }
  window.addEventListener('blur', followTap)

  async function openOutside(address: string): Promise<void> {
    const wasStanding = !!recorder
    end()
    await studyPage(address, name, section).catch(console.warn)
    if (wasStanding) begin()
  }

  onBeforeUnmount(() => {
    hasLeft = true
    window.removeEventListener('blur', followTap)
    end()
  })
  return { loaded, openOutside }
}
