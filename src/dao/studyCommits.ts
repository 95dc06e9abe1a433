import type { ProgressCommit } from '@/api/course'
import { keptList } from './keptList'

/** A commit as it waits on the phone: with its log and everything else that a repetition needs. */
export type StudyCommit = {
  userId: string
  resourceId: string
  kind: 'doc' | 'video'
  commit: ProgressCommit
  /** Where the learner has come to since, perhaps on a later log: the platform hears it after the commit. */
  placeSince?: number
}

type OwnSection = Pick<StudyCommit, 'userId' | 'resourceId'>

/** One list for everybody who signs in on this phone, with one commit a log. */
const { all: allCommits, save } = keptList<StudyCommit>('app.common.studycommits')

/** Where learners are in the sections that this page has recorded. */
const places = new Map<string, number>()
const keyOf = ({ userId, resourceId }: OwnSection): string => `${userId} ${resourceId}`

export function commitsOf(userId: string): StudyCommit[] {
  return allCommits().filter((waiting) => waiting.userId === userId)
}

/** A commit holds the whole time of its log: it takes the place of the one before. */
export function keepCommit(commit: StudyCommit): void {
  const others = allCommits().filter((waiting) => waiting.commit.logId !== commit.commit.logId)
  save([...others, { ...commit, placeSince: places.get(keyOf(commit)) }])
}

/** The learner has come to this place. Whatever still waits of the section leads there, in whatever order it arrives. */
export function notePlace(section: OwnSection, place: number): void {
  const key = keyOf(section)
  places.set(key, place)
  if (!allCommits().some((waiting) => keyOf(waiting) === key)) return
  save(allCommits().map((waiting) => (keyOf(waiting) === key ? { ...waiting, placeSince: place } : waiting)))
}

/** Undefined where the commit itself tells the newest place. */
export function placeSince({ commit }: StudyCommit): number | undefined {
  return allCommits().find(isWaitingOf(commit))?.placeSince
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
