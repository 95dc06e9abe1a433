import { mayWait } from '@/api/centre/approvals'
import { getMessageApproval } from '@/api/todos'
import { askHere } from '@/commons/navigation/askHere'
import { openScreen } from '@/commons/navigation/screens'
import { ownId } from '@/commons/root'
import { dateTime } from '@/commons/time'
import { showToast } from '@/commons/toast'
import { todoStrings as texts } from '../i18n/todos'
import { todoKind } from './todo'

export const approvals = todoKind({
  fetch: (query) => getMessageApproval({ ...query, userId: ownId() }),
  cardOf({ createTime, approvalType = '', approvalContent, originator, organizationName, startTime }) {
    const types: Partial<Record<string, string>> = texts.approvalType
    return {
      createTime,
      title: `${texts.homeComeFrom}【${types[approvalType] ?? texts.otherApproval}】`,
      status: { text: texts.handle, tone: 'theme' },
      lines: [
        { label: texts.content, text: approvalContent ?? '' },
        { label: texts.submitter, text: originator ?? '' },
        { label: texts.departments, text: organizationName ?? '' },
        { label: texts.submitTime, text: dateTime(startTime) },
      ],
      end: texts.homeLookDetails,
      isOpen: true,
    }
  },
  async open({ processInstanceId: id }, list) {
    if (await askHere(() => mayWait(id, ownId()))) {
      const query = { type: 'unApproved', flag: 'message' }
      return void (await openScreen('profile-myApproval-detail', { id }, { query }))
    }
    showToast(texts.prompt)
    await list.refresh()
  },
})
