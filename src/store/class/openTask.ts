import { closed, type ClassInfo } from '@/api/class/classInfo'
import {
  getSurveyNote,
  isSection,
  kindOf,
  progressOf,
  type ClassActivity,
  type ClassSection,
  type ClassTask,
} from '@/api/class/tasks'
import { showMessageBox } from '@/commons/messageBox'
import { askHere } from '@/commons/navigation/askHere'
import { openScreen } from '@/commons/navigation/screens'
import { ownId } from '@/commons/root'
import { dateMinute, diffBeforeByDate } from '@/commons/time'
import { platformNow } from '@/commons/time/platformClock'
import { showToast } from '@/commons/toast'
import { xssFilter } from '@/commons/html/xssFilter'
import { useExamStore } from '../exam/exam'
import { openItem } from '../openItem'
import { useResearchStore } from '../survey/research'
import { classTexts as texts } from './classTexts'

/* What a class has its learners do opens in the areas that it belongs to. */

/** The class that a task belongs to. A project of the firm's library tells no status. */
export type TaskPlace = Pick<ClassInfo, 'id' | 'startTime'> & Partial<Pick<ClassInfo, 'status'>>

/** Days and hours, hours and minutes, or minutes; one that has begun counts. */
export function timeLeft(until?: number): string {
  const platformAhead = platformNow() - Date.now()
  const [days, hours, minutes] = diffBeforeByDate(Number(until) - platformAhead)
  if (days) return texts.daysAndHours(days, hours)
  return hours ? texts.hoursAndMinutes(hours, minutes) : texts.minutes(Math.max(1, minutes))
}

/** Homework that the platform has: it can be looked at whenever its learner likes. */
const isHandedIn = (task: ClassTask): boolean =>
  kindOf(task) === 'homework' && [1, 2].includes(progressOf(task)?.status ?? 0)

/** Says so, where a closed class no longer lets somebody begin. What was handed in can still be looked at. */
export function refusesClosed(task: ClassTask, { status }: Pick<TaskPlace, 'status'>): boolean {
  if (status !== closed || progressOf(task)?.finishStatus === 1 || isHandedIn(task)) return false
  tell(texts.classFinished)
  return true
}

/** Says when, where something hasn't begun. */
export function refusesEarly(startTime?: number): boolean {
  if (!startTime || startTime <= platformNow()) return false
  tell(texts.startsIn(timeLeft(startTime)))
  return true
}

/** From a list of tasks: whatever its time and its class allow. */
export async function gotoTask(task: ClassTask, place: TaskPlace): Promise<void> {
  if (task.importType === 1) return void showToast(texts.assignmentAct)
  if (place.status === closed) return tell(texts.classFinished)
  const { startTime = 0, endTime = Infinity } = task
  const isOver = platformNow() > endTime && !(isSection(task) && !task.startTime)
  if (platformNow() < startTime || isOver) return void showToast(texts.activityNoInTime)
  await openTask(task, place)
}

/** Over the open screen: what the learner has made of an exam, and the way into the next try. */
export function showAttempts(exam: ClassTask, { status }: Pick<TaskPlace, 'status'>): void {
  useExamStore().showExamRecords({
    id: exam.businessId,
    examName: isSection(exam) ? exam.name : exam.businessName,
    sourceName: isSection(exam) ? exam.ascriptionActivityName : undefined,
    sourceFrom: 4,
    endTime: exam.endTime ? String(exam.endTime) : undefined,
    isOverDue: status === closed,
  })
}

/** Where whoever calls has looked at its time. In a closed class, that is only what can still be looked at. */
export async function openTask(task: ClassTask, place: TaskPlace): Promise<void> {
  await (isSection(task) ? openSection(task) : openActivity(task, place))
}

async function openActivity(activity: ClassActivity, place: TaskPlace): Promise<void> {
  const { businessId: id, startTime: start, endTime: end, required } = activity
  const isFinished = activity.classStudentActivityProgress?.finishStatus === 1
  const isTimed = !isFinished && !isHandedIn(activity) && place.status !== closed
  const isEarly = isTimed && !!start && platformNow() < start
  const isOver = !!end && platformNow() > end
  const isLate = isTimed && isOver
  switch (kindOf(activity)) {
    case 'exam':
      return void (await openItem({ kind: 'exam', id, from: 'train' }))
    case 'evaluation':
      if (isEarly || isLate) return tell(isEarly ? texts.evalutionNoStart : texts.evalutionFinished)
      return useResearchStore().before_research({ id, businessId: place.id, start })
    case 'survey':
      return openSurvey(activity, place)
    case 'live':
      return void (await openItem({ kind: 'live', id }))
    case 'homework':
      if (isEarly || isLate) return tell(isEarly ? texts.jobNotStart : texts.jobFinished)
      // What waits for its mark could be changed until then.
      return openWork(id, isOver ? { edit: 'false' } : {})
    case 'course':
      return void (await openItem({
        kind: 'course',
        id,
        type: '5',
        isRequired: required,
        sourceId: place.id,
      }))
  }
}

async function openSection(section: ClassSection): Promise<void> {
  const { businessId: id, activityId, startTime } = section
  switch (kindOf(section)) {
    case 'exam':
      return void (await openItem({ kind: 'exam', id, from: 'train' }))
    case 'homework':
      return openWork(id)
    case 'evaluation':
      return useResearchStore().before_research({ id, businessId: activityId, type: 3, start: startTime })
  }
}

async function openWork(taskId: string, query: { edit?: 'false' } = {}): Promise<void> {
  const memberId = ownId()
  await openScreen('workDetails', { id: 'null', taskId }, { query: { memberId, ...query } })
}

/** A survey of the class tells first what it is about. */
async function openSurvey(activity: ClassActivity, place: TaskPlace): Promise<void> {
  const { businessId: id, startTime, endTime } = activity
  if (startTime && endTime) {
    if (platformNow() < startTime)
      return void showToast(texts.restime(`${dateMinute(startTime)}~${dateMinute(endTime)}`))
    if (platformNow() > endTime) return void showToast(texts.resover)
  }
  const about = await askHere(() => getSurveyNote(id))
  const isFinished = activity.classStudentActivityProgress?.finishStatus === 1
  const goesOn =
    !about ||
    (await showMessageBox({
      title: texts.notice,
      message: xssFilter(about, 'custom', { whiteList: { p: ['style'], br: ['style'], span: ['style'] } }),
      allowHtml: true,
      confirmText: isFinished ? texts.view : texts.goanswer,
      cancelText: texts.cancel,
      cancel: true,
    }))
  if (goesOn) await useResearchStore().before_research({ id, businessId: place.id })
}

function tell(message: string): void {
  void showMessageBox({ message, confirmText: texts.sure })
}
