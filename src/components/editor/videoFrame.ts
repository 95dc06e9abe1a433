import { BlockEmbed } from 'quill/blots/block'
import { frameSandbox } from '@/commons/address/frameSandbox'
import { isOpenableAddress } from '@/commons/address/outsideAddress'

const sizes = ['height', 'width']
const looks = 'width: 100%; height: calc(100vw * 7 / 10); border: 0'

/** A film inside a text, over the whole width. Stored texts hold a frame for it. */
export class VideoFrame extends BlockEmbed {
  static override blotName = 'video'
  static override className = 'ql-video'
  static override tagName = 'div'

  static override create(address: string): HTMLElement {
    const block = super.create() as HTMLElement
    block.append(isFilm(address) ? filmOf(address) : frameOf(address, true))
    return block
  }

  /** Nothing for an address that may not be framed. */
  static override value(block: HTMLElement): string | null {
    const address = (block.querySelector('iframe, video') ?? block).getAttribute('src')
    return isOpenableAddress(address) ? address : null
  }

  static override formats(block: HTMLElement): Record<string, string> {
    return Object.fromEntries(
      sizes.filter((name) => block.hasAttribute(name)).map((name) => [name, block.getAttribute(name)!]),
    )
  }

  override format(name: string, value: unknown): void {
    const block = this.domNode as HTMLElement
    if (!sizes.includes(name)) super.format(name, value)
    else if (value) block.setAttribute(name, String(value))
    else block.removeAttribute(name)
  }

  /** As it is stored. */
  html(): string {
    const block = this.domNode.cloneNode() as HTMLElement
    block.removeAttribute('contenteditable')
    block.append(frameOf(VideoFrame.value(this.domNode as HTMLElement) ?? ''))
    return block.outerHTML
  }
}

function frameOf(address: string, isShown = false): HTMLIFrameElement {
  const frame = document.createElement('iframe')
  if (isShown) frame.setAttribute('sandbox', frameSandbox(address, 'allow-scripts allow-same-origin'))
  frame.setAttribute('style', looks)
  frame.setAttribute('src', address)
  return frame
}

/** The platform's own films play here: the frame of a film may run no scripts, and would show nothing. */
function filmOf(address: string): HTMLVideoElement {
  const film = document.createElement('video')
  film.setAttribute('style', `${looks}; background: var(--stage)`)
  Object.assign(film, { controls: true, playsInline: true, preload: 'metadata', src: address })
  return film
}

function isFilm(address: string): boolean {
  return /\.(mp4|m4v|mov|webm|3gp)([?#]|$)/i.test(address)
}
