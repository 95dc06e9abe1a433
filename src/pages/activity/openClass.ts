/*
 * Opens a class by its id through the shared `openItem`, unless its row shows that it is held
 * elsewhere.
 */
import { showToast } from 'vant/es/toast'
import { openItem } from '@/store/openItem'
import { isHeldElsewhere } from './cards'
import { activityStrings } from './i18n'

export async function openClass(id: string, row: { trainType?: number }): Promise<void> {
  if (isHeldElsewhere(row)) showToast(activityStrings.classList.outsideClass)
  else await openItem({ kind: 'class', id })
}
