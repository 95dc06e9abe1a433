import type { ProgressCommit } from '@/api/course'
import { startPlugin } from '@/commons/plugin'
import { keepJson, readJson } from '@/commons/storage'

/** A commit as it waits on the phone: with its log and everything else that a repetition needs. */
export type StudyCommit = {
  userId: string
  resourceId: string
  kind: 'doc' | 'video'
  commit: ProgressCommit
}

/** One list for everybody who signs in on this phone, with one commit a log. */
const storageKey = 'app.common.studycommits'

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

/** What a full phone didn't take: it waits here for the next try. */
let unsaved: StudyCommit[] | undefined

function allCommits(): StudyCommit[] {
  if (unsaved) return unsaved
  const stored = readJson<StudyCommit[]>(storageKey)
  return Array.isArray(stored) ? stored : []
}

function save(commits: StudyCommit[]): void {
  unsaved = keepJson(storageKey, commits) ? undefined : commits
  startPlugin('storageSaveNativeCache')
}
