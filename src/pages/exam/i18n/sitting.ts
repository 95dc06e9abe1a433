import { counted, defineTexts } from '@/commons/texts'
import type { LostAnswers } from '@/store/exam/ending'
import type { PaperGaps } from '@/store/exam/sittingScreen'

/** What a learner reads while an exam runs, and at its end. */
export const sittingStrings = defineTexts({
  zh: {
    saved: '答案已自动保存成功',
    offline: '网络异常请检查网络',
    notAccepted: '系统异常，请稍候再试',
    takenOver: '对不起，系统检测到您正在其他用户端参与该考试',
    awaitsOtherPhone: '正在接收您在另一台设备上的答案，随后自动交卷',
    answersUpdated: '已为您更新最新答题情况，请继续参与考试',
    noAttemptLeft: '答卷次数已超出限制最大次数',
    alreadyPassed: '该考试已通过，不能进行重复考试',
    minutesLeft: (minutes: number) => `您好，离考试结束还有${minutes}分钟`,
    extended: (minutes: number) => `您被延时了${minutes}分钟`,
    switchesLeft: (count: number) => `还剩余${count}次切屏`,
    questionsChanged: (numbers: number[]) => `您好！试题${numbers.join('，')}有更新，请重新作答`,
    notesTitle: '考试须知',
    handedIn: {
      learner: '交卷成功',
      timeUp: '您好，已超过考试时长，考试已自动提交',
      administrator: '您本次考试已被管理员强制交卷',
      switches: '您好，切屏次数已满，已被强制交卷',
      faceCheck: '您本次考试已被强制交卷',
    },
    awaitsMarking: '，评卷老师将会尽快为您评卷',
    missesAnswers: ({ count, isSure }: LostAnswers) =>
      `。${count}个答案没能及时上传，${isSure ? '' : '可能'}未计入`,
    missesPhotos: (count: number) => `。${count}张照片未上传成功，未计入`,
    timeLeft: '剩余时间：',
    timeUp: '考试已结束',
    handIn: '交卷',
    handingIn: '交卷中...',
    findsOut: '正在确认刚才的交卷',
    close: '关闭',
    photosWouldBeLost: '有照片还没有上传，离开后将丢失。',
    returnCounts: (switchesLeft: number) =>
      switchesLeft ? '再次进入计为一次切屏。' : '再次进入将自动交卷。',
    confirmLeaving: '考试尚未结束，离开后考试会继续计时，确定离开？',
    confirmEarlyLeaving: '考试可能已经开始，离开后考试会继续计时，确定离开？',
    confirmWhileHandingIn: '正在交卷，确定离开？',
    confirmLosing: '确定离开？',
    /** Where the answers are. */
    safety: { saved: '已保存', onPhone: '已存本机', inPage: '未保存' },
    photos: { underWay: '照片上传中', failed: '照片未上传' },
    clockStopped: '计时已暂停',
    isOffline: '网络已断开，答案暂存本机，联网后自动保存',
    keepPhotos: '有照片还没有上传，请不要关闭页面',
    photosFailed: '有照片没有上传成功，请在题目下重试或删除',
    isFull: '本机存储已满，答案只在本页：请保持联网，不要关闭页面',
    waitsForNetwork: '考试时间已到，答案已保存在本机，联网后自动交卷',
    waitsForPlatform: '考试时间已到，正在自动交卷，答案已保存在本机',
    endedByCheck: '人脸验证未通过，考试已结束，正在自动交卷',
    confirmHandIn: ({ unanswered, flagged, lostPhotos }: PaperGaps) => {
      const left = [
        unanswered && `${unanswered}题未答`,
        flagged && `${flagged}题标记为待检查`,
        lostPhotos && `${lostPhotos}张照片未上传成功`,
      ]
      return `您有${left.filter(Boolean).join()},确定交卷吗?`
    },
  },
  en: {
    saved: 'Your answers are saved.',
    offline: 'No connection. Please check your network.',
    notAccepted: 'Something went wrong. Please try again in a moment.',
    takenOver: 'You are taking this exam on another device.',
    awaitsOtherPhone: 'Getting your last answers from the other device, then your paper is handed in.',
    answersUpdated: 'Your latest answers are loaded. You can go on.',
    noAttemptLeft: 'You have no attempt left.',
    alreadyPassed: 'You have passed this exam and can’t take it again.',
    minutesLeft: (minutes: number) => `${minutes} min left`,
    extended: (minutes: number) => `You have been given ${counted(minutes, 'more minute')}.`,
    switchesLeft: (count: number) => `You may leave the app ${count} more ${count === 1 ? 'time' : 'times'}.`,
    questionsChanged: (numbers: number[]) =>
      `These questions have changed. Please answer them again: ${numbers.join(', ')}`,
    notesTitle: 'About this exam',
    handedIn: {
      learner: 'Your paper is handed in.',
      timeUp: 'Time is up. Your paper was handed in.',
      administrator: 'An administrator has handed in your paper.',
      switches: 'You left the app too often. Your paper was handed in.',
      faceCheck: 'Your paper was handed in.',
    },
    awaitsMarking: ' A teacher will mark it soon.',
    missesAnswers: ({ count, isSure }: LostAnswers) =>
      ` Answers that didn’t arrive in time and ${isSure ? 'don’t' : 'may not'} count: ${count}.`,
    missesPhotos: (count: number) =>
      count === 1
        ? ' One photo didn’t arrive and doesn’t count.'
        : ` ${count} photos didn’t arrive and don’t count.`,
    timeLeft: 'Time left: ',
    timeUp: 'Time is up',
    handIn: 'Hand in',
    handingIn: 'Handing in…',
    findsOut: 'Checking whether your paper has been handed in',
    close: 'Close',
    photosWouldBeLost: 'Some photos have not been uploaded and would be lost. ',
    returnCounts: (switchesLeft: number) =>
      switchesLeft
        ? 'Coming back counts as having left the app once. '
        : 'When you come back, your paper is handed in. ',
    confirmLeaving: 'Your exam isn’t over, and its time runs on. Leave it?',
    confirmEarlyLeaving: 'Your exam may have begun, and its time runs on. Leave it?',
    confirmWhileHandingIn: 'Your paper is being handed in. Leave?',
    confirmLosing: 'Leave?',
    safety: { saved: 'Saved', onPhone: 'On this device', inPage: 'Not saved' },
    photos: { underWay: 'Uploading photos', failed: 'Photos not uploaded' },
    clockStopped: 'Time is paused',
    isOffline: 'Offline. Your answers are on this device and saved later.',
    keepPhotos: 'Photos are still to be sent: keep this page open.',
    photosFailed: 'Some photos were not uploaded: try again below the question, or delete them.',
    isFull: 'This device is full: these answers are on this page only. Stay online and keep it open.',
    waitsForNetwork: 'Time is up. Your answers are on this device and are handed in once you are online.',
    waitsForPlatform: 'Time is up. Your answers are on this device and are being handed in.',
    endedByCheck: 'The face check has failed and the exam has ended. Your paper is being handed in.',
    confirmHandIn: ({ unanswered, flagged, lostPhotos }: PaperGaps) => {
      const left = [
        unanswered && `${unanswered} not answered.`,
        flagged && `${flagged} to check again.`,
        lostPhotos && `${counted(lostPhotos, 'photo')} not uploaded.`,
      ]
      return `${left.filter(Boolean).join(' ')} Hand in your paper?`
    },
  },
})
