import { request } from '@/commons/request'

/** Who may hold live broadcasts. */
const paths = {
  isLecturer: 'api/v1/training/lecturer/is-lecturer',
  member: 'api/v1/human/member/center',
}

export async function fetchIsLecturer(): Promise<boolean> {
  return !!(await request.get<boolean>(paths.isLecturer))
}

/** Whether an administrator lets the learner create live broadcasts. */
export async function hasLiveGrant(): Promise<boolean> {
  return !!(await request.get<{ openLiveGrant?: boolean | number }>(paths.member))?.openLiveGrant
}
