import { BlockEmbed } from 'quill/blots/block'
import { xssFilter } from '@/commons/html/xssFilter'

/** As they were written: the node alone would tell what the filter has left of it. */
const stored = new WeakMap<Node, string>()

/**
 * What is written at a desk and can't be on a phone: tables, code and lines across the text. It stands there as a
 * whole, can be deleted, and is stored as it was.
 */
export class KeptBlock extends BlockEmbed {
  static override blotName = 'kept'
  static override className = 'kept'
  static override tagName = 'div'
  static readonly selector = 'table, pre, hr'

  static override create(html: string): HTMLElement {
    const block = super.create() as HTMLElement
    block.setAttribute('contenteditable', 'false')
    block.innerHTML = xssFilter(html, 'content')
    stored.set(block, html)
    return block
  }

  static override value(block: HTMLElement): string {
    return stored.get(block) ?? ''
  }

  html(): string {
    return KeptBlock.value(this.domNode as HTMLElement)
  }
}
