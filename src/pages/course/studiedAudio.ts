import type { StudiedSection } from '@/store/course/studyLog'

/** An audio section on a page of its own. */
export type StudiedAudio = {
  section: StudiedSection
  /** The page's title, and the line under the record. */
  name: string
  title?: string
  src: string
  /** Bytes. */
  size?: number
}
