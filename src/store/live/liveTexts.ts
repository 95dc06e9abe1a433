import { defineTexts } from '@/commons/texts'

/** What the learner reads on the way into a broadcast, and about what they write there. */
export const liveTexts = defineTexts({
  zh: {
    homeGenseeGoPc: '请到PC端查看',
    createGenseeRequest: '直播创建中',
    createGenseeFailed: '直播创建失败',
    cannotOpen: '直播暂时无法进入，请稍后再试',
    contentminganci: (words: string) => `您好，您发表的内容被系统检测到包含敏感词${words}`,
  },
  en: {
    homeGenseeGoPc: 'Please check on PC',
    createGenseeRequest: 'The live broadcast is being created.',
    createGenseeFailed: 'The live broadcast could not be created.',
    cannotOpen: 'This live broadcast can’t be opened now. Please try again later.',
    contentminganci: (words) => `Your message contains words that are not allowed here: ${words}`,
  },
})
