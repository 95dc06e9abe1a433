import type { RecoveryForm } from '@/api/accountSetup'
import { readRule } from '@/commons/firmRule'

export type Recovery = RecoveryForm

/** What goes with each request for a code or a link: the mailed link leads to the platform's own site. */
export async function recoveryOf(userid: string, organizationId: string): Promise<Recovery> {
  const site = await readRule('WEBSITE_HOST', { organizationId, timeout: 10_000 })
  return { userid, organization_id: site.organizationId ?? '', key: linkKey(site.value) }
}

export function withoutSite(userid: string): Recovery {
  return { userid, organization_id: '', key: linkKey('') }
}

function linkKey(site: string): string {
  const [target, state] = [site, '/home'].map(encodeURIComponent)
  return btoa(`response_type=token&client_id=999&redirect_uri=${target}&state=${state}`)
}
