import type { Page, PageQuery } from '@/commons/lists/usePagedList'
import { inPath } from '@/commons/address/inPath'
import { request } from '@/commons/request'
import { inPortions } from '../inPortions'

const own = 'api/v1/profile'

const paths = {
  lists: {
    all: `${own}/allCert`,
    course: `${own}/courseCertlist`,
    subject: `${own}/subjectCertlist`,
    class: `${own}/classCertlist`,
    exam: `${own}/examCertlist`,
  },
  getCerts: `${own}/getCerts`,
  findCertTempById: (id: string) => `${own}/findCertTempById/${inPath(id)}`,
  details: {
    course: (id: string) => `${own}/subjectDetail/${inPath(id)}`,
    subject: (id: string) => `${own}/subjectDetail/${inPath(id)}`,
    class: (id: string) => `${own}/classcertDeatil/${inPath(id)}`,
    exam: (id: string) => `${own}/myCertificateDetail?id=${encodeURIComponent(id)}`,
  },
}

/** What certificates are given for. */
export type CertificateKind = 'course' | 'subject' | 'class' | 'exam'

/** As a list has it. Times are milliseconds. */
export type Certificate = {
  id: string
  templateId: string
  name: string
  /** What it was given for, where that isn't its name. */
  sourceName?: string
  issueTime?: number
  /** Where there is no `issueTime`. */
  certificateTime?: number
  /** Missing: it never ends. */
  effectiveTime?: number
  /** The finished certificate, where the platform has drawn one. */
  imgPath?: string
}

/** The one for certificates that name none. */
const usualTemplate = '4'

export function getCertlist(list: CertificateKind | 'all', query: PageQuery): Promise<Page<Certificate>> {
  return request.page<Certificate, Certificate>(paths.lists[list], query, (sent) => ({
    ...sent,
    templateId: String(sent.templateId ?? usualTemplate),
  }))
}

const kinds: Partial<Record<number, CertificateKind>> = {
  1: 'course',
  2: 'subject',
  3: 'class',
  4: 'exam',
  8: 'exam',
}

export type TemplateKind = { id: string | number; type: number }

/** What the templates with these ids are for. */
export async function getCertName(ids: string[]): Promise<Map<string, CertificateKind | undefined>> {
  const found = await inPortions(ids, (some) =>
    request.list<TemplateKind>(paths.getCerts, { ids: JSON.stringify(some) }),
  )
  return new Map(found.map(({ id, type }) => [String(id), kinds[type]]))
}

export type CertificateTemplate = {
  name: string
  /** Path of the picture. */
  cover: string
  /** What is written on it, with the places "{0}" to "{10}". */
  htmlCode: string
  /** 2: with the learner's picture. */
  styleType: number
}

export function getCertTempById(id: string): Promise<CertificateTemplate> {
  return request.record(paths.findCertTempById(id))
}

/** What a certificate says about its owner. */
export type CertificateDetails = {
  issueTime: number
  /** The certificate's number. */
  num?: string
  headPortrait?: string
  organizationName?: string
  fullName?: string
  /** Sign-in name. */
  username?: string
  className?: string
  courseName?: string
  /** Of exams, in place of the names above. */
  member?: { fullName?: string; name?: string; organization?: { name?: string } }
  exam?: { organizationName?: string }
  /** 0 failed, 1 passed, 2 good, 3 excellent. */
  scoreLevel?: number
}

export function getCertDetails(kind: CertificateKind, id: string): Promise<CertificateDetails> {
  return request.record(paths.details[kind](id))
}
