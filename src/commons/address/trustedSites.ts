/** Sites, by scheme and host, to which the edition hands a learner's session: its partners and the light-learning site. */
export function trustedSites(): string[] {
  const lightLearning = import.meta.env.VITE_LIGHT_LEARNING_SITE?.replace(/^(https?:\/\/)?(?=.)/i, 'https://')
  return [...(import.meta.env.VITE_TRUSTED_SITES ?? '').split(','), lightLearning ?? '']
    .map((site) => site.trim())
    .filter(Boolean)
}

export function isTrustedSite(address: string): boolean {
  return isOnSite(address, trustedSites())
}

/** Whether a web address lies on one of these sites: their scheme and host exactly, and nothing before the host. */
export function isOnSite(address: string, sites: string[]): boolean {
  const wanted = webUrl(address)
  if (!wanted || wanted.username || wanted.password) return false
  return sites.some((site) => webUrl(site)?.origin === wanted.origin)
}

function webUrl(text: string): URL | undefined {
  try {
    const url = new URL(text)
    return /^https?:$/.test(url.protocol) ? url : undefined
  } catch {
    return undefined
  }
}
