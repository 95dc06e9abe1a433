import { removeMarkTask } from '@/api/exam'
import { getMessageMarkPapers, messageMarkPaper } from '@/api/todos'
import { masked } from '@/commons/loadingMask'
import { askHere } from '@/commons/navigation/askHere'
import { openScreen } from '@/commons/navigation/screens'
import { dateTime } from '@/commons/time'
import { showToast } from '@/commons/toast'
import { markedPapers } from '@/store/exam/markedPapers'
import { todoStrings as texts } from '../i18n/todos'
import { todoKind } from './todo'

export const papers = todoKind({
  fetch: getMessageMarkPapers,
  cardOf(paper) {
    const { createTime, submitTime, examRecord } = markedPapers.upToDate(paper.targetId, paper)
    if (!examRecord) return { createTime, title: '', lines: [], isOpen: false }
    const { exam, member, score } = examRecord
    const person = exam.anonymityMark ? [] : [{ label: texts.homeReference, text: member?.fullName ?? '' }]
    const shownScore = score == null ? '-' : texts.points(score / 100)
    return {
      createTime,
      title: texts.examSources[exam.sourceType - 1] ?? '',
      status: submitTime
        ? { text: texts.homeHaveReview, tone: 'green' }
        : { text: texts.homePendingReview, tone: 'orange' },
      lines: [
        { label: texts.homeExamName, text: exam.name },
        ...person,
        { label: texts.homeDept, text: member?.organization?.name ?? '' },
        submitTime
          ? { label: texts.homeReviewTime, text: dateTime(submitTime) }
          : { label: texts.homeSubmitTime, text: dateTime(examRecord.submitTime) },
      ],
      end: submitTime ? `${texts.homeAchievement}：${shownScore}` : texts.homeClickMarkPapers,
      isOpen: !submitTime,
    }
  },
  async open({ targetId }, list) {
    const mayMark = await askHere(() => messageMarkPaper(targetId))
    if (mayMark) {
      return void (await openScreen('exam-markpaper', { id: targetId }))
    }
    showToast(texts.mark_removed)
    await masked(() => removeMarkTask(targetId))
    await list.refresh()
  },
})
