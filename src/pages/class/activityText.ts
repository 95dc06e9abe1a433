import { kindOf, type ClassActivity } from '@/api/class/tasks'
import { dayStrings } from './i18n/dayStrings'
import { taskStrings } from './i18n/taskStrings'

function kindText(activity: ClassActivity): string {
  return kindOf(activity) === 'lesson' ? dayStrings.lesson : taskStrings.activityTypes[activity.businessType]
}

/** What an activity is, where the app knows that, and whether it has to be done: "面授 · 必修". */
export function activityText(
  activity: ClassActivity,
  [elective, obligatory]: readonly string[] = [dayStrings.elective, dayStrings.obligatory],
): string {
  return [kindText(activity), activity.required ? obligatory : elective].filter(Boolean).join(' · ')
}
