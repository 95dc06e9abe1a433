/*
 * Tells members what they have given and received as thanks for posts, as two sums and as two
 * paged lists. All of it is read from the community's rewards at each request through `tipsOf`, so
 * sums and lists agree.
 */
import type { RewardRecord, RewardTotals } from '@/api/points/rewards'
import type { Area } from '../../index.ts'
import { eachAs, oneOf, only, pageOf, type Paged } from '../../lists.ts'
import { createCommunity } from '../community/community.ts'

const own = '/api/v1/profile'

/** What colleagues have thanked each other with for their posts. */
export const tips: Area = (app, { company, of, sessions }) => {
  const { rewards } = of(createCommunity)
  // In a reward, `memberId` is who gave it and `rewardMemberId` who got it.
  const sides = { given: 'memberId', received: 'rewardMemberId' } as const
  // `filter` makes a new array, so `reverse` puts the last reward first without turning the
  // community's own list around.
  const tipsOf = (memberId: string, side: keyof typeof sides) =>
    rewards.filter((reward) => reward[sides[side]] === memberId).reverse()

  app.get(`${own}/getRewardIntegralUrl`, (request): RewardTotals => {
    const { id } = sessions.memberOf(request)
    const sum = (side: keyof typeof sides): number =>
      tipsOf(id, side).reduce((total, { integral }) => total + integral, 0)
    return { received: sum('received'), given: sum('given') }
  })
  // Both people have to be among the company's members; the rows of the page carry their names and
  // portraits.
  const personWith = (id: string) => only(oneOf(company.members, id), 'fullName', 'headPortraitPath')
  for (const [side, path] of [
    ['received', 'getReceivedRewardUrl'],
    ['given', 'getGivenRewardUrl'],
  ] as const)
    app.get<Paged>(`${own}/${path}`, (request) =>
      eachAs(
        pageOf(tipsOf(sessions.memberOf(request).id, side), request.query),
        ({ memberId, rewardMemberId, ...reward }): Omit<RewardRecord, 'id'> => ({
          ...only(reward, 'businessId', 'title', 'createTime', 'integral'),
          businessType: 1,
          member: personWith(memberId),
          rewardMember: personWith(rewardMemberId),
        }),
      ),
    )
}
