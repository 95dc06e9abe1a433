import { expect, it } from 'vitest'
import type { FinishStatus } from '@/api/course'
import { markOf } from './itemMarks'

const task = 8
const exam = 9
const course = 10
const live = 14

it.each<{ type: number; status: FinishStatus; counted?: number; says?: string; look?: number }>([
  { type: course, status: 0, says: '未开始', look: 3 },
  { type: course, status: 1, counted: course, says: '学习中', look: 1 },
  { type: course, status: 4, counted: course, says: '已完成', look: 4 },
  { type: exam, status: 0, says: '未开始', look: 3 },
  { type: exam, status: 1, counted: exam, says: '继续考试', look: 1 },
  { type: exam, status: 5, counted: exam, says: '待评卷', look: 3 },
  { type: exam, status: 7, counted: exam },
  { type: task, status: 5, counted: task, says: '待批阅', look: 4 },
  { type: task, status: 2, counted: task },
  { type: live, status: 2, counted: live },
])('an item of type $type with status $status says $says', ({ type, status, counted, says, look }) => {
  const mark = markOf({ sectionType: type, progress: { finishStatus: status, sectionType: counted } })
  expect(mark).toEqual(says && { text: says, look })
})
