/*
 * Holds the words of the voice search: what is said aloud, which stays Chinese, and what is shown,
 * in Chinese and English. The sample questions are one list used by both languages, so a change to
 * it reaches both.
 */
import { defineTexts } from '@/commons/texts'

/** What the assistant says aloud is Chinese in both languages, as its voice is. */
export const spoken = {
  greetings: ['来啦！', '在呢！', '啥事儿？', '咋了'],
  collections: ['为您找到以下信息', '这些是为您查到的内容'],
  tasks: '这些是您的任务',
  noTasks: '没有需要完成的任务',
} as const

/** The phone's ear knows Chinese. */
const examples = [
  '我今天有什么任务',
  '有什么推荐我学的课程',
  '查下周启明老师相关的学习资源',
  '打开直播安全培训第一课',
  '我能参加什么活动',
  '看下热门的课程',
]

/**
 * The keys of hints are the three values of ListeningState in useListening.ts; a new state there
 * needs a hint in both languages here.
 */
export const voiceStrings = defineTexts({
  zh: {
    searchText: '请输入你想要搜索的内容',
    cancel: '取消',
    ask: '重新提问',
    failed: '语音识别失败',
    youMayAsk: '你可以这样问：',
    examples,
    hints: { stopped: '轻点一下开始使用', listening: '轻点一下立刻搜索', holding: '长按上滑取消' },
    choose: '请选择你需要的',
    offline: '～网络连接不好，请检查后重试～',
    networkFailed: '网络异常，请稍后重试',
    noPhone: '这里听不到语音，请输入文字搜索',
  },
  en: {
    searchText: 'Search for..',
    cancel: 'Cancel',
    ask: 'Ask again',
    failed: 'I could not hear you',
    youMayAsk: 'You could ask, in Chinese:',
    examples,
    hints: { stopped: 'Tap to speak', listening: 'Tap to search now', holding: 'Slide up to cancel' },
    choose: 'What do you need?',
    offline: 'No connection. Please check your network.',
    networkFailed: 'The network doesn’t answer. Please try again later.',
    noPhone: 'There is no microphone here. Please type.',
  },
})
