/*
 * Opens the screen behind a tapped advert. The learner's own screens are matched by `url` before
 * anything else; then an advert without `linkAddress` ends with undefined, and the number in
 * `linkType` chooses among the rest. Activities and plain pages go through helpers, because there
 * the address, or the banner that was tapped, decides further.
 */
import { entrances } from '@/api/entrances'
import type { Advert } from '@/api/home'
import { openPath, openScreen } from '@/commons/navigation/screens'
import { showOutsidePage } from '@/commons/address/showOutsidePage'
import { activityOfAddress, isLentSubject } from '../itemOfAddress'
import { isLightLearning, openLightLearning } from '../lightLearning'
import { openItem } from '../openItem'
import { openPartnerPage } from '../openPartnerPage'
import { openElsewhere } from './openElsewhere'

type Entrance = (typeof entrances)['bigBanner' | 'smallBanner']

/** Screens of the learner's own that an advert names in place of a link. */
const ownScreens = ['/knowledge-map', '/profile/mystudybill']

/** Opens what an advert links to. One without an address is a picture only. */
export async function openAdvert(advert: Advert, entrance: Entrance): Promise<unknown> {
  const { id, title, url = '', linkType, linkAddress, businessId = '' } = advert
  if (ownScreens.includes(url)) return openPath(url)
  if (!linkAddress) return undefined
  // What follows the last slash: `/course/42` gives `42`. An address without a slash is taken
  // whole, since -1 + 1 is 0.
  const target = linkAddress.slice(linkAddress.lastIndexOf('/') + 1)
  switch (linkType) {
    case 1:
      return openItem({ kind: 'course', id: target, entrance })
    case 2:
      return openActivity(linkAddress, businessId)
    case 3:
      return isLentSubject(linkAddress)
        ? openElsewhere('course', businessId)
        : openItem({ kind: 'subject', id: businessId })
    case 4:
      return openPage(linkAddress, title, entrance)
    case 5:
      return openScreen('articleTemplate', { id }, { query: { title } })
    case 7:
      return openItem({ kind: 'competition', id: target })
    case 8:
      return openPath('/game')
    case 9:
      return openItem({ kind: 'lottery', id: target, moduleType: '1' })
    default:
      return undefined
  }
}

async function openActivity(address: string, businessId: string): Promise<unknown> {
  if (address.includes('/activity/external-detail/')) return openElsewhere('outside', businessId)
  const activity = activityOfAddress(address)
  // An address that yields no activity opens nothing.
  return activity && openItem(activity)
}

async function openPage(address: string, title: string, entrance: Entrance): Promise<unknown> {
  // Asked before the address is looked at: from the small banner even a light-learning address
  // opens as an outside page.
  if (entrance === entrances.smallBanner) return showOutsidePage(address, title)
  if (isLightLearning(address)) return openLightLearning(address)
  return openPartnerPage(address)
}
