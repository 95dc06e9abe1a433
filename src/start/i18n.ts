import { defineTexts } from '@/commons/texts'

/** Why a link from another system leads no further. */
export const startStrings = defineTexts({
  zh: {
    courseOnComputer: '该课程不适配在APP上学习,请您转至电脑学习哦',
    subjectOnComputer: '该专题不适配在APP上学习，请您转至电脑学习哦',
    enrolmentNotOpen: '当前培训班报名尚未开始!',
    emptyCourse: '该课程暂无内容',
    wrongAddress: '错误的链接地址',
  },
  en: {
    courseOnComputer: 'This course is made for computers. Please study it there.',
    subjectOnComputer: 'This learning path is made for computers. Please study it there.',
    enrolmentNotOpen: "The registration hasn't started",
    emptyCourse: 'This course has no content yet.',
    wrongAddress: 'This link has a wrong address.',
  },
})
