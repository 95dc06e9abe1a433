import { defineTexts } from '@/commons/texts'

/** The page on which shared links and scanned codes arrive. */
export const sharedLinkStrings = defineTexts({
  zh: {
    onTheWay: '正在跳转，请稍等',
    weChat: '正在为您进行微信登录',
    dingTalk: '正在为您进行钉钉登录',
    notShared: '很抱歉，该企业未开通微信分享，暂不支持查看详情！',
    wrongLink: '参数错误',
    otherPlatform: '您已登录其他学习平台，请登录后再使用',
    confirm: '确定',
    home: '返回首页',
  },
  en: {
    onTheWay: 'One moment, please…',
    weChat: 'Signing you in with WeChat…',
    dingTalk: 'Signing you in with DingTalk…',
    notShared: 'Sorry, this company has not opened its content for sharing.',
    wrongLink: 'This link is not complete. Please ask for a new one.',
    otherPlatform: 'You are signed in to another learning platform. Please sign in to this one first.',
    confirm: 'OK',
    home: 'Back to the home page',
  },
})
