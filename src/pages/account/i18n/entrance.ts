import { toComputer } from '@/commons/i18n/phoneWords'
import { defineTexts } from '@/commons/texts'

/** Texts of the pages for links from outside. */
export const entranceStrings = defineTexts({
  zh: {
    notOpened: '无法打开',
    unknown: '未知错误',
    close: '关闭',
    otherAccount: (before: string, owner: string) =>
      `此前登录的是${before}的账号，而此链接将登录${owner}的账号。`,
    change: '切换账号',
    stay: '不切换',
    hindrances: {
      courseOnComputer: toComputer.zh('该课程不适配在APP上学习,请您转至电脑学习哦'),
      subjectOnComputer: toComputer.zh('该专题不适配在APP上学习，请您转至电脑学习哦'),
      enrolmentNotOpen: '当前培训班报名尚未开始!',
      emptyCourse: '该课程暂无内容',
      wrongAddress: '错误的链接地址',
    },
  },
  en: {
    notOpened: 'Not available',
    unknown: 'Unknown error',
    close: 'Close',
    otherAccount: (before: string, owner: string) =>
      `${before} was signed in here last, and this link signs in ${owner}.`,
    change: 'Switch',
    stay: 'Stay',
    hindrances: {
      courseOnComputer: toComputer.en('This course is made for computers. Please study it there.'),
      subjectOnComputer: toComputer.en('This learning path is made for computers. Please study it there.'),
      enrolmentNotOpen: "The registration hasn't started",
      emptyCourse: 'This course has no content yet.',
      wrongAddress: 'This link has a wrong address.',
    },
  },
})

/** Why a link leads no further, though nothing has failed. */
export type HindranceName = keyof typeof entranceStrings.hindrances
