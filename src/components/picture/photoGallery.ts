import PhotoSwipe, { type Point, type SlideData } from 'photoswipe'
import 'photoswipe/style.css'
import { claimMove } from '@/commons/finger'
import { commonsStrings } from '@/commons/i18n'
import { momentText } from '@/commons/time'
import { componentsStrings } from '@/components/i18n'

export type Photo = {
  src: string
  w?: number
  h?: number
  name?: string
  createTime?: number | null
  /** Its small form on the page, from which it grows. */
  small?: HTMLImageElement
}

/** A long screenshot or a drawn guide: shown whole, it would be a thin strip that nobody can read. */
const isLong = (size: Point | null): boolean => !!size && size.y > size.x * 3
/** Leaves it to the gallery. */
const usualZoom = 0
/** A small picture grows until it fills the screen, but no further than this: it would only get blurred. */
const mostGrowth = 3

type Gallery = {
  /** The element in which it stands. */
  place: HTMLElement
  photos: readonly Photo[]
  index: number
  /** Takes the pictures that the gallery fetches, which stand nowhere yet. */
  coming: Set<HTMLImageElement>
  /** Without it there is nothing to save with. */
  save?: () => void
  /** It begins to close: what lies below it counts again. */
  closing: () => void
  closed: () => void
}

/**
 * Shows pictures over the whole screen. Where they don't tell their small forms, these are the pictures of the page
 * that bear the class `preview-img`.
 */
export function showPhotos({ place, photos, index, coming, save, closing, closed }: Gallery): PhotoSwipe {
  const marked = [...document.querySelectorAll('.preview-img')].map((element) =>
    element instanceof HTMLImageElement ? element : element.querySelector('img'),
  )
  const small = photos.map((photo, at) => photo.small ?? marked[at])
  const screen = place.parentElement!
  const slides: SlideData[] = photos.map((photo, at) => ({
    src: photo.src,
    msrc: small[at]?.currentSrc,
    alt: photo.name,
    width: small[at]?.naturalWidth || photo.w || screen.clientWidth,
    height: small[at]?.naturalHeight || photo.h || screen.clientWidth,
  }))
  const gallery = new PhotoSwipe({
    appendToEl: place,
    getViewportSizeFn: () => ({ x: screen.clientWidth, y: screen.clientHeight }),
    dataSource: slides,
    index,
    loop: false,
    bgOpacity: 1,
    zoom: false,
    initialZoomLevel: ({ elementSize, fill }) => (isLong(elementSize) ? fill : usualZoom),
    secondaryZoomLevel: ({ elementSize, fill }) => (isLong(elementSize) ? fill * 2 : usualZoom),
    showAnimationDuration: 220,
    hideAnimationDuration: 220,
    tapAction: 'toggle-controls',
    imageClickAction: 'zoom',
    bgClickAction: false,
    closeTitle: commonsStrings.close,
    arrowPrevTitle: componentsStrings.previousPhoto,
    arrowNextTitle: componentsStrings.nextPhoto,
    indexIndicatorSep: '/',
    errorMsg: componentsStrings.componentsStatusComponentsLoadError,
  })

  // By itself, the gallery shows no picture larger than it is: a formula would stay as small as in its text.
  gallery.on('zoomLevelsUpdate', ({ zoomLevels }) => {
    const { panAreaSize: room, elementSize: size } = zoomLevels
    const fit = Math.min(room!.x / size!.x, room!.y / size!.y, mostGrowth)
    if (fit > 1) Object.assign(zoomLevels, { fit, initial: fit, min: fit, secondary: fit * 2, max: fit * 4 })
  })

  gallery.addFilter('thumbBounds', (bounds, _slide, at) => {
    const picture = small[at]
    if (!picture?.isConnected) return bounds!
    const { left, top, width } = picture.getBoundingClientRect()
    const origin = screen.getBoundingClientRect()
    return { x: left - origin.left, y: top - origin.top, w: width }
  })

  // A long picture is read from its top; what fits the screen stands in the middle all the same.
  gallery.on('initialZoomPan', ({ slide }) => {
    slide.pan.y = slide.bounds.min.y
  })

  gallery.on('uiRegister', () => {
    gallery.ui?.registerElement({
      name: 'photo-title',
      order: 6,
      onInit: (title) => {
        gallery.on('change', () => {
          const { createTime, name } = photos[gallery.currIndex] ?? {}
          title.textContent = [momentText(createTime), name].filter(Boolean).join('\n')
        })
      },
    })
    if (!save) return
    gallery.ui?.registerElement({
      name: 'save',
      order: 8,
      isButton: true,
      title: commonsStrings.save,
      html: '<svg class="pswp__icn" viewBox="0 0 32 32" aria-hidden="true"><path d="M14 6h4v9h5l-7 7-7-7h5zM7 24h18v3H7z"/></svg>',
      onClick: save,
    })
  })
  gallery.on('close', closing)
  gallery.on('contentLoadImage', ({ content }) => {
    const picture = content.element
    if (!(picture instanceof HTMLImageElement)) return
    picture.referrerPolicy = small[content.index]?.referrerPolicy ?? ''
    picture.addEventListener('load', () => {
      // Many a formula has no ground of its own: black letters on a black screen.
      picture.style.background = 'var(--card)'
      // Records and small forms don't always tell the true proportions: the picture does. One that comes at a second try
      // finds a message in its place, which the gallery would leave there.
      const { naturalWidth: width, naturalHeight: height } = picture
      const slide = slides[content.index]!
      const isReplaced = content.element !== picture
      if (gallery.isDestroying || !width) return
      if (!isReplaced && slide.width === width && slide.height === height) return
      Object.assign(slide, { width, height })
      // One that was fetched ahead has no slide yet.
      Object.assign(content, { width, height })
      if (isReplaced || content.hasSlide) gallery.refreshSlideContent(content.index)
    })
    coming.add(picture)
  })
  gallery.on('destroy', closed)
  gallery.init()
  gallery.container?.addEventListener('touchmove', claimMove)
  return gallery
}
