/*
 * Words the way into a class: the state of the enrolment, the answer to a request, the form for
 * the reason and the explanation of a refusal. Keys are the same in both languages. In compulsory
 * the position carries the meaning, 0 for elective and 1 for required, so the pair must keep its
 * order. The limit of 200 characters is plain text in reasonHint and notExceed200, in both
 * languages; changing it means changing four strings.
 */
import { defineTexts } from '@/commons/texts'

/** The way into a class. */
export const signUpStrings = defineTexts({
  zh: {
    tabs: ['基本信息', '日程安排'],
    over: '已结束',
    noCourse: '还木有课程安排！',
    compulsory: ['选', '必'],

    signup: '我要报名',
    resignup: '重新报名',
    askSignup: '您已报名，正在审核中',
    signupEnd: '报名已结束',
    signupNotStart: '报名尚未开始',
    // The time comes ready for display and is not formatted here. Chinese puts it in front of the
    // words, English behind them.
    opensAt: (time: string) => `${time} 开放报名`,
    goOnReporting: '继续提报',

    title: '提示',
    signSuc: '报名成功',
    needExam: '报名成功，请耐心等待管理员审核！',
    classFull: '报名失败，班级已满员，如需参与请联系班务人员',
    notPassSign: '报名失败，审核未通过！',

    needSignReason: '输入报名理由',
    reasonHint: '请写明为什么想参加，最多200字',
    notExceed200: '且字符不能超出200',
    submit: '提交报名',

    whyRefused: '查看未通过原因',
    reviewTitle: '审核提示',
    noReason: '暂无说明',
    understood: '我知道了',
  },
  en: {
    tabs: ['Description', 'Schedule'],
    over: 'Ended',
    noCourse: 'There are no any courses yet!',
    compulsory: ['Elective', 'Required'],

    signup: 'Apply',
    resignup: 'Apply again',
    askSignup: 'You have applied. It is under review.',
    signupEnd: 'Applications are closed',
    signupNotStart: "The registration hasn't started",
    opensAt: (time) => `Opens ${time}`,
    goOnReporting: 'Back to the nomination',

    title: 'Notice',
    signSuc: 'Apply successfully',
    needExam: 'Registration succeeded, please wait patiently for the administrator to approve!',
    classFull: 'The class is full. Please ask its staff if you need to take part.',
    notPassSign: 'Sorry, your enrollment has been rejected.',

    needSignReason: 'Enter enrollment reason',
    reasonHint: 'Why would you like to take part? Up to 200 characters',
    notExceed200: ' 200 characters limited',
    submit: 'Apply',

    whyRefused: 'Why it was refused',
    reviewTitle: 'Review',
    noReason: 'No reason was given.',
    understood: 'Got it',
  },
})
