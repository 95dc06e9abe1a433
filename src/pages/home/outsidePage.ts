import { watch } from 'vue'
import type { RouteLocationNormalized, RouteLocationRaw } from 'vue-router'
import { mayOpen } from '@/commons/address/mayOpen'
import { ownPathOf } from '@/commons/address/outsideLinks'
import { currentRoute } from '@/commons/navigation/history'
import { stayAt } from '@/commons/navigation/screens'
import { findWebAddress, showOutsidePage } from '@/commons/address/showOutsidePage'
import { isTrustedSite } from '@/commons/address/trustedSites'
import { whosePage } from '@/commons/address/whosePage'
import { isPhoneMessenger } from '@/commons/env'
import { showMessageBox } from '@/commons/messageBox'
import { defineTexts } from '@/commons/texts'
import { showLinkedPage } from '@/store/openLink'

const texts = defineTexts({
  zh: { leads: (whose: string) => `即将打开外部链接：\n${whose}\n请勿在其中输入您的密码。` },
  en: { leads: (whose: string) => `You are about to open:\n${whose}\nDo not enter your password there.` },
})

/** Links to outside pages have a route but no screen: the page opens over the one where the learner is. */
export function openOutsidePage(
  { params, query }: RouteLocationNormalized,
  from: RouteLocationNormalized,
): RouteLocationRaw | false {
  // The light-learning product's address is too long for a path.
  const [given] = String(params.address).split('?')
  const address = findWebAddress(given === 'pellow' ? query.url : params.address)
  const open = (): void => {
    if (!mayOpen(address)) return
    // Anybody may write such a link, with any name in it: only a partner's page is shown under that name.
    if (isTrustedSite(address)) showOutsidePage(address, String(query.titleName ?? ''))
    else if (ownPathOf(address)) showOutsidePage(address)
    else void askAndShow(address)
  }
  const home = stayAt(from)
  if (home) watch(currentRoute, open, { once: true })
  else open()
  return home
}

/** In a phone's messenger, the page could ask for the password as if it were the sign-in. */
async function askAndShow(address: string): Promise<void> {
  const message = texts.leads(whosePage(address))
  if (isPhoneMessenger && !(await showMessageBox({ message, cancel: true, mustRead: true }))) return
  await showLinkedPage(address)
}
