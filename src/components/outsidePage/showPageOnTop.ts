import { createApp } from 'vue'
import { mayOpen } from '@/commons/address/mayOpen'
import { openOnce } from '@/commons/openOnce'
import OutsidePage from './OutsidePage.vue'

/**
 * Shows a page from elsewhere over the app, for browsers; resolves when the learner has closed it. An address that may
 * not be opened shows nothing.
 */
export function showPageOnTop(page: { address: string; title: string; loaded?: () => void }): Promise<void> {
  if (!mayOpen(page.address)) return Promise.resolve()
  const show = (resolve: () => void): void => {
    const place = document.createElement('div')
    document.body.append(place)
    const view = createApp(OutsidePage, {
      ...page,
      loaded: () => page.loaded?.(),
      closed: () => {
        view.unmount()
        place.remove()
        resolve()
      },
    })
    view.mount(place)
  }
  return openOnce(page.address, () => new Promise(show))
}
