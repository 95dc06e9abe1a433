import { forms, pixel, wayHeight, type Scene, type Spot } from './scenery'

/** Where the traveller walks, in px of a screen of 375 px from the left. */
const walksAt = 300

/**
 * What the world shows behind each slide: the light goes where the slide has left room for it (`holds-light`), and the
 * traveller, unless a slide wants them, stays on their way.
 */
export function measureScenes(frame: HTMLElement): Scene[] {
  const { offsetTop, clientHeight } = frame
  // In between, the hills make room: on a low screen, those that are far away nearly sink.
  const missing = Math.min(1, Math.max(0, (768 - clientHeight / pixel()) / 150))
  const madeRoom = [-34 - 72 * missing, -34 - 40 * missing, -34 - 14 * missing]
  // At the end, the traveller stands on top of them.
  const onTop = [0, 0, 92]
  return [...frame.querySelectorAll<HTMLElement>('.swiper-slide')].map((slide, index, { length }) => {
    const light = slide.querySelector<HTMLElement>('.holds-light')
    const figure = slide.querySelector<HTMLElement>('.holds-traveller')
    const isLast = index === length - 1
    const rise = isLast ? onTop : index ? madeRoom : [0, 0, 0]
    const onWay: Spot = {
      x: walksAt * pixel(),
      y: offsetTop + clientHeight - (wayHeight(index, walksAt) + rise[2]!) * pixel(),
      size: (isLast ? 40 : 26) * pixel(),
    }
    return {
      light: light ? spotOf(light, slide, offsetTop) : { x: 0, y: 0, size: 0 },
      traveller: figure ? spotOf(figure, slide, offsetTop) : onWay,
      form: forms.find((form) => light?.classList.contains(form)) ?? 'fine',
      rise,
    }
  })
}

/** Measured as laid out: what is just coming in stands elsewhere. */
function spotOf(element: HTMLElement, slide: HTMLElement, top: number): Spot {
  let [x, y] = [element.offsetWidth / 2, element.offsetHeight / 2]
  for (let at: Element | null = element; at instanceof HTMLElement && at !== slide; at = at.offsetParent) {
    x += at.offsetLeft
    y += at.offsetTop
  }
  // The content has got smaller where the screen is too low for it.
  const { width } = slide.firstElementChild!.getBoundingClientRect()
  const scale = width / slide.clientWidth
  const middle = slide.clientWidth / 2
  return { x: middle + (x - middle) * scale, y: top + y * scale, size: element.offsetWidth * scale }
}
