import { inPath } from '@/commons/inPath'
import { request } from '@/commons/request'

const paths = {
  activity: (id: string) => `api/v1/training/external-activity/${inPath(id)}`,
  activityVisit: (id: string) => `api/v1/training/external-activity/visits/${inPath(id)}`,
  activityRegistration: (id: string) =>
    `api/v1/training/external-activity-progress/student/registering/${inPath(id)}`,
}

export type OutsideActivity = { id: string; url: string }

export function fetchOutsideActivity(id: string): Promise<OutsideActivity> {
  return request.get(paths.activity(id))
}

/** Counts the visit and registers the learner. */
export async function registerForActivity(id: string): Promise<void> {
  void request.post(paths.activityVisit(id)).catch(console.warn)
  await request.post(paths.activityRegistration(id))
}
