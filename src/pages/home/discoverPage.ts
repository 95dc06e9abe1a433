import { readRule } from '@/commons/firmRule'
import { masked } from '@/commons/loadingMask'
import { mayReceiveSession } from '@/commons/address/outsideAddress'
import { accessToken } from '@/commons/request'

export type FramedPage = {
  address: string
  /** The platform's own page, which knows the learner. */
  hasSession?: boolean
  /** A link has named it: the learner reads whose it is. */
  isLinked?: boolean
}

/** The firm's discovery page, where its rule says that it lies; undefined for a firm without one. */
export async function findDiscoverPage(): Promise<FramedPage | undefined> {
  const { value } = await masked(() => readRule('DISCOVER_CONFIG'))
  const { url, orgcode = '' } = value
  if (!url) return undefined
  const address = `${url}/app/discover/#/discover?code=${orgcode}&token=`
  const hasSession = mayReceiveSession(address)
  return { address: hasSession ? address + accessToken() : address, hasSession }
}
