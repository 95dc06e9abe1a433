import { queryValue } from '@/commons/address/addresses'

/** A value of the page's own query, without its first "/"; null when it isn't there. */
export function getQueryString(name: string): string | null {
  const value = queryValue(location.search.slice(1), name)
  if (value === null) return null
  try {
    return decodeURI(value).replace('/', '')
  } catch {
    return value.replace('/', '')
  }
}
