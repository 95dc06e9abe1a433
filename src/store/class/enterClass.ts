import { classTerms } from '@/commons/i18n/classTerms'
import { showToast } from '@/commons/toast'
import { openTapped } from '../openAfterSignIn'
import { useClassStore } from './class'

type HeldBy = { /** 1: held by somebody else, it has no page in the app. */ trainType?: number }

export function isHeldElsewhere({ trainType }: HeldBy): boolean {
  return trainType === 1
}

/** Opens a class from a list, for its head teacher and its lecturers as such. */
export async function enterClass(
  id: string,
  row: HeldBy,
  role: { isTeacher?: boolean; isLecturer?: boolean } = {},
): Promise<void> {
  if (isHeldElsewhere(row)) showToast(classTerms.outsideClass)
  else await openTapped(() => useClassStore().before_goto_class({ id, ...role }))
}
