/*
 * Replaces the canvas and, for logos, `Image`, so that drawing and loading can be followed step by
 * step. One test checks the geometry of the squares, the other which drawing is shown when logos
 * come late, fail or arrive.
 */
import { mount } from '@vue/test-utils'
import { afterEach, expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import QrCode from './QrCode.vue'

/** A canvas that tells what was drawn on it. */
function watchCanvas(): { squares: number[][]; pictures: unknown[] } {
  const drawn = { squares: [] as number[][], pictures: [] as unknown[] }
  const pen = {
    fillRect: (...square: number[]) => drawn.squares.push(square),
    drawImage: (picture: unknown) => drawn.pictures.push(picture),
    ...Object.fromEntries(['beginPath', 'moveTo', 'arcTo', 'clip'].map((name) => [name, () => undefined])),
  }
  vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockReturnValue(pen as never)
  let count = 0
  // Numbers the drawings in the order in which they are finished, so a test can tell which one is
  // on show.
  vi.spyOn(HTMLCanvasElement.prototype, 'toDataURL').mockImplementation(() => `data:drawing${(count += 1)}`)
  return drawn
}

afterEach(() => {
  vi.restoreAllMocks()
  vi.unstubAllGlobals()
})

it('dark modules stand on whole pixels and touch each other', () => {
  const { squares } = watchCanvas()
  vi.stubGlobal('devicePixelRatio', 1.5)
  mount(QrCode, { props: { value: 'abc', size: 200 } })

  const [ground, ...dark] = squares
  // 200 pixels of the layout at a density of 1.5 make a canvas of 300.
  expect(ground).toEqual([0, 0, 300, 300])
  expect(squares.flat().every(Number.isInteger)).toBe(true)
  // The first row begins with the seven dark modules of the corner's mark: 21 modules on 300 pixels.
  expect(dark.slice(0, 7).map(([x, , width]) => x! + width!)).toEqual([14, 29, 43, 57, 71, 86, 100])
  // Each module begins where the one before it ends. A module is 300 / 21 ≈ 14.29 pixels wide, and
  // its edges are rounded, not its width: 28.57 becomes 29 and 42.86 becomes 43. So widths are 14
  // or 15, with no light seam between them.
  expect(dark.slice(1, 7).map(([x]) => x)).toEqual([14, 29, 43, 57, 71, 86])
})

it('a new code shows at once, and stays when its logo does not come', async () => {
  const { pictures } = watchCanvas()
  const loads: { onload: () => void; onerror: () => void }[] = []
  vi.stubGlobal(
    'Image',
    class {
      /**
       * Nothing loads by itself: each logo waits here, in the order of the codes, until the test
       * calls its handler.
       */
      constructor() {
        loads.push(this as never)
      }
    },
  )
  const code = mount(QrCode, { props: { value: 'first', size: 200, logo: '/banner.png' } })
  await nextTick()
  expect(code.get('img').attributes('src')).toBe('data:drawing1')
  await code.setProps({ value: 'second' })
  // The first code's logo comes when the second code already stands, and must not be drawn on it.
  // The second's fails, which leaves the plain code.
  loads[0]!.onload()
  loads[1]!.onerror()
  // Lets waiting promises finish, so that a wrong late drawing would show up below.
  await new Promise((resolve) => setTimeout(resolve))
  expect(code.get('img').attributes('src')).toBe('data:drawing2')
  expect(pictures).toEqual([])

  await code.setProps({ value: 'third' })
  loads[2]!.onload()
  // The third code was drawn plain as drawing3; drawing4 is the one with its logo.
  await vi.waitFor(() => expect(code.get('img').attributes('src')).toBe('data:drawing4'))
  expect(pictures).toHaveLength(1)
})
