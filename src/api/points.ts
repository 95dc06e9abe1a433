import { request } from '@/commons/request'

const paths = {
  lottery: 'api/v1/microclass/front/lottery-activity/scan-code',
  rewarders: 'api/v1/system/reward/front/business-reward-member-head',
  reward: 'api/v1/system/reward/front/insert',
  courseRank: 'api/v1/course-study/course-total/my-finish-count-rank',
  timeRank: 'api/v1/course-study/course-total/my-study-time-rank',
}

/** `activityId` comes from a scanned code. */
export async function homeGetLottery({ activityId }: { activityId: string }): Promise<void> {
  await request.post(paths.lottery, { activityId })
}

export type Rewarder = { headPortraitPath?: string }

export function getRewardList(businessId: string): Promise<Rewarder[]> {
  return request.list(paths.rewarders, { businessId })
}

export type Reward = {
  rewardMemberId: string
  businessId: string
  businessType: string | number
  /** Points. */
  integral: number
  title: string
}

export function postReward(reward: Reward): Promise<unknown> {
  return request.post(paths.reward, { ...reward, clientVersion: 'app' })
}

type Query = Record<string, string | number | undefined>

/** The learner's own place by finished courses. */
export function finishCountApi(query: Query): Promise<{ rank?: number }> {
  return request.get(paths.courseRank, query)
}

/** The learner's own place by study time, in seconds. */
export function finishTimetApi(query: Query): Promise<{ rank?: number; studyTime?: number }> {
  return request.get(paths.timeRank, query)
}
