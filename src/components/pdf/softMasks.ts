import type { PdfFile } from './openPdf'

type Drawing = { canvas: HTMLCanvasElement; context: CanvasRenderingContext2D }
type Canvases = { create: (width: number, height: number) => Drawing; destroy: (drawing: Drawing) => void }
/** Told right before a mask is drawn. The levels, where there are any, say how opaque each brightness is. */
type Filters = { addLuminosityFilter: (levels?: Uint8Array | null) => string }

/**
 * Soft shadows and fades are masked: the brighter the mask, the more there is to see. The renderer has a filter of the
 * canvas see to that, which iPhones lack: solid boxes would hide the words. There, it is worked out here.
 */
export function drawSoftMasks(file: PdfFile): void {
  if ('filter' in CanvasRenderingContext2D.prototype) return
  const canvases = file.canvasFactory as Canvases
  const filters = file.filterFactory as Filters
  const create = canvases.create.bind(canvases)
  let mask: { levels?: Uint8Array | null } | undefined

  filters.addLuminosityFilter = (levels) => {
    mask = { levels }
    return 'none'
  }
  canvases.create = (...size) => {
    const drawing = create(...size)
    const { context } = drawing
    const draw = context.drawImage.bind(context) as (picture: CanvasImageSource, ...places: number[]) => void
    context.drawImage = (picture: CanvasImageSource, ...places: number[]) => {
      if (!mask) return draw(picture, ...places)
      const { levels } = mask
      mask = undefined
      const [x, y, width, height, ...place] = places as [number, number, number, number]
      const part = create(width, height)
      part.context.drawImage(picture, -x, -y)
      part.context.putImageData(seeThrough(part.context.getImageData(0, 0, width, height), levels), 0, 0)
      draw(part.canvas, 0, 0, width, height, ...place)
      canvases.destroy(part)
    }
    return drawing
  }
}

function seeThrough(pixels: ImageData, levels?: Uint8Array | null): ImageData {
  const { data } = pixels
  for (let at = 0; at < data.length; at += 4) {
    const brightness = Math.round(0.3 * data[at]! + 0.59 * data[at + 1]! + 0.11 * data[at + 2]!)
    data[at + 3] = levels ? levels[brightness]! : brightness
  }
  return pixels
}
