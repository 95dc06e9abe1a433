import { questionTypes } from '@/api/questionTypes'
import { defineTexts } from '@/commons/texts'

export const practiceStrings = defineTexts({
  zh: {
    title: '模拟考试',
    wrongBook: '错题收集',
    enterFailed: '进入失败，请稍后再试',

    clock: '已用时间',
    sheet: '答题卡',
    submit: '交卷',
    confirmSubmit: '确认提交？',
    submitFailed: '服务器错误',
    confirmLeaving: '确认放弃练习？',
    confirmAnswer: '确定',
    next: '下一题',
    viewResult: '查看结果',
    inBook: '错题集',
    addedToBook: '已加入错题集',
    removedFromBook: '已移出错题集',

    kinds: {
      [questionTypes.single]: '单选',
      [questionTypes.multiple]: '多选',
      [questionTypes.trueOrFalse]: '判断',
    },
    isTrue: '正确',
    isFalse: '错误',
    verdicts: { right: '正确', unanswered: '未答', wrong: '错误' },
    answeredRight: '不错哟，答对了',
    answeredWrong: '真可惜，答错了',
    rightAnswer: '正确答案',
    ownAnswer: '我的答案',
    parsing: '试题解析',
    statistics: '答题统计',
    statisticsOf: (people: number, rate: number, trap: string) =>
      `${people}人做过，正确率为${rate}%，易错选项为${trap || ' 无'}`,

    report: '答题报告',
    questions: '道题',
    rate: '正确率',
    time: '用时',
    wrongOnes: (count: number) => `${count}道题答错或未答`,
    view: '查看',
    viewAll: '查看全题',
    again: '再做一套',
  },
  en: {
    title: 'Practice',
    wrongBook: 'Wrong answers',
    enterFailed: 'This practice can’t be opened. Please try again later.',

    clock: 'Time spent',
    sheet: 'Questions',
    submit: 'Hand in',
    confirmSubmit: 'Hand in your answers?',
    submitFailed: 'Server error',
    confirmLeaving: 'Give up this practice? Your answers will be lost.',
    confirmAnswer: 'Check',
    next: 'Next',
    viewResult: 'Back to the result',
    inBook: 'Practise again',
    addedToBook: 'Added to your wrong answers',
    removedFromBook: 'Removed from your wrong answers',

    kinds: {
      [questionTypes.single]: 'One answer',
      [questionTypes.multiple]: 'Several answers',
      [questionTypes.trueOrFalse]: 'True or false',
    },
    isTrue: 'True',
    isFalse: 'False',
    verdicts: { right: 'Right', unanswered: 'Open', wrong: 'Wrong' },
    answeredRight: 'Well done, that’s right',
    answeredWrong: 'Not quite right',
    rightAnswer: 'Right answer',
    ownAnswer: 'Your answer',
    parsing: 'Why',
    statistics: 'How others did',
    statisticsOf: (people: number, rate: number, trap: string) =>
      `Answered by ${people}, ${rate}% of them right. ${trap ? `Most common mistake: ${trap}` : 'No common mistake'}`,

    report: 'Your result',
    questions: 'questions',
    rate: 'right',
    time: 'Time',
    wrongOnes: (count: number) =>
      count === 1 ? '1 question to look at again' : `${count} questions to look at again`,
    view: 'View',
    viewAll: 'All questions',
    again: 'Once more',
  },
})
