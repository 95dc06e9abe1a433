/*
 * Holds the Chinese and English texts for a survey's information, its paper and the handing in.
 * Both tables have the same keys, and a text that needs a number or name is a function with the
 * same arguments in both, so a change to one belongs in the other too. The names of the question
 * types are keyed by the values of `surveyQuestionTypes`. `info` has a key for each text that
 * `entryButton` can return.
 */
import { surveyQuestionTypes as types } from '@/api/questionTypes'
import { defineTexts } from '@/commons/texts'

/**
 * The place of each character is its value. The first only fills place 0: `chineseNumber` leaves
 * zeros out.
 */
const digits = '零一二三四五六七八九'

/** "一" to "九十九". */
function chineseNumber(number: number): string {
  // 35 gives 3 and 5, and so "三十五". 10 to 19 go without a digit in front: 12 is "十二". A zero at
  // the end is silent: 20 is "二十".
  const tens = Math.floor(number / 10)
  const ones = number % 10
  // 0 gives an empty text. From 100 on, `tens` is 10 or more, and `digits` has no character there.
  return (tens > 1 ? digits[tens]! : '') + (tens ? '十' : '') + (ones ? digits[ones]! : '')
}

/**
 * `missesChanges` and `seeResults` begin with their own punctuation or space, so that they can
 * follow another text directly.
 */
export const surveyStrings = defineTexts({
  zh: {
    info: {
      joined: '已参与人数：',
      time: '调研时间：',
      until: '至',
      author: '发布部门：',
      questions: '调研题数：',
      notes: '问卷须知',
      enter: '进入调研',
      see: '查看详情',
      notBegun: '未开始',
      over: '已结束',
      related: '相关调研',
    },
    paper: {
      close: '关闭',
      handIn: '交卷',
      handingIn: '交卷中',
      results: '统计结果',
      // Part 2 begins with "二、", while the English table keeps the plain number: "2. ".
      part: (number: number, name: string) => `${chineseNumber(number)}、${name}`,
      // The number is shown as it comes, neither rounded nor followed by a sign.
      satisfaction: (percent: number) => `(满意度：${percent})`,
      types: {
        [types.single]: '单选',
        [types.multiple]: '多选',
        [types.essay]: '问答',
        [types.matrix]: '矩阵量表',
      },
      required: '必填',
      atLeast: (count: number) => `最少选择 ${count} 项`,
      atMost: (count: number) => `最多选择 ${count} 项`,
      betweenLimits: ',',
      tooMany: '选择选项数不能多于最多选项哦',
      note: '可在此输入补充说明',
      write: '请输入答案',
      answer: '答案：',
      previous: '上一题',
      next: '下一题',
      swipe: '左右滑动可以切换题目，也可以点底部的按钮',
      lecturers: '讲师',
    },
    handIn: {
      required: '您有未作答的必答题，请完善后再提交',
      minimum: '您还有未填完的多选题，请按要求填写完后再提交',
      unanswered: (count: number) => `您有${count}题未答,确定交卷吗?`,
      // Unlike `unanswered`, this one asks nothing: it tells the learner to answer the rest first.
      unansweredOfLecturers: (count: number) => `您还有${count}道题未答，请答完再提交`,
      thanksForSurvey: '非常感谢您对我们工作的支持，您的调研已成功提交',
      thanksForEvaluation: '非常感谢您对我们工作的支持，您的评估已成功提交',
      missesChanges: '。首次提交后修改的答案未计入',
      seeResults: '，是否查看调研统计结果',
      serverError: '服务器错误',
      leave: '未完成答卷哦，确认离开吗？',
    },
  },
  en: {
    info: {
      joined: 'Participants: ',
      time: 'Time: ',
      until: ' to ',
      author: 'Published by: ',
      questions: 'Questions: ',
      notes: 'About this survey',
      enter: 'Take part',
      see: 'See my answers',
      notBegun: 'Not started',
      over: 'Ended',
      related: 'More surveys',
    },
    paper: {
      close: 'Close',
      handIn: 'Submit',
      handingIn: 'Submitting',
      results: 'Results',
      part: (number: number, name: string) => `${number}. ${name}`,
      satisfaction: (percent: number) => `(satisfaction: ${percent})`,
      types: {
        [types.single]: 'Single choice',
        [types.multiple]: 'Multiple choice',
        [types.essay]: 'In your words',
        [types.matrix]: 'Rating',
      },
      required: 'required',
      // With `betweenLimits` and `atMost` behind it, 2 and 4 read "at least 2, at most 4".
      atLeast: (count: number) => `at least ${count}`,
      atMost: (count: number) => `at most ${count}`,
      betweenLimits: ', ',
      tooMany: "You can't choose more options here.",
      note: 'Tell us more',
      write: 'Your answer',
      answer: 'Answer: ',
      previous: 'Previous',
      next: 'Next',
      swipe: 'Swipe left or right to change questions, or use the buttons below.',
      lecturers: 'Lecturers',
    },
    handIn: {
      required: 'A required question has no answer yet.',
      minimum: 'Please choose some more options here.',
      // The count stands behind a colon, so that the sentence fits 1 as well as 5.
      unanswered: (count: number) => `Questions without an answer: ${count}. Submit all the same?`,
      unansweredOfLecturers: (count: number) => `Questions still to be answered: ${count}.`,
      thanksForSurvey: 'Thank you! Your answers have been submitted.',
      thanksForEvaluation: 'Thank you! Your evaluation has been submitted.',
      missesChanges: ' What you changed after the first try doesn’t count.',
      seeResults: ' Would you like to see the results?',
      serverError: 'Server error',
      leave: "You haven't submitted your answers yet. Leave all the same?",
    },
  },
})
