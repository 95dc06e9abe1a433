/**
 * Scanned codes open the app at an address with "routerPath" in its query. This is the address of the landing
 * page that takes them up; null for every other address.
 */
export function qrLandingAddress(pageAddress: string): string | null {
  const [beforeQuery = '', first, second] = pageAddress.split('?')
  if (!pageAddress.includes('routerPath') || first === undefined) return null

  const paths = pathsOf(pageAddress, first, second)
  const organization = queryValue(pageAddress, 'organization') ?? queryValue(pageAddress, 'company_id')
  const base = beforeQuery.split('#')[0]!.replace(/\/$/, '')
  const landing = `${base}/#/qrScan?${paths}${organization ? `&organization=${organization}` : ''}`
  // An address that still held the word would be taken for a scanned one again, for ever.
  return landing.includes('routerPath') ? null : landing
}

function pathsOf(pageAddress: string, first: string, second: string | undefined): string {
  if (second === undefined) return `path1=${firstValue(first)}`
  if (first.includes('routerPath')) {
    // The scanned path has a query of its own.
    const path = /routerPath=([^&#]*)/.exec(pageAddress)?.[1] ?? ''
    return `path1=${encodeURIComponent(path)}`
  }
  return `path1=${encodeURIComponent(first)}&path2=${encodeURIComponent(firstValue(second))}`
}

function firstValue(query: string): string {
  return query.split(/[&#]/)[0]!.split('=')[1] ?? ''
}

function queryValue(pageAddress: string, name: string): string | undefined {
  const query = pageAddress.split('#')[0]!.split('?').slice(1).join('&')
  return new RegExp(`(?:^|&)${name}=([^&]*)`).exec(query)?.[1]
}
