/*
 * Builds a download list of two learners and checks how groupsOf splits it by completeness and
 * gathers sections under their course.
 */
import { expect, it } from 'vitest'
import { downloadKey, type DownloadList, type DownloadRecord } from '@/store/download/downloadRecord'
import { groupsOf } from './downloadGroups'

/**
 * Section s3 stands before s1, and the single file before the course, so the expected rows need
 * both the sorting by index and courses first.
 */
const files: Partial<DownloadRecord>[] = [
  { type: 'knowledge', parentId: 'link1', childId: 'k1', childName: '话术', status: 12 },
  { type: 'course', parentId: 'linc1', childId: 's3', parentName: '消防', status: 12, index: 3 },
  { type: 'course', parentId: 'linc1', childId: 's1', parentName: '消防', status: 12, index: 1 },
  { type: 'course', parentId: 'linc1', childId: 's2', parentName: '消防', status: 11, index: 2 },
  { type: 'course', parentId: 'zhouc1', childId: 's1', userId: 'zhou', status: 12 },
]
const list: DownloadList = Object.fromEntries(
  files.map((file) => {
    // The file's own fields come last, so zhou replaces lin and that record belongs in neither
    // result.
    const record = { userId: 'lin', ...file } as DownloadRecord
    return [downloadKey(record), record]
  }),
)

it.each([
  { isComplete: true, rows: ['消防 s1 s3', '话术 k1'] },
  { isComplete: false, rows: ['消防 s2'] },
])('complete $isComplete: $rows', ({ isComplete, rows }) => {
  const found = groupsOf(list, 'lin', isComplete)
  expect(
    found.map(({ name, files }) => [name, ...files.map(({ record }) => record.childId)].join(' ')),
  ).toEqual(rows)
})
