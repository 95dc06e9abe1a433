import { pixel } from '@/commons/look/pixel'
import { forms, wayHeight, type Scene, type Spot } from './scenery'

/** Where the traveller walks, in px of a screen of 375 px from the left. */
const walksAt = 300

/**
 * Makes what stands on the slides small enough for the screen, and finds out what the world shows behind each: the
 * light goes where the slide has left room for it (`holds-light`), and the traveller, unless a slide wants them, stays
 * on their way.
 */
export function layOut(bill: HTMLElement, frame: HTMLElement): Scene[] {
  const { clientWidth: width, clientHeight: height } = frame
  const { y: top } = cornerIn(bill, frame)
  const px = pixel()
  const slides = [...frame.querySelectorAll<HTMLElement>('.swiper-slide')]
  const contents = slides.map(({ firstElementChild }) => firstElementChild as HTMLElement)
  const scales = contents.map(({ offsetHeight }) => Math.min(1, height / offsetHeight))

  // In between, the hills make room: on a low screen, those that are far away nearly sink.
  const missing = Math.min(1, Math.max(0, (768 - height / px) / 150))
  const madeRoom = [-34 - 72 * missing, -34 - 40 * missing, -34 - 14 * missing]
  // At the end, the traveller stands on top of them.
  const onTop = [0, 0, 92]

  const scenes = slides.map((slide, index): Scene => {
    const isLast = index === slides.length - 1
    const rise = isLast ? onTop : index ? madeRoom : [0, 0, 0]
    const light = slide.querySelector<HTMLElement>('.holds-light')
    const figure = slide.querySelector<HTMLElement>('.holds-traveller')
    const spotOf = (element: HTMLElement): Spot => {
      const { x, y, size } = placeIn(slide, element)
      const scale = scales[index]!
      return { x: width / 2 + (x - width / 2) * scale, y: top + y * scale, size: size * scale }
    }
    return {
      // Without a place of its own it is out of sight, above.
      light: light ? spotOf(light) : { x: width / 2, y: -100 * px, size: 100 * px },
      form: forms.find((form) => light?.classList.contains(form)) ?? 'fine',
      traveller: figure
        ? spotOf(figure)
        : {
            x: walksAt * px,
            y: top + height - (wayHeight(index, walksAt) + rise[2]!) * px,
            size: (isLast ? 40 : 26) * px,
          },
      rise,
    }
  })
  contents.forEach(
    ({ style }, index) => (style.transform = scales[index]! < 1 ? `scale(${scales[index]})` : ''),
  )
  return scenes
}

function placeIn(slide: HTMLElement, element: HTMLElement): Spot {
  const { x, y } = cornerIn(slide, element)
  const { offsetWidth: size, offsetHeight } = element
  return { x: x + size / 2, y: y + offsetHeight / 2, size }
}

/**
 * Where an element stands in the layout. On the screen, it may stand elsewhere at this moment: it may be coming in, and
 * so may the whole page.
 */
function cornerIn(outer: HTMLElement, element: HTMLElement): { x: number; y: number } {
  let [x, y] = [0, 0]
  for (let at: Element | null = element; at instanceof HTMLElement && at !== outer; at = at.offsetParent) {
    x += at.offsetLeft
    y += at.offsetTop
  }
  return { x, y }
}
