import { inPath } from '@/commons/inPath'
import { request } from '@/commons/request'

const paths = {
  subject: (id: string) => `api/v1/course-study/subject/${inPath(id)}`,
}

export type OutsideSubject = {
  /** 3: it lies on another site. */
  subjectType?: number
  /** 1: to be studied at a computer only. */
  publishClient?: number
  url?: string
}

export function fetchOutsideSubject(id: string): Promise<OutsideSubject> {
  return request.get(paths.subject(id))
}
