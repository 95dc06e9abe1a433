import { masked } from '@/commons/loadingMask'
import { mayReceiveSession } from '@/commons/outsideAddress'
import { accessToken } from '@/commons/request'
import { root } from '@/commons/root'
import { useLoginStore } from '@/store/account/login'
import { useSysStore, type DiscoverRule } from '@/store/system/sys'

export type FramedPage = {
  address: string
  /** The platform's own page, which knows the learner. */
  hasSession?: boolean
}

/** The firm's discovery page, where its rule says that it lies; undefined for a firm without one. */
export async function findDiscoverPage(): Promise<FramedPage | undefined> {
  const rule = useSysStore().discoverParams || (await readDiscoverRule())
  if (!rule?.url) return undefined
  const { url, orgcode = '' } = rule
  const hasSession = mayReceiveSession(url)
  const token = hasSession ? accessToken() : ''
  return { address: `${url}/app/discover/#/discover?code=${orgcode}&token=${token}`, hasSession }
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
