import type { RouteLocationNormalized, RouteLocationRaw } from 'vue-router'
import { getStudyBill, type StudyBill } from '@/api/record/bill'
import { hasSessionEnded } from '@/commons/failure'
import { readRule } from '@/commons/firmRule'
import { masked } from '@/commons/loadingMask'
import { isCalledOff, isHeldUpBySignIn, prepareScreen, stayAt } from '@/commons/navigation/screens'
import { firmId, ownId } from '@/commons/root'
import { showToast } from '@/commons/toast'

/** The bill that is being looked at. */
export type OpenedBill = {
  studyBill: StudyBill
  /** The last year that is over. */
  year: number
  /** The dark skin; false: the light one. */
  skinNum: boolean
}

let opened: OpenedBill

export const openedBill = (): OpenedBill => opened

/** Before each visit: who has no bill, or can't get it now, stays where they are. */
export async function enterStudyBill(
  to: RouteLocationNormalized,
  from: RouteLocationNormalized,
): Promise<boolean | RouteLocationRaw> {
  // This file, too, may come late.
  if (isCalledOff(to)) return true
  const year = new Date().getFullYear() - 1
  const member = { companyId: firmId(), memberId: ownId() }
  prepareScreen('profile-mystudybill')
  try {
    const [studyBill, { value: style }] = await masked(() =>
      Promise.all([getStudyBill(member, year), readRule('STUDY_BILL_STYLE', { anew: true })]),
    )
    if (isCalledOff(to)) return true
    if (studyBill) {
      opened = { studyBill, year, skinNum: style === '0' }
      return true
    }
    showToast('暂未生成年度账单,请联系系统管理员')
  } catch (failure) {
    console.error(failure)
    if (isCalledOff(to) && !isHeldUpBySignIn(to)) return true
    // The login page may be on its way already, and would forget the bill: it opens after the sign-in.
    if (hasSessionEnded(failure)) return { path: '/login', query: { redirect: to.fullPath }, replace: true }
    showToast('数据加载失败')
  }
  return stayAt(from)
}
