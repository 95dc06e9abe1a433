import type { Section } from '@/api/course'
import type { useStudyStore } from '@/store/course/study'
import type { Audience } from '../audience'

/**
 * What a section type needs to open. Each type says it in a file of its own and has a row in `index.ts`. The course
 * page checks the order of study first, and lays a failure of any of these functions before the learner with the
 * way on.
 */
export type SectionOpener<Resource = unknown> = InPage<Resource> | Elsewhere

/** Studied on the course page: a player stands in place of the cover. */
export type InPage<Resource> = {
  /** Fetches what the player shows. Rejects when the section has no file. */
  load(section: Section): Promise<Resource>
  player: () => Promise<{ default: PlayerFor<Resource> }>
  /** The video can be heard, too: the page then offers the switch that changes `videoSwitchFlag` of the store. */
  hasSound?(resource: Resource): boolean
}

/**
 * Opens a screen of its own, the phone's viewer or another area's entry check. That place records the study; the
 * store's `currentSection` tells it which section is meant.
 */
export type Elsewhere = {
  open(section: Section, visit: CourseVisit): Promise<unknown>
}

export type CourseVisit = {
  course: NonNullable<ReturnType<typeof useStudyStore>['courseInfo']>
  audience: Audience
  /** For a reviewer nothing is recorded, and whoever opens the section passes that on. */
  isPreview: boolean
  /** False when the learner has gone on while the opener waited for an answer: it opens nothing then. */
  isWanted: () => boolean
  /**
   * For a viewer of the phone. It lies over the app until the learner has closed it, which is how long `task` takes: all
   * that time is study.
   */
  view: (task: () => Promise<unknown>) => Promise<void>
}

export type PlayerProps<Resource> = {
  section: Section
  resource: Resource
  /** Where the learner stopped: second of a video or audio, page of a document. */
  start: number
  /** The learner has begun the course before: video and audio start by themselves. */
  autoplay: boolean
  /** Address of the course's cover, until there is a picture. */
  cover: string
}

/** A player only tells what happens. The page records the study, watches for idle learners and goes on. */
export type PlayerEvents = {
  /** Video or audio starts or goes on. */
  playing: []
  /** At every time update. */
  moved: [second: number, length: number]
  paused: []
  ended: []
  /** The learner has touched a player of the phone, which the page can't see. */
  touched: []
  /** The learner has closed what fills the screen: the cover comes back. */
  closed: []
  /** The file can't be shown. */
  failed: [failure?: unknown]
}

/** What players of video and audio offer to the page, through `defineExpose<PlayerControls>`. */
export type PlayerControls = {
  play: () => void
  pause: () => void
  /** Where the phone's own player covers the page, it asks whether the learner is still there. */
  askWhetherThere?: () => void
}

/** A component whose props fit the resource. */
type PlayerFor<Resource> = new (...given: never[]) => { $props: { resource: Resource } }

/** Lets the compiler compare what is loaded with what the player takes. */
export function playsInPage<Resource>(opener: InPage<Resource>): InPage<Resource> {
  return opener
}
