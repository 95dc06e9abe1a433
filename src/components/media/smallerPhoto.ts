import { drawnPicture } from '../picture/drawnPicture'

/** Bytes. Smaller photos are quick to send as they are. */
const worthDrawing = 1_000_000
/** Of the shorter side: a long screenshot stays readable. */
const mostPixels = 1920
const quality = 0.85
const jpeg = 'image/jpeg'

/** As Huawei's phones and iPhones keep photos. Most browsers show nothing of it. */
const isHeif = ({ type, name }: File): boolean => /^image\/hei[cf]/i.test(type) || /\.hei[cf]$/i.test(name)

/**
 * A photo as it is sent. Cameras give up to 12 MB, which takes long on a phone's network, and every reader would load them
 * again. What only its own phone can show goes as a JPEG, whatever its size. What can't be drawn goes as it is.
 */
export async function smallerPhoto(photo: File): Promise<File> {
  const { name, size } = photo
  const mustBeDrawn = isHeif(photo)
  if (!mustBeDrawn && (photo.type !== jpeg || size <= worthDrawing)) return photo
  const picture = new Image()
  picture.src = URL.createObjectURL(photo)
  try {
    const canvas = await drawnPicture(picture, mostPixels)
    // A phone without memory for it gives an empty picture, and says so only here.
    if (!canvas.getContext('2d')) return photo
    const drawn = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, jpeg, quality))
    // Phones keep the memory of a picture for a while.
    canvas.width = 0
    if (!drawn || (drawn.size >= size && !mustBeDrawn)) return photo
    return new File([drawn], mustBeDrawn ? `${name.replace(/\.\w+$/, '')}.jpg` : name, { type: jpeg })
  } catch (failure) {
    console.warn('The photo goes as it is:', failure)
    return photo
  } finally {
    URL.revokeObjectURL(picture.src)
  }
}
