import { openAsLearner } from './openAfterSignIn'
import { jumpToUrl } from './openLink'

/** Pages of the light-learning product, whose site the edition names, know the learner by the session. */
export function isLightLearning(address: string): boolean {
  const site = hostOf(import.meta.env.VITE_LIGHT_LEARNING_SITE ?? '')
  const host = hostOf(address)
  return !!site && (host === site || host.endsWith(`.${site}`))
}

/** Visitors sign in first. */
export function openLightLearning(address: string): Promise<unknown> {
  return openAsLearner(() => jumpToUrl(address, { title: 'Pellow', withSession: true }))
}

/** Editions name the site with or without its scheme. */
function hostOf(address: string): string {
  try {
    return new URL(/^[a-z]+:/i.test(address) ? address : `https://${address}`).hostname
  } catch {
    return ''
  }
}
