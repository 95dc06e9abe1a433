import { showToast } from 'vant/es/toast'
import type { FooterEntry } from '@/api/home'
import { mayReceiveSession } from '@/commons/outsideAddress'
import { openPath } from '@/commons/navigation'
import { accessToken } from '@/commons/request'
import { root } from '@/commons/root'
import { masked } from '@/store/ask/ask'
import { useHomeStore } from '@/store/home/home'
import { signInFirst } from '@/store/openAfterSignIn'
import { useLoginStore } from '@/store/sys/login'
import { useSysStore, type DiscoverRule } from '@/store/sys/sys'
import { portalStrings } from '../i18n/portal'
import { withToken } from '../blocks/openAdvert'
import { isLightLearning, openLightLearning } from './lightLearning'

/** Opens what an entry of the footer menu stands for. Visitors see the home page and their own; the rest asks them to sign in. */
export async function openTab(entry: FooterEntry): Promise<void> {
  const { name, url } = entry
  const { homeConfig, homeNewId, homeSelectCompony } = useHomeStore()
  const query = { homeConfigId: homeConfig, name }
  const asTab = { ...query, comeFrom: 'home', icon: 'false' }

  if (!useLoginStore().isLogin && !['/home', '/home/profile'].includes(url)) {
    await signInFirst(() => openTab(entry), url.startsWith('/home/') ? url : '/home')
  } else if (url === '/business-home') {
    await openPath(url, { query: { id: homeSelectCompony } })
  } else if (isLightLearning(url)) {
    await openLightLearning(url)
  } else if (url === '/pellow/index') {
    await openOwnLightLearning(name)
  } else if (url === '/home/discovery') {
    await openDiscovery(query)
  } else if (url.includes('/home/new')) {
    const bool = entry.bool ? 'true' : undefined
    await openPath(`/home/new/${entry.businessId || homeNewId}`, { query: { ...query, bool, title: name } })
  } else if (url.includes('http')) {
    await openPath(`/home/jumpOut/${encodeURIComponent(withToken(url))}`, { query })
  } else {
    await openPath(url, { query: url === '/home' ? undefined : asTab })
  }
}

async function openOwnLightLearning(titleName: string): Promise<void> {
  const { pellowApi } = await import('@/store/home/services')
  const { url } = await pellowApi()
  if (url) await openPath('/jumpOut/pellow', { query: { url, titleName } })
  else showToast(portalStrings.notGranted)
}

/** The firm's rule tells where its discovery page lies. */
async function openDiscovery(query: { homeConfigId: string; name: string }): Promise<void> {
  const rule = useSysStore().discoverParams || (await readDiscoverRule())
  if (!rule?.url) return void showToast(portalStrings.notGranted)
  const { url, orgcode = '' } = rule
  const token = mayReceiveSession(url) ? accessToken() : ''
  const address = `${url}/app/discover/#/discover?code=${orgcode}&token=${token}`
  await openPath('/home/discovery', { query: { ...query, address } })
}

async function readDiscoverRule(): Promise<DiscoverRule | undefined> {
  const organizationId = root.global.currentUser?.rootOrganization.id ?? ''
  const { value } = await masked(() =>
    useLoginStore().getRuleConfig({ key: 'DISCOVER_CONFIG', organizationId }),
  )
  if (!value) return undefined
  const rule = JSON.parse(value) as DiscoverRule
  useSysStore().SET_DISCOVER_PARAMS(rule)
  return rule
}
