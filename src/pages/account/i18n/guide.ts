import { defineTexts } from '@/commons/texts'

/** Texts of the guide, page by page. */
export const guideStrings = defineTexts({
  zh: {
    titles: ['随时随地学', '进度不丢失', '学完测一测', '同事来解答'],
    texts: [
      '课程、文档和直播都在手边，片刻空闲也能学习。',
      '学到哪里记到哪里，网络中断后也能接着学。',
      '考试与练习告诉您，哪些已经掌握，哪些要再看看。',
      '遇到问题随时提问，和同事一起找到答案。',
    ],
    page: (number: number): string => `第${number}页`,
  },
  en: {
    titles: ['Learn anywhere', 'Keep your place', 'See what you know', 'Ask your colleagues'],
    texts: [
      'Courses, documents and live lessons are at hand, for every free moment.',
      'Go on where you stopped, even after the network was gone.',
      'Exams and exercises show what you know and what to look at again.',
      'Stuck? Ask a question and find the answer together.',
    ],
    page: (number: number): string => `Page ${number}`,
  },
})
