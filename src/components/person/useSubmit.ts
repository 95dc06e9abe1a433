/*
 * Gives a dialog one action for saving: it clears the last message, sends the change, then updates
 * the session's user if the name changed, shows a toast and calls `saved`. A failure ends it
 * before any of these.
 */
import { showToast } from 'vant/es/toast'
import { ref, type ComputedRef, type Ref } from 'vue'
import { editPersonApi, type Person, type PersonChange } from '@/api/person'
import { failureText } from '@/commons/failure'
import { changeUser } from '@/commons/root'
import { useOnce } from '@/commons/useOnce'
import { personTexts } from './personTexts'

/** How every dialog ends: the change is saved, or `tishiVal` says why not and all that was entered stays. */
export function useSubmit(
  person: () => Person,
  saved: () => void,
): {
  tishiVal: Ref<string>
  isSaving: ComputedRef<boolean>
  submitClick: (change: PersonChange) => Promise<void>
} {
  const tishiVal = ref('')
  const { run: submitClick, isRunning: isSaving } = useOnce(async (change: PersonChange) => {
    tishiVal.value = ''
    try {
      // The change is spread last, so its own `summary` wins; any other change carries the one
      // that stands. `person` is a function, so that this is read at the moment of sending.
      await editPersonApi({ summary: person().memberDetail.summary ?? '', ...change })
    } catch (failure) {
      tishiVal.value = failureText(failure)
      return
    }
    if (change.name) changeUser({ fullName: change.name })
    showToast(personTexts.saved)
    saved()
  })
  return { tishiVal, isSaving, submitClick }
}
