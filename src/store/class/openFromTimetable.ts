import { getClassCheck, isSection, kindOf, type ClassActivity, type ClassTask } from '@/api/class/tasks'
import { commonsStrings } from '@/commons/i18n'
import { showMessageBox } from '@/commons/messageBox'
import { askHere } from '@/commons/navigation/askHere'
import { openScreen } from '@/commons/navigation/screens'
import { showToast } from '@/commons/toast'
import { useClassStore } from './class'
import { classTexts as texts } from './classTexts'
import { openTask, refusesClosed, refusesEarly, showAttempts, type TaskPlace } from './openTask'

/* What stands in a timetable or in a stage opens, or says in a few words why not. */

export type Opening = {
  /** An activity, or a part of it. */
  task: ClassTask
  activity: ClassActivity
  classInfo: TaskPlace
}

/** People come to a lesson: there is nothing to open. What was taken over from elsewhere says so. */
export function isOpenable(activity: ClassActivity): boolean {
  return activity.importType === 1 || !isLesson(activity)
}

const isLesson = (activity: ClassActivity): boolean => ['lesson', 'other'].includes(kindOf(activity))

/** `isForecast`: from a list of what comes next, of which only broadcasts and parts open. */
export async function openFromTimetable(opening: Opening, isForecast = false): Promise<void> {
  const { task, activity, classInfo } = opening
  if (task.importType === 1) return showToast(texts.assignmentAct)
  const isStageOpen = await askHere(() => getClassCheck(classInfo.id, activity.id))
  if (!isStageOpen) return showToast(texts.activityNoInToday)
  if (refusesEarly(task.startTime ?? activity.startTime) || useClassStore().refusesTeacher(classInfo.id))
    return
  const mayOnlyBeSeen = isForecast && !isSection(task) && kindOf(task) !== 'live'
  await open(opening, mayOnlyBeSeen ? async () => showToast(texts.activityNoInTime) : openTask)
}

/** `isLocked`: the stages before it aren't passed yet. */
export async function openFromStage(opening: Opening, isLocked = false): Promise<void> {
  const { task, activity, classInfo } = opening
  if (task.importType === 1) return showToast(texts.assignmentAct)
  if (useClassStore().refusesTeacher(classInfo.id)) return
  if (isLocked) return showToast(texts.activityNoInStage)
  if (refusesEarly(task.startTime ?? activity.startTime)) return
  await open(opening, openTask)
}

/** From the timetable of a visitor, for whom broadcasts and the parts of a lesson are out of reach. */
export async function openForVisitor(opening: Opening): Promise<void> {
  const { task, activity, classInfo } = opening
  if (task.importType === 1) return showToast(texts.assignmentAct)
  if (isSection(task) && isLesson(activity)) return tellOutOfReach()
  if (refusesEarly(task.startTime ?? activity.startTime) || useClassStore().refusesTeacher(classInfo.id))
    return
  await open(opening, openVisitorsTask)
}

export function tellOutOfReach(): void {
  const { notice: title, resourcesWechatTip: message } = commonsStrings
  void showMessageBox({ title, message })
}

async function open({ task, classInfo }: Opening, openIt: typeof openTask): Promise<void> {
  if (kindOf(task) === 'exam') return showAttempts(task, classInfo)
  if (!refusesClosed(task, classInfo)) await openIt(task, classInfo)
}

async function openVisitorsTask(task: ClassTask, place: TaskPlace): Promise<void> {
  if (kindOf(task) === 'live') return tellOutOfReach()
  if (isSection(task) || kindOf(task) !== 'course') return openTask(task, place)
  const { businessId: resourceId, required } = task
  await openScreen(
    'resources-course-index',
    { orgId: '0', resourceId, token: '0' },
    { query: { hideBack: 'true', type: '5', isRequired: String(required) } },
  )
}
