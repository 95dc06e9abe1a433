import { expect, it } from 'vitest'
import { drawnPicture } from './drawnPicture'

it.each([
  { size: [1200, 800], drawn: [1200, 800] },
  // More than a phone can draw: smaller in the same proportions.
  { size: [8000, 6000], drawn: [4729, 3547] },
])('a picture of $size is saved as $drawn', ({ size: [naturalWidth, naturalHeight], drawn }) => {
  const { width, height } = drawnPicture({ naturalWidth, naturalHeight } as HTMLImageElement)
  expect([width, height]).toEqual(drawn)
})
