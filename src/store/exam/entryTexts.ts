import { toComputer } from '@/commons/i18n/phoneWords'
import { counted, defineTexts } from '@/commons/texts'
import type { LostAnswers } from './ending'
import { entryStatuses } from './entryOffers'

const reset = '本次考试您被重置了，点击"重新考试"后将会立即重新考试'
const resetInEnglish = 'Your exam was reset. “Retake” starts a new attempt at once.'
const beingMarked = '系统正在处理您的考卷，稍后可查看详情'
const beingMarkedInEnglish = 'Your paper is being processed. You can see the details soon.'
const inProcess = '系统正在处理您的考卷'
const inProcessInEnglish = 'Your paper is being processed.'
const withdrawn = '本次考试已撤销'
const withdrawnInEnglish = 'This exam was withdrawn.'
const noPaper = '该考试没有配置试题，请联系管理员'
const noPaperInEnglish = 'This exam has no questions yet. Please contact your administrator.'
const signedUp = '本次考试您已报名成功，请在考试时间内参与考试'
const signedUpInEnglish = 'You are on the list for this exam. Please sit it within its time.'
const rejected = '管理员已拒绝了您的报名，请不要重复报名，如有问题请联系管理员!'
const rejectedInEnglish =
  'Your application was refused. If you have questions, please contact your administrator.'
const over = '本次考试已结束或已到进入考试截止时间'
const overInEnglish = 'The exam has ended, or it is too late to enter it.'

/** What a learner reads on the way into an exam, wherever it is opened. */
export const entryTexts = defineTexts({
  zh: {
    title: '考试须知',
    tip: '温馨提示',
    confirm: '确认',
    gotIt: '我知道了',
    cancel: '取消',
    start: '开始考试',
    nextTime: '下次再考',
    actions: {
      showDetails: '查看详情',
      retake: '重新考试',
      goOn: '继续考试',
      signUp: '我要报名',
      cancelSignUp: '取消报名',
    },
    attempts: '查看考试记录',
    startHint: (minutes: number) => `点击“开始考试”后将会立即进入考试，该考卷考试时长为${minutes}分钟。`,
    computerOnly: toComputer.zh('您好，该考试仅适用于在pc端'),
    paperNotReady: '试卷正在生成中，请稍后再试',
    paperInProcess: '系统正在处理您的考卷，请稍后再试',
    awaitsMarking: '监考老师已在加速评卷，请耐心等候',
    handedInLater: '您的考试答卷已自动提交',
    answersLost: ({ count, isSure }: LostAnswers) =>
      `考试已结束。本机有${count}个答案没能及时上传，${isSure ? '' : '可能'}未计入成绩。如有疑问，请联系管理员。`,
    handInMissing: '您的答卷没能及时提交，可能未计入成绩。如有疑问，请联系管理员。',
    handInWaits: '网络中断，您的答卷还没有提交。请返回考试，进入后将自动交卷。',
    handInChanged: '试题有更新，您的答卷还没有提交。请返回考试，作答后重新交卷。',
    nextHasBegun: '您的上一份答卷已提交，新的一次考试已开始计时。',
    signedUp: '报名成功',
    signUpSent: '报名已提交，正在审核中',
    signUpCancelled: '取消报名成功',
    withdrawsForGood: '报名已截止，取消后不能再报名。确定取消报名吗？',
    keepSignUp: '保留报名',
    wrongCode: {
      2: '考试密码错误',
      3: '个人密码错误',
      4: '考试密码个人密码均错误',
      5: '超出考试次数',
    },
    notPassed: '本次考试没有合格，您无法查看答案情况',
    notMarked: '系统正在处理您的考卷，请稍后查看答案情况',
    status: {
      [entryStatuses.signUpAwaitsApproval]: '本次考试您已报名，正在审核中，如要取消报名请点击“取消报名”',
      [entryStatuses.signedUp]: signedUp,
      [entryStatuses.notBegun]: '未开始',
      [entryStatuses.detailsLater]: '本次考试尚未到结束时间，您还无法查看答卷情况。',
      [entryStatuses.detailsAfterDeadline]: over,
      [entryStatuses.signUpNotOpen]: '本次考试尚未到报名时间',
      [entryStatuses.certified]: '本次考试已结束',
      [entryStatuses.withdrawn]: withdrawn,
      [entryStatuses.over]: '本次考试已结束',
      [entryStatuses.signUpClosed]: '本次考试已截止报名，如有疑问请联系系统管理员',
      [entryStatuses.retakeWhileMarked]: beingMarked,
      [entryStatuses.beingMarked]: beingMarked,
      [entryStatuses.resetBeforeAny]: reset,
      [entryStatuses.withdrawnWithDetails]: '您好，该考试已经撤销  点击“查看详情”可查看上次考试成绩详情',
      [entryStatuses.retake]: '本次考试尚未到结束时间，您还无法查看答卷情况',
      [entryStatuses.withoutRecord]: noPaper,
      [entryStatuses.signUpRejected]: rejected,
      [entryStatuses.overWithDetails]: over,
      [entryStatuses.paperBeingCopied]: '您好，系统正在同步试卷，请稍后再试',
      [entryStatuses.noPaper]: noPaper,
      [entryStatuses.noPaperSignedUp]: signedUp,
      [entryStatuses.noPaperRejected]: rejected,
      [entryStatuses.resetAfterSeveral]: reset,
      [entryStatuses.resetAfterOne]: reset,
    },
    /** Where papers are never shown, none is promised for later. */
    withoutPapers: {
      [entryStatuses.detailsLater]: '',
      [entryStatuses.retakeWhileMarked]: inProcess,
      [entryStatuses.beingMarked]: inProcess,
      [entryStatuses.withdrawnWithDetails]: withdrawn,
      [entryStatuses.retake]: '',
    },
  },
  en: {
    title: 'About this exam',
    tip: 'Notice',
    confirm: 'OK',
    gotIt: 'Got it',
    cancel: 'Cancel',
    start: 'Start',
    nextTime: 'Another time',
    actions: {
      showDetails: 'See details',
      retake: 'Retake',
      goOn: 'Continue',
      signUp: 'Apply',
      cancelSignUp: 'Withdraw',
    },
    attempts: 'See all attempts',
    startHint: (minutes: number) =>
      `The exam begins as soon as you tap “Start”. You have ${counted(minutes, 'minute')}.`,
    computerOnly: toComputer.en('This exam can only be taken on a computer.'),
    paperNotReady: 'The paper is being prepared. Please try again later.',
    paperInProcess: 'Your paper is being processed. Please try again later.',
    awaitsMarking: 'Your paper is being marked. Please be patient.',
    handedInLater: 'Your exam was handed in.',
    answersLost: ({ count, isSure }: LostAnswers) =>
      `The exam is over. Answers on this device that didn’t arrive in time and ${isSure ? 'don’t' : 'may not'} count: ${count}. If you have questions, please contact your administrator.`,
    handInMissing:
      'Your paper wasn’t handed in in time and may not count. If you have questions, please contact your administrator.',
    handInWaits:
      'The connection broke, and your paper isn’t handed in yet. Go back to the exam: it will be handed in there.',
    handInChanged:
      'Some questions have changed, and your paper isn’t handed in yet. Go back to the exam, answer them and hand it in again.',
    nextHasBegun: 'Your last paper was handed in, and a new attempt has begun. Its time is running.',
    signedUp: 'You are on the list for this exam.',
    signUpSent: 'Your application has been sent and is under review.',
    signUpCancelled: 'Your application is withdrawn.',
    withdrawsForGood: 'Sign-up has closed. If you withdraw, you can’t sign up again. Withdraw?',
    keepSignUp: 'Keep my place',
    wrongCode: {
      2: 'The exam password is wrong.',
      3: 'The personal code is wrong.',
      4: 'Both the exam password and the personal code are wrong.',
      5: 'You have no attempt left.',
    },
    notPassed: 'You did not pass this exam, so its answers are not shown.',
    notMarked: 'Your paper is being processed. You can see the answers later.',
    status: {
      [entryStatuses.signUpAwaitsApproval]:
        'You have applied, and your application is under review. To take it back, tap “Withdraw”.',
      [entryStatuses.signedUp]: signedUpInEnglish,
      [entryStatuses.notBegun]: 'Not started',
      [entryStatuses.detailsLater]: 'You can see your paper once the exam is over.',
      [entryStatuses.detailsAfterDeadline]: overInEnglish,
      [entryStatuses.signUpNotOpen]: 'It is too early to apply for this exam.',
      [entryStatuses.certified]: 'This exam has ended.',
      [entryStatuses.withdrawn]: withdrawnInEnglish,
      [entryStatuses.over]: 'This exam has ended.',
      [entryStatuses.signUpClosed]:
        'It is too late to apply for this exam. If you have questions, please contact your administrator.',
      [entryStatuses.retakeWhileMarked]: beingMarkedInEnglish,
      [entryStatuses.beingMarked]: beingMarkedInEnglish,
      [entryStatuses.resetBeforeAny]: resetInEnglish,
      [entryStatuses.withdrawnWithDetails]: 'This exam was withdrawn. “See details” shows your last result.',
      [entryStatuses.retake]: 'You can see your paper once the exam is over.',
      [entryStatuses.withoutRecord]: noPaperInEnglish,
      [entryStatuses.signUpRejected]: rejectedInEnglish,
      [entryStatuses.overWithDetails]: overInEnglish,
      [entryStatuses.paperBeingCopied]: 'The paper is being copied. Please try again later.',
      [entryStatuses.noPaper]: noPaperInEnglish,
      [entryStatuses.noPaperSignedUp]: signedUpInEnglish,
      [entryStatuses.noPaperRejected]: rejectedInEnglish,
      [entryStatuses.resetAfterSeveral]: resetInEnglish,
      [entryStatuses.resetAfterOne]: resetInEnglish,
    },
    withoutPapers: {
      [entryStatuses.detailsLater]: '',
      [entryStatuses.retakeWhileMarked]: inProcessInEnglish,
      [entryStatuses.beingMarked]: inProcessInEnglish,
      [entryStatuses.withdrawnWithDetails]: withdrawnInEnglish,
      [entryStatuses.retake]: '',
    },
  },
})
