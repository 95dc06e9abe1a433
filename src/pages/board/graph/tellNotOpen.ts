import { showToast } from '@/commons/toast'
import { knowledgeMapStrings } from './texts'

/** Groups and colleagues have no screen of their own. */
export function tellNotOpen(): void {
  showToast(knowledgeMapStrings.notOpen, { position: 'middle', duration: 1000 })
}
