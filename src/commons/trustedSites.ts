/** Partner sites, by scheme and host, to which the edition hands a learner's session. */
export function trustedSites(): string[] {
  return (import.meta.env.VITE_TRUSTED_SITES ?? '')
    .split(',')
    .map((site) => site.trim())
    .filter(Boolean)
}

/** An address on one of these sites: their scheme and host exactly, and nothing before the host. */
export function isTrustedSite(address: string): boolean {
  try {
    const { origin, username, password } = new URL(address)
    return !username && !password && trustedSites().some((site) => new URL(site).origin === origin)
  } catch {
    return false
  }
}
