import { isPhoneMessenger } from '@/commons/env'
import { root } from '@/commons/root'

/** Messengers save nothing that a page gives them. Their own menu does, and a long press opens that. */
export const canSavePictures = !root.isWechat && !isPhoneMessenger

/** Phones draw nothing on a larger canvas. */
const mostPixels = 4096 * 4096

/** A picture, drawn whole and as large as can be, to save or to send it. Its shorter side may be limited. */
export async function drawnPicture(
  picture: HTMLImageElement,
  mostOfShorterSide = Infinity,
): Promise<HTMLCanvasElement> {
  // It may still be loading.
  await picture.decode()
  const { naturalWidth: width, naturalHeight: height } = picture
  const scale = Math.min(
    1,
    Math.sqrt(mostPixels / (width * height)),
    mostOfShorterSide / Math.min(width, height),
  )
  const canvas = document.createElement('canvas')
  canvas.width = Math.floor(width * scale)
  canvas.height = Math.floor(height * scale)
  canvas.getContext('2d')?.drawImage(picture, 0, 0, canvas.width, canvas.height)
  return canvas
}
