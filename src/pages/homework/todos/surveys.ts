import { getMessageSatisfiedResearchs } from '@/api/todos'
import { dateTime } from '@/commons/time'
import { showToast } from '@/commons/toast'
import { openTapped } from '@/store/openAfterSignIn'
import { useResearchStore } from '@/store/survey/research'
import { todoStrings as texts } from '../i18n/todos'
import { todoKind } from './todo'

const closedClass = 7

export const surveys = todoKind({
  fetch: getMessageSatisfiedResearchs,
  cardOf({ finishStatus, classActivity }) {
    const { createTime, businessName, endTime, classInfo } = classActivity
    const deadline = endTime ? [{ label: texts.homeDeadline, text: dateTime(endTime) }] : []
    const isNew = finishStatus === 0
    const isDone = finishStatus === 1
    return {
      createTime,
      title: `${texts.homeComeFrom}：${classInfo?.className ?? ''}`,
      status: isNew
        ? { text: texts.homeNotInvolved, tone: 'red' }
        : isDone
          ? { text: texts.homeSubmission, tone: 'green' }
          : { text: texts.homeExpired, tone: 'grey' },
      lines: [{ text: businessName }, ...deadline],
      end: isNew ? texts.homeEnterTheQuestionnaire : isDone ? texts.homeLookDetails : undefined,
      isOpen: isNew || isDone,
    }
  },
  async open(row, list) {
    const { classActivity } = row
    const { businessId: id, ownerId: businessId, startTime: start, finishStatus, classInfo } = classActivity
    if (finishStatus !== 1 && classInfo?.status === closedClass) {
      return showToast(texts.homeAgencyClassTips1)
    }
    const survey = { id, businessId, start, index: list.rows.value.indexOf(row) }
    await openTapped(() => useResearchStore().before_research(survey))
  },
})
