import { toComputer } from '@/commons/i18n/phoneWords'
import { defineTexts } from '@/commons/texts'

/** What the learner reads on the way into a broadcast, and about what they write there. */
export const liveTexts = defineTexts({
  zh: {
    homeGenseeGoPc: toComputer.zh('请到PC端查看'),
    createGenseeRequest: '直播创建中',
    createGenseeFailed: '直播创建失败',
    cannotOpen: '直播暂时无法进入，请稍后再试',
    contentminganci: (words: string) => `您好，您发表的内容被系统检测到包含敏感词${words}`,
    invitation: (subject: string, link: string) => `邀请您参加直播《${subject}》\n点击链接进入：${link}`,
    outsideInvitation: (subject: string, link: string, key: string) =>
      `邀请您参加直播《${subject}》\n点击链接进入：${link}\n密钥：${key}`,
  },
  en: {
    homeGenseeGoPc: toComputer.en('Please check on PC'),
    createGenseeRequest: 'The live broadcast is being created.',
    createGenseeFailed: 'The live broadcast could not be created.',
    cannotOpen: 'This live broadcast can’t be opened now. Please try again later.',
    contentminganci: (words) => `Your message contains words that are not allowed here: ${words}`,
    invitation: (subject, link) => `You are invited to the live broadcast “${subject}”.\nJoin here: ${link}`,
    outsideInvitation: (subject, link, key) =>
      `You are invited to the live broadcast “${subject}”.\nJoin here: ${link}\nKey: ${key}`,
  },
})
