import { inPath } from '@/commons/address/inPath'
import { promised, request } from '@/commons/request'

const paths = {
  weChatSignature: 'api/v1/security-center/wechat/auth',
  courseShare: 'api/v1/course-study/course-front/count-share',
  templates: 'api/v1/system/operation/share/getByCode/',
  researchShare: (id: string) => `api/v1/exam/research-activity/share/${inPath(id)}`,
}

/** Proves to WeChat that the page may use its functions. */
export type WeChatSignature = { appId: string; timestamp: number; noncestr: string; signature: string }

export function fetchWeChatSignature(page: {
  requestUrl: string
  /** 1 WeChat, 2 WeCom. */
  clientType: 1 | 2
  companyId: string
}): Promise<WeChatSignature> {
  return promised(request.post(paths.weChatSignature, page))
}

/** A course or a subject was shared. */
export function countCourseShare(courseId: string): Promise<unknown> {
  return request.post(paths.courseShare, { courseId })
}

export function countResearchShare(id: string): Promise<unknown> {
  return request.put(paths.researchShare(id))
}

export type ShareCount = {
  /** 1 course, 2 subject, 6 survey; nothing else is counted. */
  businessType: number
  id: string
  /** 0 QQ, 1 Weibo, 2 a post in the community, 3 WeChat's timeline, 4 a chat in WeChat. */
  target: 0 | 1 | 2 | 3 | 4
}

export async function countShare({ businessType, id, target }: ShareCount): Promise<void> {
  if (businessType === 6) await countResearchShare(id)
  const codes: Partial<Record<number, number>> = { 1: 0, 2: 2 }
  const code = codes[businessType]
  if (code === undefined) return
  await request.post(paths.courseShare, { courseId: id, businessType: code, target, clientType: 1 })
}

/** The firm's wordings of shared posts, by their codes. */
export async function fetchShareTemplates(rootOrganizationId: string): Promise<Record<string, string>> {
  type Template = { code: string; content?: string }
  const answer = await request.get<Template[] | Record<string, Template>>(paths.templates, {
    rootOrganizationId,
  })
  return Object.fromEntries(Object.values(answer ?? {}).map(({ code, content }) => [code, content ?? '']))
}
