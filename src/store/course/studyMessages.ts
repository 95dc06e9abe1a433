import { toComputer } from '@/commons/i18n/phoneWords'
import { defineTexts } from '@/commons/texts'

/** What the store itself tells a learner, wherever a course is opened. */
export const studyMessages = defineTexts({
  zh: {
    computerOnly: toComputer.zh('该课程不适配在APP上学习,请您转至电脑学习哦'),
    gone: '该资源已不存在',
    notRecorded: '由于网络原因，记录不到您的学习进度了。切换章节再学习一下，立马回来。',
    sentLater: '网络不太稳定。您的学习时长已安全保存，稍后会自动提交，请继续学习。',
  },
  en: {
    computerOnly: toComputer.en('Sorry, the course cannot learn in app, plearse learn it in PC.'),
    gone: 'This resource no longer exists.',
    notRecorded: 'Your progress can’t be recorded because of the network. Please open this section again.',
    sentLater:
      'The connection is unstable. Your study time is safe here and will be sent later. Please go on.',
  },
})
