import { whenBackOnline } from '@/commons/whenBackOnline'

/** Pictures that a lost network has kept away, or still holds up, are asked for again once it is back. */
export function useMissedPictures(pictures: () => Iterable<HTMLImageElement | null>): void {
  whenBackOnline(() => {
    for (const picture of pictures()) if (picture && !picture.naturalWidth) fetchAnew(picture)
  })
}

function fetchAnew(picture: HTMLImageElement): void {
  const { src } = picture
  // Browsers give up a request that hangs only when nobody has wanted it for a moment.
  picture.removeAttribute('src')
  setTimeout(() => (picture.src = src), 20)
}
