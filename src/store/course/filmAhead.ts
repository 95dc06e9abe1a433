import type { Section } from '@/api/course'
import { fetchVideoFiles, type VideoFile } from '@/api/files'

type Film = Pick<Section, 'resourceId' | 'isCloud'>

/** Milliseconds. Addresses of files don't hold for ever. */
const keptFor = 60_000
let ahead: { resourceId: string; files: Promise<VideoFile[]>; askedAt: number } | undefined

/** Asks for a film that the learner is about to see, while other answers are still on their way. */
export function askForFilm({ resourceId, isCloud }: Film): void {
  const files = fetchVideoFiles(resourceId, isCloud)
  const asked = (ahead = { resourceId, files, askedAt: Date.now() })
  // Whoever opens the film asks again: the network may be back by then.
  files.catch(() => ahead === asked && (ahead = undefined))
}

/** The film's files in all their definitions. What was asked for ahead counts once. */
export function fetchFilm({ resourceId, isCloud }: Film): Promise<VideoFile[]> {
  const asked = ahead
  ahead = undefined
  const isFresh = asked?.resourceId === resourceId && Date.now() - asked.askedAt < keptFor
  return isFresh ? asked.files : fetchVideoFiles(resourceId, isCloud)
}
