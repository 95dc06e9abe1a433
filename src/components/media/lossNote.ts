import { onScopeDispose, watch } from 'vue'
import { readText, removeStored, writeText } from '@/commons/storage'
import { showToast } from '@/commons/toast'
import { mediaStrings } from './mediaTexts'

const key = 'upload_under_way'

// The phone has ended the page before this one, and what it was to send is gone.
if (readText(key, 'sessionStorage')) {
  removeStored(key, 'sessionStorage')
  showToast(mediaStrings.lost, { keepsPlace: true })
}

/** Whose files are still to come: several questions of a paper may take photos. */
const underWay = new Set<symbol>()

/**
 * Phones may end a page that lies behind camera or album, or in the background. For as long as something is under way
 * here, session storage holds a note for the page that comes then: it tells the learner.
 */
export function useLossNote(isUnderWay: () => boolean): void {
  const here = Symbol()
  const note = (isOn: boolean): void => {
    if (isOn) underWay.add(here)
    else underWay.delete(here)
    if (underWay.size) writeText(key, 'true', 'sessionStorage')
    else removeStored(key, 'sessionStorage')
  }
  // At once: the camera opens with the same tap.
  watch(isUnderWay, note, { flush: 'sync' })
  onScopeDispose(() => note(false))
}
