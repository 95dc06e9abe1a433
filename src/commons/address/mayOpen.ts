import { isOpenableAddress } from './outsideAddress'
import { defineTexts } from '@/commons/texts'
import { showToast } from '@/commons/toast'

const addressStrings = defineTexts({
  zh: { wrong: '错误的链接地址' },
  en: { wrong: 'This link has a wrong address.' },
})

/** For whoever is about to open or frame an outside address: a refused one is told to the learner. */
export function mayOpen(address: string | null | undefined): address is string {
  if (isOpenableAddress(address)) return true
  showToast(addressStrings.wrong)
  return false
}
