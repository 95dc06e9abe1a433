import type { Page } from '@/commons/lists/usePagedList'
import { request } from '@/commons/request'

/** Points with which people thank each other for what they have written. */

const own = 'api/v1/profile'

const paths = {
  rewarders: 'api/v1/system/reward/front/business-reward-member-head',
  reward: 'api/v1/system/reward/front/insert',
  getRewardIntegralUrl: `${own}/getRewardIntegralUrl`,
  getReceivedRewardUrl: `${own}/getReceivedRewardUrl`,
  getGivenRewardUrl: `${own}/getGivenRewardUrl`,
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

/** Points, all in all. */
export type RewardTotals = { received: number; given: number }

export async function getMyRewardIntegral(): Promise<RewardTotals> {
  const totals = await request.get<Partial<RewardTotals>>(paths.getRewardIntegralUrl)
  return { received: totals?.received ?? 0, given: totals?.given ?? 0 }
}

export type RewardRecord = {
  id: string
  /** 1: a share. */
  businessType: number
  businessId: string
  title: string
  createTime: number | string
  integral: number
  /** Who gave it. */
  member?: Person
  /** Who got it. */
  rewardMember?: Person
}
type Person = { fullName?: string; headPortraitPath?: string }

export type RewardSide = 'received' | 'given'

export function getReceivedAndGivenList(
  type: RewardSide,
  query: { page: number; pageSize: number },
): Promise<Page<RewardRecord>> {
  const path = type === 'received' ? paths.getReceivedRewardUrl : paths.getGivenRewardUrl
  // The platform gives rewards no id. Nobody rewards the same thing twice, so that thing and the time name one.
  return request.page<Omit<RewardRecord, 'id'>, RewardRecord>(path, query, (sent) => ({
    ...sent,
    id: `${sent.businessId} ${sent.createTime}`,
  }))
}
