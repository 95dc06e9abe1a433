import { onBeforeUnmount } from 'vue'
import { whenBackOnline } from '@/commons/whenBackOnline'

/** Pictures that a lost network has kept away, or still holds up, are asked for again once it is back. */
export function useMissedPictures(pictures: () => Iterable<HTMLImageElement | null>): void {
  const forEach = (task: (picture: HTMLImageElement) => void): void => {
    for (const picture of pictures()) if (picture) task(picture)
  }
  whenBackOnline(() => forEach((picture) => isMissed(picture) && fetchAnew(picture)))
  onBeforeUnmount(() => forEach(leavePicture))
}

/**
 * For pictures that have to be there before they are shown. Each is waited for, through a tunnel, too, for as long as
 * the component stands; one that the platform doesn't have rejects.
 */
export function usePictureLoader(): (address: string) => Promise<HTMLImageElement> {
  const coming = new Set<HTMLImageElement>()
  useMissedPictures(() => coming)
  return async (address) => {
    const picture = new Image()
    coming.add(picture)
    try {
      await new Promise((done, failed) => {
        Object.assign(picture, { onload: done, onerror: failed, src: address })
      })
      return picture
    } finally {
      coming.delete(picture)
    }
  }
}

/**
 * Off the page, an unfinished picture would go on waiting, and whoever opens it again would wait with it. Those that go
 * before their component does are left one by one.
 */
export function leavePicture(picture: HTMLImageElement): void {
  if (isMissed(picture)) giveUp(picture)
}

/** One that is half drawn has its size already. */
function isMissed({ complete, naturalWidth }: HTMLImageElement): boolean {
  return !complete || !naturalWidth
}

function fetchAnew(picture: HTMLImageElement): void {
  const address = picture.getAttribute('src')
  if (!address) return
  giveUp(picture)
  // Browsers give up a request that hangs only when nobody has wanted it for a moment.
  setTimeout(() => (picture.src = address), 20)
}

function giveUp(picture: HTMLImageElement): void {
  if (picture.naturalWidth) keepPlace(picture)
  picture.removeAttribute('src')
}

/** What stands below a half-drawn picture doesn't move under a thumb while that loads anew. */
function keepPlace(picture: HTMLImageElement): void {
  const { display, width, height } = getComputedStyle(picture)
  const place: Record<string, string> = { 'min-width': width, 'min-height': height, overflow: 'hidden' }
  // Within a line, a picture without an address is text, and takes no size.
  if (display === 'inline') place.display = 'inline-block'
  for (const name in place) picture.style.setProperty(name, place[name]!)
  const leavePlace = (): void => {
    for (const name in place) picture.style.removeProperty(name)
  }
  picture.addEventListener('load', leavePlace, { once: true })
}
