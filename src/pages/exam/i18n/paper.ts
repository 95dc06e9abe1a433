import { questionTypes, type QuestionType } from '@/api/questionTypes'
import { counted, defineTexts } from '@/commons/texts'

/** What stands on a paper, whether it is answered, looked at again or marked. */
export const paperStrings = defineTexts({
  zh: {
    types: {
      [questionTypes.single]: '单选题',
      [questionTypes.multiple]: '多选题',
      [questionTypes.trueOrFalse]: '判断题',
      [questionTypes.blanks]: '填空题',
      [questionTypes.essay]: '问答题',
      [questionTypes.reading]: '阅读理解题',
      [questionTypes.ordering]: '排序题',
    } satisfies Record<QuestionType, string>,
    /** Kinds of the questions below a text. */
    subTypes: {
      [questionTypes.single]: '【单选】',
      [questionTypes.multiple]: '【多选】',
      [questionTypes.essay]: '【问答】',
    },
    points: (points: number | string) => `${points}分`,
    isTrue: '正确',
    isFalse: '错误',
    check: '待检查',
    blank: (number: number) => `填空${number}`,
    writeAnswer: '请输入答案',
    writeOrder: '请输入排序',
    orderProblem: { unknown: '仅支持字母顺序', repeated: '输入有重复的字母顺序' },

    photos: '上传照片',
    uploading: '上传中',
    photo: '图片预览',
    removePhoto: '删除照片',

    standardAnswer: '标准答案',
    standardAnswerIs: '标准答案是：',
    answeredRight: '不错哟，答对了',
    answeredWrong: '呃，答错了',
    scored: '本题得分',
    parsing: '解析：',

    writtenAnswer: '答：',
    writtenBlank: (number: number) => `答${number}：`,
    fullMarks: (points: number) => `本题分数： ${points}分，评分`,
    markProblem: {
      negative: '只能填数字',
      noNumber: '非法输入，只能输入数字，小数保留1位',
      tooMuch: (points: number) => `试题总分只有${points}分，请重新评分`,
    },

    previous: '上一题',
    next: '下一题',
    modeTip: '左右滑动可以切换题目，也可以点底部的按钮',
    modeTipRead: '知道了',

    sheet: '答题卡',
    sheetSummary: (questions: number, points: number) => `本卷总共 ${questions} 道题，总分 ${points} 分`,
    totalScore: (points: number) => `试卷总分: ${points}`,
    personalCode: '个人密码：',
    answered: '已答',
    unanswered: '未答',
    marked: '已评分',
    unmarked: '未评分',
    awaitsMarking: '待评分',
    /** Of the whole paper. */
    awaitsTeacher: '待评卷',
    notes: '考试须知',
    right: '正确',
    wrong: '错误',
    score: '得分',
  },
  en: {
    types: {
      [questionTypes.single]: 'Single choice',
      [questionTypes.multiple]: 'Multiple choice',
      [questionTypes.trueOrFalse]: 'True or false',
      [questionTypes.blanks]: 'Fill in',
      [questionTypes.essay]: 'Essay',
      [questionTypes.reading]: 'Reading',
      [questionTypes.ordering]: 'Ordering',
    },
    subTypes: {
      [questionTypes.single]: 'Single choice',
      [questionTypes.multiple]: 'Multiple choice',
      [questionTypes.essay]: 'Essay',
    },
    points: (points: number | string) => counted(points, 'pt'),
    isTrue: 'True',
    isFalse: 'False',
    check: 'To check',
    blank: (number: number) => `Blank ${number}`,
    writeAnswer: 'Your answer',
    writeOrder: 'The letters in their order',
    orderProblem: { unknown: 'Only the letters above.', repeated: 'Each letter once.' },

    photos: 'Add photos',
    uploading: 'Uploading',
    photo: 'Photo',
    removePhoto: 'Remove photo',

    standardAnswer: 'Right answer',
    standardAnswerIs: 'Right answer: ',
    answeredRight: 'Well done, that’s right.',
    answeredWrong: 'Not quite right.',
    scored: 'Your points',
    parsing: 'Explanation: ',

    writtenAnswer: 'Answer: ',
    writtenBlank: (number: number) => `Answer ${number}: `,
    fullMarks: (points: number) => `Out of ${counted(points, 'point')}`,
    markProblem: {
      negative: 'Numbers only.',
      noNumber: 'Numbers only, with one decimal at most.',
      tooMuch: (points: number) => `This question gives ${counted(points, 'point')} at most.`,
    },

    previous: 'Previous',
    next: 'Next',
    modeTip: 'Swipe left or right to change questions, or use the buttons below.',
    modeTipRead: 'Got it',

    sheet: 'Answer sheet',
    sheetSummary: (questions: number, points: number) =>
      `${counted(questions, 'question')}, ${counted(points, 'point')}`,
    totalScore: (points: number) => `Full marks: ${points}`,
    personalCode: 'Personal code: ',
    answered: 'Answered',
    unanswered: 'Not answered',
    marked: 'Marked',
    unmarked: 'Not marked',
    awaitsMarking: 'To be marked',
    awaitsTeacher: 'Being marked',
    notes: 'About this exam',
    right: 'Right',
    wrong: 'Wrong',
    score: 'Score',
  },
})
