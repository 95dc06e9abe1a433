import { drawnPicture } from '../picture/drawnPicture'

/** Bytes. Smaller photos are quick to send as they are. */
const worthDrawing = 1_000_000
/** Of the shorter side: a long screenshot stays readable. */
const mostPixels = 1920
const quality = 0.85

/**
 * A photo as it is sent. Cameras give up to 12 MB, which takes long on a phone's network, and every reader would load them
 * again. Whatever can't be made smaller goes as it is.
 */
export async function smallerPhoto(photo: File): Promise<File> {
  const { name, type, size } = photo
  if (type !== 'image/jpeg' || size <= worthDrawing) return photo
  const picture = new Image()
  picture.src = URL.createObjectURL(photo)
  try {
    const canvas = await drawnPicture(picture, mostPixels)
    // A phone without memory for it gives an empty picture, and says so only here.
    if (!canvas.getContext('2d')) return photo
    const drawn = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, type, quality))
    // Phones keep the memory of a picture for a while.
    canvas.width = 0
    return drawn && drawn.size < size ? new File([drawn], name, { type }) : photo
  } catch (failure) {
    console.warn('The photo goes as it is:', failure)
    return photo
  } finally {
    URL.revokeObjectURL(picture.src)
  }
}
