/*
 * Feeds one to-do list with submitted homework: fetches the works, puts the latest submission
 * first, turns each into a card and opens the details on a tap. `cardOf` takes the status from
 * `statusOf` and whether a tap leads somewhere from `waits`. Both read `finishStatus` first and
 * turn to `approvalStutas` where it is 0 or missing, so they must change together.
 */
import { getMessageAuditWorks, type WorkToReview } from '@/api/todos'
import { openScreen } from '@/commons/navigation/screens'
import { ownId } from '@/commons/root'
import { dateTime } from '@/commons/time'
import { todoStrings as texts } from '../i18n/todos'
import { todoKind, type TodoCard } from './todo'

export const works = todoKind({
  fetch: getMessageAuditWorks,
  // Sorts a copy, so the array that came in keeps its order; a work without `commitTime` counts as
  // 0.
  arrange: (works) => [...works].sort((one, other) => (other.commitTime ?? 0) - (one.commitTime ?? 0)),
  cardOf(work) {
    const { createTime, commitTime, auditTime, finishStatus, studyTask, member, score } = work
    // Narrower than `waits`: a work with neither status is open to a tap, yet shows its review
    // time and score line. Scores come in tenths, so 855 reads 85.5, and 0 reads like a missing
    // one.
    const isWaiting = finishStatus === 3
    return {
      createTime,
      title: texts.workSources[studyTask?.businessType ?? 3] ?? texts.homeAgencyComeFrom11,
      status: statusOf(work),
      lines: [
        { label: texts.homeTaskName, text: studyTask?.name ?? work.taskName ?? '' },
        { label: texts.homeSubmitPerson, text: member?.fullName ?? work.submitName ?? '' },
        { label: texts.homeBelongingDepartment, text: member?.organization?.name ?? work.orgName ?? '' },
        isWaiting
          ? { label: texts.homeSubmitTime, text: dateTime(commitTime) }
          : { label: texts.homeReviewTime, text: dateTime(auditTime) },
      ],
      end: isWaiting
        ? texts.homeClickAudit
        : `${texts.homeAchievement}：${score ? texts.points(score / 10) : texts.homeNotText}`,
      isOpen: waits(work),
    }
  },
  async open({ id, taskId }) {
    const query = { memberId: ownId(), edit: 'false' }
    await openScreen('workDetails', { id, taskId }, { query })
  },
})

function waits({ finishStatus, approvalStutas }: WorkToReview): boolean {
  return finishStatus ? finishStatus === 3 : approvalStutas === undefined
}

function statusOf({ finishStatus, approvalStutas }: WorkToReview): TodoCard['status'] {
  const waiting = { text: texts.homeAgencyStatus1, tone: 'orange' } as const
  const passed = { text: texts.homeAgencyStatus3, tone: 'green' } as const
  const sentBack = { text: texts.homeAgencyStatus2, tone: 'red' } as const
  // 0 never gets here, being falsy: it leaves the decision to `approvalStutas`, where 0 means
  // passed.
  if (finishStatus) return { 1: passed, 2: passed, 3: waiting, 4: sentBack }[finishStatus]
  if (approvalStutas === undefined) return waiting
  return approvalStutas === 0 ? passed : sentBack
}
