import { defineTexts } from '@/commons/texts'

/** Texts of whatever is paid with points. */
export const pointsStrings = defineTexts({
  zh: {
    ok: '确定',
    title: '温馨提示',
    identify: '为了您的交易安全，请先进行身份验证',
    password: '请输入您的登录密码',
    missingPassword: '密码不能为空！',
    wrongPassword: '密码不正确，检验失败！',
    subscribe: (points: number) => `订阅（${points}积分）`,
    subscribed: (points: number) => `已订阅（${points}积分）`,
    confirmSubscription: (points: number) => `本次订阅将消耗${points}积分，是否确定`,
    subscriptionDone: '订阅成功',
    subscriptionNote: '订阅须知',
    noSubscriptionNote: '暂无订阅须知内容',
  },
  en: {
    ok: 'OK',
    title: 'Notice',
    identify: 'To keep your points safe, please confirm that it is you.',
    password: 'Your sign-in password',
    missingPassword: 'Please enter your password.',
    wrongPassword: 'The password is wrong.',
    subscribe: (points) => `Subscribe (${points} points)`,
    subscribed: (points) => `Subscribed (${points} points)`,
    confirmSubscription: (points) => `This subscription costs ${points} points. Subscribe?`,
    subscriptionDone: 'You have subscribed.',
    subscriptionNote: 'About subscriptions',
    noSubscriptionNote: 'There is nothing to know about subscriptions.',
  },
})
