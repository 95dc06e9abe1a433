import { pellowApi, type FooterEntry } from '@/api/home'
import { showFailure } from '@/commons/failure'
import { askHere } from '@/commons/navigation/askHere'
import { openPath } from '@/commons/navigation/screens'
import { showOutsidePage } from '@/commons/address/showOutsidePage'
import { showToast } from '@/commons/toast'
import { useHomeStore } from '@/store/home/home'
import { signInFirst } from '@/store/openAfterSignIn'
import { openPartnerPage } from '@/store/openPartnerPage'
import { useLoginStore } from '@/store/account/login'
import { portalStrings } from '../i18n/portal'
import { isLightLearning, openLightLearning } from '@/store/lightLearning'

/** Opens what an entry of the footer menu stands for. Visitors see the home page and their own; the rest asks them to sign in. */
export async function openTab(entry: FooterEntry): Promise<void> {
  const { name, url } = entry
  const { homeConfig, homeNewId, homeSelectCompony } = useHomeStore()
  const query = { homeConfigId: homeConfig, name }
  const asTab = { ...query, comeFrom: 'home', icon: 'false' }

  if (!useLoginStore().isLogin && !['/home', '/business-home', '/home/profile'].includes(url)) {
    await signInFirst(() => openTab(entry), url.startsWith('/home/') ? url : '/home')
  } else if (url === '/business-home') {
    await openPath(url, { query: { id: homeSelectCompony } })
  } else if (isLightLearning(url)) {
    await openLightLearning(url)
  } else if (url === '/pellow/index') {
    await openOwnLightLearning(name)
  } else if (url === '/home/discovery') {
    await openPath(url, { query })
  } else if (url.includes('/home/new')) {
    const bool = entry.bool ? 'true' : undefined
    await openPath(`/home/new/${entry.businessId || homeNewId}`, { query: { ...query, bool, title: name } })
  } else if (url.includes('http')) {
    await openPartnerPage(url)
  } else {
    await openPath(url, { query: url === '/home' ? undefined : asTab })
  }
}

async function openOwnLightLearning(titleName: string): Promise<void> {
  try {
    const { url } = await askHere(pellowApi)
    if (url) showOutsidePage(url, titleName)
    else showToast(portalStrings.notGranted)
  } catch (failure) {
    showFailure(failure, portalStrings.addressFailed)
  }
}
