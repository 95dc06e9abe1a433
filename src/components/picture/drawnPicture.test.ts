/*
 * Checks the size of the canvas against both limits, with a plain object in place of a loaded
 * picture.
 */
import { expect, it } from 'vitest'
import { drawnPicture } from './drawnPicture'

// 8000 × 6000 shrinks by √(4096² / 48,000,000) ≈ 0.591, rounded down. The last one stays whole:
// its shorter side, 1080, is below 1500, however long the other is.
it.each([
  { size: [1200, 800], drawn: [1200, 800] },
  // More than a phone can draw: smaller in the same proportions.
  { size: [8000, 6000], drawn: [4729, 3547] },
  { size: [4000, 3000], most: 1500, drawn: [2000, 1500] },
  { size: [1080, 9000], most: 1500, drawn: [1080, 9000] },
])('a picture of $size is drawn as $drawn', async ({ size: [naturalWidth, naturalHeight], most, drawn }) => {
  const picture = { naturalWidth, naturalHeight, decode: () => Promise.resolve() } as HTMLImageElement
  const { width, height } = await drawnPicture(picture, most)
  expect([width, height]).toEqual(drawn)
})
