type PageFile = {
  src: string
  /** A file with an id is added once. */
  id?: string
  /** Hears the load, or `false` at once where the page has the file already. */
  onload?: (loaded: Event | false) => void
}

/** Adds an outside script to the page. */
export function loadScript({ src, id, onload }: PageFile): void {
  addOnce(Object.assign(document.createElement('script'), { src }), id, onload)
}

/** Adds an outside style sheet to the page. */
export function loadLink({ src, id, onload }: PageFile): void {
  addOnce(Object.assign(document.createElement('link'), { rel: 'stylesheet', href: src }), id, onload)
}

function addOnce(file: HTMLElement, id = '', onload: PageFile['onload']): void {
  if (id && document.head.querySelector(`[id="${CSS.escape(id)}"]`)) {
    onload?.(false)
    return
  }
  file.id = id
  if (onload) file.addEventListener('load', onload)
  document.head.append(file)
}

/** Lets a long title run through its line, at a pace that can be read: the class holds the motion. */
export function setMarqueeAntTime(element: HTMLElement, text: string): void {
  const isLong = text.length >= 15
  element.classList.toggle('marquee-scroll', isLong)
  if (isLong) element.style.animationDuration = `${Math.max(6, element.offsetWidth / 50)}s`
}
