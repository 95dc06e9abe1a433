import { jumpToUrl, type LinkEnd } from '@/store/openLink'

const site = import.meta.env.VITE_LIGHT_LEARNING_SITE ?? ''

/** Pages of the light-learning product, whose site the edition names, know the learner by the session. */
export function isLightLearning(address: string): boolean {
  return !!site && address.includes(site)
}

export function openLightLearning(address: string): Promise<LinkEnd> {
  return jumpToUrl(address, { title: 'Pellow', withSession: true })
}
