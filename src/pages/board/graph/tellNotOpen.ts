import { showToast } from '@/commons/toast'
import { knowledgeMapStrings } from '../i18n/graph'

/** Groups and colleagues have no screen of their own. */
export function tellNotOpen(): void {
  showToast(knowledgeMapStrings.notOpen, { position: 'middle', duration: 1000 })
}
