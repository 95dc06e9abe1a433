import type { OpenTask } from '@/api/centre/profile'
import { defineTexts } from '@/commons/texts'
import { useCommonStore } from '../system/common'
import { mustBeOwn } from './isOwn'

const kinds = defineTexts({
  zh: { 1: '课程', 2: '专题', 3: '考试', 4: '调研', 5: '班级', 6: '直播', 7: '考试' },
  en: { 1: 'Course', 2: 'Learning path', 3: 'Exam', 4: 'Survey', 5: 'Class', 6: 'Live', 7: 'Exam' },
})

/** What kind of thing a task is about; undefined for a kind that the app doesn't know. */
export function kindOfTask({ businessType }: OpenTask): string | undefined {
  return (kinds as Partial<Record<string, string>>)[businessType]
}

/** Courses and learning paths are open to everybody; the rest belongs to whom it was given. */
export async function openTask(task: OpenTask & { subjectType?: number }): Promise<void> {
  const { businessType: type, businessId: id, memberId, url, subjectType } = task
  if (![1, 2].includes(Number(type)) && !(await mustBeOwn(memberId))) return
  await useCommonStore().gotoLinkBybusinessType({ type, id, url, subjectType })
}
