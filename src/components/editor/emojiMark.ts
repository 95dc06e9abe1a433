import { Parchment } from 'quill/core'
import { emojiPicture } from '@/commons/html/emoji'

/** One of the app's emoji inside a text. Stored texts hold "&#xemoji7;" for it, which no HTML parser understands. */
export class EmojiMark extends Parchment.EmbedBlot {
  static override blotName = 'emoji'
  static override className = 'emoji'
  static override tagName = 'img'

  static override create(name: string): HTMLElement {
    const mark = super.create() as HTMLElement
    mark.setAttribute('src', emojiPicture(name) ?? '')
    mark.setAttribute('alt', name)
    mark.setAttribute('style', 'width: 23px; height: 23px')
    return mark
  }

  static override value(mark: HTMLElement): string {
    return mark.getAttribute('alt') ?? ''
  }

  /** As it is stored. */
  html(): string {
    return `&#x${EmojiMark.value(this.domNode as HTMLElement)};`
  }
}
