import type { ClassInfo } from '@/api/class/classInfo'
import { getClassCheck, type ClassActivity, type ClassTask } from '@/api/class/tasks'
import { masked } from '@/commons/loadingMask'
import { showToast } from '@/commons/toast'
import { useClassStore } from './class'
import { classTexts as texts } from './classTexts'
import { isExamTask, isSection, openTask, refusesClosed, refusesEarly, showAttempts } from './openTask'

/* What stands in a timetable or in a stage opens, or says in a few words why not. */

export type Opening = {
  /** An activity, or a part of it. */
  task: ClassTask
  activity: ClassActivity
  classInfo: ClassInfo
}

/** People come to a lesson: there is nothing to open. What was taken over from elsewhere says so. */
export function isOpenable({ businessType, importType }: ClassActivity): boolean {
  return importType === 1 || ![0, 6].includes(businessType)
}

/** `isForecast`: from a list of what comes next, of which only broadcasts and parts open. */
export async function openFromTimetable(opening: Opening, isForecast = false): Promise<void> {
  const { task, activity, classInfo } = opening
  if (task.importType === 1) return showToast(texts.assignmentAct)
  const isStageOpen = await masked(() => getClassCheck(classInfo.id, activity.id))
  if (!isStageOpen) return showToast(texts.activityNoInToday)
  if (refusesEarly(task.startTime ?? activity.startTime) || useClassStore().refusesTeacher()) return
  const mayOnlyBeSeen = isForecast && !isSection(task) && task.businessType !== 4
  await open(opening, mayOnlyBeSeen)
}

/** `isLocked`: the stages before it aren't passed yet. */
export async function openFromStage(opening: Opening, isLocked = false): Promise<void> {
  const { task, activity } = opening
  if (task.importType === 1) return showToast(texts.assignmentAct)
  if (useClassStore().refusesTeacher()) return
  if (isLocked) return showToast(texts.activityNoInStage)
  if (refusesEarly(task.startTime ?? activity.startTime)) return
  await open(opening)
}

async function open({ task, classInfo }: Opening, mayOnlyBeSeen = false): Promise<void> {
  if (isExamTask(task)) return showAttempts(task, classInfo)
  if (refusesClosed(task, classInfo)) return
  if (mayOnlyBeSeen) return showToast(texts.activityNoInTime)
  await openTask(task, classInfo)
}
