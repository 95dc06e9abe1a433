import { sectionTypes } from '@/api/course'
import { exam, survey, task } from './assignments'
import { audio } from './audio'
import { book } from './book'
import { pdf } from './document'
import { image } from './image'
import { courseWare, link } from './link'
import { scorm } from './scorm'
import type { SectionOpener } from './section'
import { hostedVideo, video } from './video'

type Name = keyof typeof sectionTypes
/** Files of any other kind can't be opened in the app. */
type Missing = 'other'

const openers: Record<Exclude<Name, Missing>, SectionOpener> = {
  mp4: video,
  mp3: audio,
  onlineVideo: hostedVideo,
  pdf,
  epub: book,
  image,
  url: link,
  scorm,
  kj: courseWare,
  task,
  exam,
  survey,
  assessment: survey,
}

const openerOf = new Map(
  Object.entries(openers).map(([name, opener]) => [sectionTypes[name as Name] as number, opener]),
)

export function findOpener(sectionType: number): SectionOpener | undefined {
  return openerOf.get(sectionType)
}
