import { showToast } from 'vant/es/toast'
import { classTerms } from '@/commons/i18n/classTerms'
import { openItem } from './openItem'

type HeldBy = { /** 1: held by somebody else, it has no page in the app. */ trainType?: number }

export function isHeldElsewhere({ trainType }: HeldBy): boolean {
  return trainType === 1
}

export async function openClass(id: string, row: HeldBy): Promise<void> {
  if (isHeldElsewhere(row)) showToast(classTerms.outsideClass)
  else await openItem({ kind: 'class', id })
}
