import type { GenseeForm, GenseeInfo } from '@/api/live'
import type { Member } from '@/api/settings'
import { useDraft, type Draft } from '@/commons/drafts/useDraft'
import { dateMinute } from '@/commons/time'
import { createTexts } from '../i18n/create'

/** What a lecturer fills in for a broadcast. */
export type LiveDraft = {
  subject: string
  coverPath: string
  /** YYYY-MM-DD hh:mm */
  startTime: string
  /** Minutes, as they were typed. */
  estimateDuration: string
  genseeDesc: string
  /** The own department may watch; other people may, too; it stands in the lists. */
  viewPerson: boolean
  viewPersonExternal: boolean
  isDisplaySystem: boolean
}

export const newDraft: LiveDraft = {
  subject: '',
  coverPath: '',
  startTime: '',
  estimateDuration: '',
  genseeDesc: '',
  viewPerson: true,
  viewPersonExternal: false,
  isDisplaySystem: true,
}

/** `id` is empty for a new broadcast. What is `given` shows until something is changed. */
export function useLiveDraft(id: string, given = newDraft): Draft<LiveDraft> {
  return useDraft(`own live ${id}`, given)
}

export function draftOf(live: GenseeInfo): LiveDraft {
  return {
    subject: live.subject ?? '',
    coverPath: live.coverPath ?? '',
    startTime: live.startTime ? dateMinute(live.startTime) : '',
    estimateDuration: String(live.estimateDuration ?? ''),
    genseeDesc: live.genseeDesc ?? '',
    viewPerson: !!live.viewPerson,
    viewPersonExternal: !!live.viewPersonExternal,
    isDisplaySystem: !!live.isDisplaySystem,
  }
}

const allowedName = /^[\u4e00-\u9fa5\w]+$/
const number = /^-?(?:\d+|\d{1,3}(?:,\d{3})+)?(?:\.\d+)?$/

/** The first thing that is wrong with it; empty: it can be sent. */
export function faultOf(draft: LiveDraft): string {
  const { subject, startTime, estimateDuration: minutes } = draft
  if (!subject.trim()) return createTexts.createGenseeNameReqi
  if (!allowedName.test(subject)) return createTexts.nameFault
  if (!startTime.trim()) return createTexts.createGenseeStartTimeReqi
  if (!minutes) return createTexts.createGenseeEstimateInputErr
  if (Number(minutes) <= 0) return createTexts.createGenseeEstimateNmuErr
  if (!number.test(minutes)) return createTexts.createGenseeEstimateInputErr
  if (!draft.viewPerson && !draft.viewPersonExternal) return createTexts.createGenseeViewerErr
  return ''
}

/** Ready to be sent: the learner lectures, and their firm watches. */
export function formOf(draft: LiveDraft, user: Member): GenseeForm {
  const { id: joinId, name: joinName } = user.companyOrganization ?? user.organization
  const asNumber = (isOn: boolean): 0 | 1 => (isOn ? 1 : 0)
  return {
    ...draft,
    cover: '',
    organizationId: user.organization.id,
    viewPerson: asNumber(draft.viewPerson),
    viewPersonExternal: asNumber(draft.viewPersonExternal),
    isDisplaySystem: asNumber(draft.isDisplaySystem),
    audienceItems: JSON.stringify([{ joinId, joinType: '2', joinName }]),
    lecturers: JSON.stringify([{ lecturerId: user.id, lecturerType: '1', lecturerName: user.fullName }]),
    releaseUserId: user.id,
    releaseOrgId: user.organization.id,
  }
}
