import { expect, it } from 'vitest'
import { drawnPicture } from './drawnPicture'

it.each([
  { size: [1200, 800], drawn: [1200, 800] },
  // More than a phone can draw: smaller in the same proportions.
  { size: [8000, 6000], drawn: [4729, 3547] },
])('a picture of $size is saved as $drawn', async ({ size: [naturalWidth, naturalHeight], drawn }) => {
  const picture = { naturalWidth, naturalHeight, decode: () => Promise.resolve() } as HTMLImageElement
  const { width, height } = await drawnPicture(picture)
  expect([width, height]).toEqual(drawn)
})
