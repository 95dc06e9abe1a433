import { kindOf, type ClassActivity } from '@/api/class/tasks'
import { dayStrings } from './i18n/dayStrings'
import { taskStrings } from './i18n/taskStrings'

/** What an activity is, in a word. */
export function kindText(activity: ClassActivity): string {
  return kindOf(activity) === 'lesson' ? dayStrings.lesson : taskStrings.activityTypes[activity.businessType]
}

/** What an activity is, and whether it has to be done: "面授 · 必修". */
export function activityText(activity: ClassActivity): string {
  return `${kindText(activity)} · ${activity.required ? dayStrings.obligatory : dayStrings.elective}`
}
