import { startTask } from '@/api/course'
import { inAMoment } from '@/commons/lists/withExtras'
import { openPath } from '@/commons/navigation/screens'
import { root } from '@/commons/root'
import { hasAttempts, useExamStore } from '@/store/exam/exam'
import { openItem } from '@/store/openItem'
import type { Elsewhere } from './section'

/* What the learner hands in. Their areas let them in, carry them out and record them. */

export const exam: Elsewhere = {
  async open({ id: sectionId, resourceId: id, name, finishStatus }, { isPreview }) {
    if (isPreview || !hasAttempts(finishStatus))
      return openItem({ kind: 'exam', id, from: 'course', sectionId, isPreview })
    useExamStore().showExamRecords({ id, examName: name, sectionId })
  },
}

export const survey: Elsewhere = {
  open: ({ id, resourceId }, { course, isPreview }) =>
    openItem({
      kind: 'research',
      id: resourceId,
      businessId: course.id,
      from: 'course',
      sectionId: id,
      isPreview,
    }),
}

export const task: Elsewhere = {
  open: async ({ resourceId, referenceId }, { audience, isPreview, isWanted }) => {
    // Nobody reads the answer, but the homework's page comes after it where that is quick.
    if (referenceId && !isPreview) await inAMoment(startTask(referenceId).catch(console.warn))
    if (!isWanted()) return
    await openPath(`/workDetails/null/${resourceId}`, {
      query: {
        memberId: root.global.currentUser?.id,
        ...(isPreview && { preview: 'true', edit: 'false' }),
        ...(audience === 'visitor' && { outResource: 'true' }),
      },
    })
  },
}
