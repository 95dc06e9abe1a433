import { finish, type DownloadList, type DownloadRecord } from '@/store/download/downloadRecord'

/** One row of the downloads page: a course with its sections, or a single file. */
export type DownloadGroup = {
  /** Stays the same while sections come and go. */
  id: string
  name: string
  isCourse: boolean
  files: KeyedRecord[]
}

export type KeyedRecord = { key: string; record: DownloadRecord }

/** The learner's own downloads that are complete, or those that are not: courses first, each in the order of asking. */
export function groupsOf(
  list: DownloadList,
  userId: string | undefined,
  isComplete: boolean,
): DownloadGroup[] {
  const courses = new Map<string, DownloadGroup>()
  const others: DownloadGroup[] = []
  for (const [key, record] of Object.entries(list)) {
    if (record.userId !== userId || (record.status === finish) !== isComplete) continue
    const file = { key, record }
    const isCourse = record.type === 'course'
    const group = isCourse ? courses.get(record.parentId) : undefined
    if (group) {
      group.files.push(file)
      continue
    }
    const id = isCourse ? record.parentId : key
    const name = (isCourse && record.parentName) || record.childName
    const begun = { id, name, isCourse, files: [file] }
    if (isCourse) courses.set(id, begun)
    else others.push(begun)
  }
  for (const { files } of courses.values()) {
    files.sort((one, other) => (one.record.index ?? 0) - (other.record.index ?? 0))
  }
  return [...courses.values(), ...others]
}
