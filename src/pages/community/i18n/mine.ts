import { defineTexts } from '@/commons/texts'

/** What is the learner's own in the community: what they follow, have written and have subscribed to. */
export const mineTexts = defineTexts({
  zh: {
    myAttentionContent: '关注的内容',
    myAttentionTopic: '关注的话题',
    myAttentionExpert: '关注的专家',
    /** Articles, for the platform: questions that were written on the phone stand among them. */
    myPosts: '我发布的内容',
    myQuestions: '我的提问',
    myDiscuss: '我的回答',
    mySubscribe: '我的订阅',
    myManagement: '我的管理',
    toCommunity: '去社区看看',
    noUpdate: '暂无更新',
    updated: (time: string): string => `${time} 更新`,
    frozen: '该专家身份已被冻结，无法查看详情',
  },
  en: {
    myAttentionContent: 'Followed posts',
    myAttentionTopic: 'Followed topics',
    myAttentionExpert: 'Followed experts',
    myPosts: 'My posts',
    myQuestions: 'My questions',
    myDiscuss: 'My answers',
    mySubscribe: 'My subscriptions',
    myManagement: 'Topics I manage',
    toCommunity: 'See what others write',
    noUpdate: 'Nothing new yet',
    updated: (time) => `Updated ${time}`,
    frozen: 'This expert is suspended: the page can’t be opened.',
  },
})
