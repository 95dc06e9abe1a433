import type { ProgressCommit } from '@/api/course'
import { mayNotKnow } from '@/commons/olderCopy'
import { keptList } from './keptList'

/*
 * A commit whose answer gets lost, on its way through `studyDelivery.ts` and `studyPlaces.ts`:
 *
 * 1. `keepCommit` puts it on the phone, `deliver` sends it. The platform takes it, but nobody here hears so.
 * 2. The learner studies on. `moveCommits` notes on it where they have come to (`placeSince`). The next commit of the log
 *    takes its place, and remembers where the platform may have the learner by now (`placesBefore`).
 * 3. `deliverWaiting` comes half a minute later, or with the network. It first asks where the platform has the learner: a
 *    place that isn't among `placesFromHere` is that of another device, and holds from now on.
 * 4. The commit goes out again. It holds the whole time of its log, so nothing counts twice.
 * 5. What it says of the place may be old: `lastWord` follows with the present one.
 * 6. The platform has said yes, or no for good: `dropCommit`.
 */

/** A commit as it waits on the phone: with its log and everything else that a repetition needs. */
export type StudyCommit = {
  userId: string
  courseId: string
  resourceId: string
  kind: 'doc' | 'video'
  commit: ProgressCommit
  /** Where the platform may have the learner from what this phone told before. */
  placesBefore: number[]
  /** Where the learner has come to since, perhaps on a later log: the platform hears it after the commit. */
  placeSince?: number
}

export type OwnSection = Pick<StudyCommit, 'userId' | 'resourceId'>

/** One list for everybody who signs in on this phone, with one commit a log. */
const { all: allCommits, save } = keptList<StudyCommit>('app.common.studycommits')

/* What this page knows, by section and by log. */

/** Where learners are. */
const places = new Map<string, number>()
/** Where the platform has them. */
const toldPlaces = new Map<string, number>()
/** When it had them last at each earlier place. */
const leftAt = new Map<string, number>()
const lastCommits = new Map<string, ProgressCommit>()
const keyOf = ({ userId, resourceId }: OwnSection): string => `${userId} ${resourceId}`

export function commitsOf(userId: string): StudyCommit[] {
  return allCommits().filter((waiting) => waiting.userId === userId)
}

/** A commit holds the whole time of its log: it takes the place of the one before, which may have arrived or not. */
export function keepCommit(commit: StudyCommit): void {
  const isSameLog = (waiting: StudyCommit): boolean => waiting.commit.logId === commit.commit.logId
  const before = allCommits().find(isSameLog)
  const placesBefore = [...new Set([...commit.placesBefore, ...(before ? placesFromHere(before) : [])])]
  const others = allCommits().filter((waiting) => !isSameLog(waiting))
  save([...others, { ...commit, placesBefore, placeSince: places.get(keyOf(commit)) }])
  lastCommits.set(commit.commit.logId, commit.commit)
}

/** The learner has come to this place: whatever still waits of the section leads there, in whatever order it arrives. */
export function moveCommits(section: OwnSection, place: number): void {
  const key = keyOf(section)
  places.set(key, place)
  if (!allCommits().some((waiting) => keyOf(waiting) === key)) return
  save(allCommits().map((waiting) => (keyOf(waiting) === key ? { ...waiting, placeSince: place } : waiting)))
}

/** All places at which the platform may have the learner by this commit and those before. */
export function placesFromHere({ placesBefore = [], commit, placeSince }: StudyCommit): number[] {
  return [...placesBefore, Number(commit.lessonLocation) || 0, placeSince ?? 0]
}

/**
 * What the platform has to hear last, now that this commit has arrived: that the learner has gone on, or once more the
 * later commit that was quicker. Undefined where that one still waits: it speaks for itself.
 */
export function lastWord({ commit, ...section }: StudyCommit): ProgressCommit | undefined {
  const last = lastCommits.get(commit.logId) ?? commit
  const waiting = allCommits().find((other) => other.commit.logId === commit.logId)
  if (waiting && !isWaitingOf(commit)(waiting)) return undefined
  // What names no place has led nobody away from theirs.
  if (last.lessonLocation === undefined) return last
  const place = waiting?.placeSince ?? places.get(keyOf(section))
  return place === undefined ? last : { ...last, lessonLocation: place }
}

/** Where the learner has come to on this phone. Undefined: nowhere yet, since the app was opened. */
export function placeHere(section: OwnSection): number | undefined {
  return places.get(keyOf(section))
}

/** The platform has the learner at this place, where one was named. */
export function noteTold(section: OwnSection, place: ProgressCommit['lessonLocation']): void {
  if (place === undefined) return
  const now = Number(place) || 0
  const before = toldPlace(section)
  if (now !== before) leftAt.set(`${keyOf(section)} ${before}`, Date.now())
  toldPlaces.set(keyOf(section), now)
}

/** An answer that tells this place may come from an older copy. A place that was never heard of is another device's. */
export function wasJustLeft(section: OwnSection, place: number, askedAt: number): boolean {
  return mayNotKnow(askedAt, leftAt.get(`${keyOf(section)} ${place}`) ?? -Infinity)
}

export function toldPlace(section: OwnSection): number {
  return toldPlaces.get(keyOf(section)) ?? 0
}

/** The platform has decided on this commit. One that was made since goes on waiting. */
export function dropCommit({ commit }: StudyCommit): void {
  const isDecided = isWaitingOf(commit)
  save(allCommits().filter((waiting) => !isDecided(waiting)))
}

function isWaitingOf(commit: ProgressCommit): (waiting: StudyCommit) => boolean {
  const text = JSON.stringify(commit)
  return (waiting) => JSON.stringify(waiting.commit) === text
}
