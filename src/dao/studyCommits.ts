import type { ProgressCommit } from '@/api/course'
import { keptList } from './keptList'

/** A commit as it waits on the phone: with its log and everything else that a repetition needs. */
export type StudyCommit = {
  userId: string
  resourceId: string
  kind: 'doc' | 'video'
  commit: ProgressCommit
}

/** One list for everybody who signs in on this phone, with one commit a log. */
const { all: allCommits, save } = keptList<StudyCommit>('app.common.studycommits')

export function commitsOf(userId: string): StudyCommit[] {
  return allCommits().filter((waiting) => waiting.userId === userId)
}

/** A commit holds the whole time of its log: it takes the place of the one before. */
export function keepCommit(commit: StudyCommit): void {
  const others = allCommits().filter((waiting) => waiting.commit.logId !== commit.commit.logId)
  save([...others, commit])
}

/** The platform has decided on this commit. One that was made since goes on waiting. */
export function dropCommit(commit: StudyCommit): void {
  const text = JSON.stringify(commit)
  save(allCommits().filter((waiting) => JSON.stringify(waiting) !== text))
}
