import { createApp } from 'vue'
import { mayOpen } from '@/commons/address/mayOpen'
import { openOnce } from '@/commons/openOnce'
import OutsidePage from './OutsidePage.vue'

type OnTop = {
  address: string
  title: string
  isLinked?: boolean
  loaded?: () => void
  openedOutside?: () => void
}

/** So long a closed page stays, unseen: gone at once, it wouldn't hear that its visitor has left. */
const farewellMilliseconds = 500

/**
 * Shows a page from elsewhere over the app, for browsers; resolves when the learner has closed it. An address that may
 * not be opened shows nothing.
 */
export function showPageOnTop(page: OnTop): Promise<void> {
  if (!mayOpen(page.address)) return Promise.resolve()
  const show = (resolve: () => void): void => {
    const place = document.createElement('div')
    document.body.append(place)
    const view = createApp(OutsidePage, {
      ...page,
      loaded: page.loaded && (() => place.hidden || page.loaded?.()),
      openedOutside: () => page.openedOutside?.(),
      closed: () => {
        place.hidden = true
        setTimeout(() => {
          view.unmount()
          place.remove()
        }, farewellMilliseconds)
        resolve()
      },
    })
    view.mount(place)
  }
  return openOnce(page.address, () => new Promise(show))
}
