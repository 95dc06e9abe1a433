import { showToast } from 'vant/es/toast'
import { fetchIsLecturer } from '@/api/live'
import { fetchLightLearningAddress, sendFeedback } from '@/api/home'
import {
  fetchTopicPage,
  finishFirstSetting,
  followTopics,
  uploadPicture,
  type TopicPage,
} from '@/api/accountSetup'
import { joinLottery } from '@/api/points'
import { fetchFile, type CourseFile } from '@/api/files'
import type { UploadedFile } from '@/api/files'
import { readRule } from '@/commons/firmRule'
import { showMessageBox } from '@/commons/messageBox'
import { openPath } from '@/commons/navigation'
import { changeUser, root } from '@/commons/root'
import { defineTexts } from '@/commons/texts'
import { masked } from '../community/ask'
import { useSysStore } from '../system/sys'

/** What the home portal offers beside its page: each is one request, with a word to the learner where it ends. */

const texts = defineTexts({
  zh: {
    sent: '提交成功',
    notSent: '提交失败',
    portraitFailed: '头像上传失败',
    addressFailed: '获取失败',
    notDeveloped: '此功能尚未开发',
    reminder: '温馨提示',
    givenPassword: '您的密码为初始密码，\n请修改后再使用!',
    changePassword: '修改密码',
    later: '稍后处理',
    changeLater: '在个人中心中可以继续修改初始密码',
  },
  en: {
    sent: 'Sent. Thank you!',
    notSent: 'This could not be sent',
    portraitFailed: 'The picture could not be uploaded',
    addressFailed: 'This could not be opened',
    notDeveloped: 'This is not available yet',
    reminder: 'A reminder',
    givenPassword: 'You still use the password that you were given.\nPlease choose one of your own.',
    changePassword: 'Change password',
    later: 'Later',
    changeLater: 'You can change it in your profile at any time',
  },
})

export function developing(): void {
  say(texts.notDeveloped)
}

/** Rejects after a failure: text and pictures must then stay on the page. */
export async function feedBackResult(feedback: {
  content: string
  /** Paths of up to three uploaded pictures. */
  attachmentIds: string[]
}): Promise<void> {
  await masked(() => sendFeedback(feedback)).catch(sayAndThrow(texts.notSent))
  say(texts.sent)
}

export function homeGetLottery({ activityId }: { activityId: string }): Promise<void> {
  return masked(() => joinLottery(activityId))
}

export function getLookWorkFile(fileId: string): Promise<CourseFile> {
  return masked(() => fetchFile(fileId))
}

export function uploadImg(form: FormData): Promise<UploadedFile[]> {
  return uploadPicture(form).catch(sayAndThrow(texts.portraitFailed))
}

/** Whether the live tab offers to create a broadcast. Without an answer it does as before. */
export async function showCreateGensee(): Promise<void> {
  try {
    await useSysStore().getShowCreateGenseeRule(await fetchIsLecturer())
  } catch (failure) {
    console.warn(String(failure))
  }
}

/** The light-learning product's address for this learner; none when the firm hasn't got it. */
export function pellowApi(): Promise<{ url?: string }> {
  return fetchLightLearningAddress().catch(sayAndThrow(texts.addressFailed))
}

/* The first sign-in: topics, then the end of the profile check */

export function getTopicListSync(page: {
  group: number
  page: number
  pageSize: number
}): Promise<TopicPage> {
  return masked(() => fetchTopicPage(page))
}

export function setTopicFollow(choice: { memberId: string; topicIds: string[] }): Promise<void> {
  return masked(() => followTopics(choice.memberId, choice.topicIds))
}

/** The check goes away a moment later, when the password that was given has been looked at. */
export async function setFirst(memberId: string): Promise<void> {
  await masked(() => finishFirstSetting(memberId))
  const { rootOrganization, initSetting } = root.global.currentUser ?? {}
  setTimeout(async () => {
    await getFirstPwdUpdate({ oId: rootOrganization?.id ?? '', initSetting }).catch(console.warn)
    changeUser({ initSetting: 1 })
  }, 1000)
}

/** Who still has the password of the first day is asked to change it, where the firm wants that. */
export async function getFirstPwdUpdate(member: { oId: string; initSetting?: 0 | 1 }): Promise<void> {
  const { value } = await readRule('PSW_FORCE_UPDATE', { organizationId: member.oId })
  if (Number(value.PSW_FORCE_UPDATE ?? 0) !== 0 && !member.initSetting) void offerNewPassword()
}

async function offerNewPassword(): Promise<void> {
  const accepts = await showMessageBox({
    title: texts.reminder,
    message: texts.givenPassword,
    confirmText: texts.changePassword,
    cancelText: texts.later,
    cancel: true,
  })
  if (accepts) await openPath('/resetPass')
  else showToast(texts.changeLater)
}

function say(message: string): void {
  showToast({ message, position: 'bottom', duration: 2000 })
}

function sayAndThrow(message: string): (failure: unknown) => never {
  return (failure) => {
    say(message)
    throw failure
  }
}
