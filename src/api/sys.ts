import { encrypt } from '@/commons/crypto'
import { request } from '@/commons/request'

/** Services of the platform that several areas use. */

const paths = {
  identityCheck: 'api/v1/human/identity/need-check',
  passwordCheck: 'api/v1/human/face/accessSecret-validate',
  rewarders: 'api/v1/system/reward/front/business-reward-member-head',
  reward: 'api/v1/system/reward/front/insert',
  files: 'api/v1/human/file/find-by-ids',
  fileViewer: 'api/v1/human/file/down-encode-auth',
  freeLogin: 'api/v1/security-center/free-login/config',
  member: 'api/v1/human/member/center',
  startAdvertisement: 'api/v1/system/advertisement-config/get-by-type',
  advertisementPictures: 'api/v1/system/advertisement-config-image',
}

/** True when the learner has lately proved who they are: paying then needs no password. */
export function isIdentified(): Promise<boolean> {
  return request.get(paths.identityCheck)
}

/** Whether it is the password that the learner signs in with. */
export function checkPassword(password: string): Promise<{ status: number | boolean }> {
  return request.put(paths.passwordCheck, { accessSecret: encrypt(password), type: 1 })
}

export type Rewarder = { headPortraitPath?: string }

export async function fetchRewarders(businessId: string): Promise<Rewarder[]> {
  return (await request.get<Rewarder[] | null>(paths.rewarders, { businessId })) ?? []
}

export type Reward = {
  rewardMemberId: string
  businessId: string
  businessType: string | number
  /** Points. */
  integral: number
  title: string
}

export function sendReward(reward: Reward): Promise<unknown> {
  return request.post(paths.reward, { ...reward, clientVersion: 'app' })
}

export type FileSize = { id: string; /** Bytes. */ size: number }

export async function fetchFileSizes(ids: string[]): Promise<FileSize[]> {
  if (!ids.length) return []
  return (await request.post<FileSize[] | null>(paths.files, { ids: ids.join() })) ?? []
}

export type ViewableFile = { id: string; title?: string; knowledgeId?: string; isKnowledge?: boolean }

/** Where a file can be read in the browser; empty when the app shows it itself. */
export async function fetchFileViewer(file: ViewableFile): Promise<{ url?: string }> {
  return (await request.get<{ url?: string } | null>(paths.fileViewer, file)) ?? {}
}

/** By which messengers a firm's people sign in without a password: type 1 DingTalk, 4 WeCom. */
export type FreeLogin = { app?: { type: number; appId: string }[] }

export async function fetchFreeLogin(companyId: string): Promise<FreeLogin> {
  return (await request.get<FreeLogin | null>(paths.freeLogin, { companyId })) ?? {}
}

/** Whether an administrator lets the learner create live broadcasts. */
export async function hasLiveGrant(): Promise<boolean> {
  return !!(await request.get<{ openLiveGrant?: boolean | number } | null>(paths.member))?.openLiveGrant
}

/** Path of the picture that the app shows while it starts; empty when the firm has none. */
export async function fetchStartPicture(): Promise<string> {
  const advertisement = await request.get<{ id?: string } | null>(paths.startAdvertisement, { type: 1 })
  if (!advertisement?.id) return ''
  const pictures = await request.get<{ imagePath?: string }[] | null>(paths.advertisementPictures, {
    advertisementConfigId: advertisement.id,
  })
  return pictures?.[0]?.imagePath ?? ''
}
