import { showToast } from 'vant/es/toast'
import { classTerms } from '@/commons/i18n/classTerms'
import type { ClassVisit } from './class/class'

type HeldBy = { /** 1: held by somebody else, it has no page in the app. */ trainType?: number }

export function isHeldElsewhere({ trainType }: HeldBy): boolean {
  return trainType === 1
}

/** Opens the class through its entry check. */
export async function openClass(visit: ClassVisit, row: HeldBy): Promise<void> {
  if (isHeldElsewhere(row)) return void showToast(classTerms.outsideClass)
  const { useClassStore } = await import('./class/class')
  await useClassStore().before_goto_class(visit)
}
