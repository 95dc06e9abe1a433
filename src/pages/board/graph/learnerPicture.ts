import person from '@/assets/covers/person.svg?raw'
import { getModuleCoverUrl } from '@/commons/address/addresses'
import { toneOf } from '@/commons/look/covers'
import { mapGround } from './look'

/** Pixels of the square that it is drawn on. */
const size = 320

/**
 * The learner in the middle of the graph: their picture in a white ring, cut out of the ground. Where there is none, or it
 * can't be read, the drawing that stands for them everywhere; without that, a plain disc.
 */
export async function learnerPicture({ headPortraitPath, fullName }: Learner): Promise<string> {
  for (const address of [headPortraitPath && getModuleCoverUrl(headPortraitPath, 'user'), drawn(fullName)]) {
    try {
      if (address) return framed(await loadPicture(address))
    } catch (failure) {
      console.warn(failure)
    }
  }
  return framed()
}

type Learner = { headPortraitPath?: string | null; fullName?: string }

function drawn(name = ''): string {
  const tone = getComputedStyle(document.documentElement).getPropertyValue(`--person-${toneOf(name)}`)
  return `data:image/svg+xml,${encodeURIComponent(person.replace(/var\(--tone.*?\)/, tone))}`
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
