import { counted, defineTexts } from '@/commons/texts'

/** Texts of subscriptions to experts. */
export const pointsStrings = defineTexts({
  zh: {
    ok: '确定',
    subscribe: (points: number) => `订阅（${points}积分）`,
    subscribed: (points: number) => `已订阅（${points}积分）`,
    confirmSubscription: (points: number) => `本次订阅将消耗${points}积分，是否确定`,
    subscriptionDone: '订阅成功',
    subscriptionNote: '订阅须知',
    noSubscriptionNote: '暂无订阅须知内容',
  },
  en: {
    ok: 'OK',
    subscribe: (points) => `Subscribe (${counted(points, 'point')})`,
    subscribed: (points) => `Subscribed (${counted(points, 'point')})`,
    confirmSubscription: (points) => `This subscription costs ${counted(points, 'point')}. Subscribe?`,
    subscriptionDone: 'You have subscribed.',
    subscriptionNote: 'About subscriptions',
    noSubscriptionNote: 'There is nothing to know about subscriptions.',
  },
})
