import { inPath } from '@/commons/inPath'
import { request } from '@/commons/request'

const paths = {
  weChatSignature: 'api/v1/security-center/wechat/auth',
  courseShare: 'api/v1/course-study/course-front/count-share',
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
  return request.post(paths.weChatSignature, page)
}

/** A course or a subject was shared. */
export function countCourseShare(courseId: string): Promise<unknown> {
  return request.post(paths.courseShare, { courseId })
}

export function countResearchShare(id: string): Promise<unknown> {
  return request.put(paths.researchShare(id))
}
