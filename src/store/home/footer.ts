import type { FooterEntry } from '@/api/home'

type Home = { configId: string; newsOrganizationId: string; isBusinessHome: boolean }

const discovery = '发现'

/** The footer menu in its order, with the addresses that the app knows its tabs by. What has none leads nowhere. */
export function footerOf(entries: FooterEntry[], home: Home): FooterEntry[] {
  return entries
    .filter(({ name, url }) => url || name === discovery)
    .map((entry) => ({ ...entry, ...targetOf(entry, home) }))
    .sort((a, b) => a.sort - b.sort)
}

function targetOf({ name, url }: FooterEntry, home: Home): Partial<FooterEntry> {
  if (url === '/home' && home.isBusinessHome) return { url: '/business-home' }
  if (url === '/home/new') {
    return home.isBusinessHome
      ? { businessId: home.configId, bool: true }
      : { businessId: home.newsOrganizationId }
  }
  if (url === '/match/index') return { url: '/home/match/index' }
  if (name === discovery || url.includes('/discover/index')) return { url: '/home/discovery' }
  return {}
}
