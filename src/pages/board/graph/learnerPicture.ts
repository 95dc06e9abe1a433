import { getModuleCoverUrl } from '@/commons/address/addresses'
import { mapGround } from './look'

/** Pixels of the square that it is drawn on. */
const size = 320

/**
 * The learner in the middle of the graph: their picture in a white ring, cut out of the ground. Where that can't be
 * read, the drawing that stands for people; without that, a plain disc.
 */
export async function learnerPicture(path: string | null | undefined): Promise<string> {
  for (const address of [getModuleCoverUrl(path, 'user'), getModuleCoverUrl('', 'user')]) {
    try {
      return framed(await loadPicture(address))
    } catch (failure) {
      console.warn(failure)
    }
  }
  return framed()
}

async function loadPicture(address: string): Promise<HTMLImageElement> {
  const picture = new Image(size, size)
  picture.crossOrigin = 'anonymous'
  picture.src = address
  await picture.decode()
  return picture
}

function framed(picture?: HTMLImageElement): string {
  const canvas = document.createElement('canvas')
  canvas.width = canvas.height = size
  const pen = canvas.getContext('2d')!
  const disc = (radius: number, color: string): void => {
    pen.beginPath()
    pen.arc(size / 2, size / 2, (radius * size) / 1460, 0, 2 * Math.PI)
    pen.fillStyle = color
    pen.fill()
  }
  disc(740, mapGround)
  disc(595, '#fff')
  disc(550, '#7f9fc9')
  if (picture) {
    pen.clip()
    pen.drawImage(picture, 0, 0, size, size)
  }
  return canvas.toDataURL()
}
