import { defineTexts } from '@/commons/texts'
import { isOnOwnOrigin } from './frameSandbox'
import { isPlatformAddress } from './platformAddress'

const whoseTexts = defineTexts({
  zh: { linked: '链接中的网页' },
  en: { linked: 'A page from a link' },
})

/** Whoever owns the end of a long name may put any words before it. */
const mostCharacters = 24

/**
 * Whose page a link opens, for the learner to read: what the link calls it may be a lie. On the platform lies what
 * anybody has uploaded, so its name would vouch for too much.
 */
export function whosePage(address: string): string {
  if (isOnOwnOrigin(address) || isPlatformAddress(address)) return whoseTexts.linked
  const { host } = new URL(address)
  return host.length > mostCharacters ? `…${host.slice(1 - mostCharacters)}` : host
}
