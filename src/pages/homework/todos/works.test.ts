import { expect, it } from 'vitest'
import type { WorkToReview } from '@/api/todos'
import { works } from './works'

/** Class homework has a status of its own, which counts where the usual one is missing. */
it.each<[Partial<WorkToReview>, string, string, boolean]>([
  [{ finishStatus: 3 }, '待审核', '点击审核', true],
  [{ finishStatus: 1, score: 855 }, '通过', '成绩：85.5 分', false],
  [{ finishStatus: 4, score: 0 }, '打回重新提交', '成绩：暂无', false],
  [{ finishStatus: 0 }, '待审核', '成绩：暂无', true],
  [{}, '待审核', '成绩：暂无', true],
  [{ approvalStutas: 0, score: 700 }, '通过', '成绩：70 分', false],
  [{ approvalStutas: 1 }, '打回重新提交', '成绩：暂无', false],
])('%o reads %s', (work, status, end, isOpen) => {
  const card = works.cardOf({ id: 'w', taskId: 't', createTime: 0, ...work })
  expect(card).toMatchObject({ status: { text: status }, end, isOpen })
})
