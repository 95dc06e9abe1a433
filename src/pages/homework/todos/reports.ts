import { getMessageReport } from '@/api/todos'
import { openScreen } from '@/commons/navigation/screens'
import { dateTime } from '@/commons/time'
import { todoStrings as texts } from '../i18n/todos'
import { todoKind } from './todo'

export const reports = todoKind({
  fetch: getMessageReport,
  cardOf({ createTime, classInfo, status, reportNum = 0, reportNumFinish = 0, endTime }) {
    const isOpen = status === 0 || status === 1
    return {
      createTime,
      title: classInfo?.className ?? '',
      status:
        status === 0
          ? { text: texts.homeNotReported, tone: 'red' }
          : status === 1
            ? { text: texts.homeInTheReport, tone: 'green' }
            : { text: texts.homeExpired, tone: 'grey' },
      lines: [
        { label: texts.homeAllocationQuotas, text: String(reportNum) },
        { label: texts.homeSubmittedReport, text: String(reportNumFinish) },
        { label: texts.homeDeadline, text: dateTime(endTime) },
      ],
      end: isOpen ? texts.homeEnterReport : undefined,
      isOpen: status !== 2,
    }
  },
  async open({ id }) {
    await openScreen('report', { id })
  },
})
