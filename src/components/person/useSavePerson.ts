import { ref, type Ref } from 'vue'
import { editPersonApi, fetchPersonAsTold, type PersonChange } from '@/api/person'
import { failureText } from '@/commons/failure'
import { changeUser } from '@/commons/session/currentUser'
import { sendInOrder, sendOnce } from '@/commons/sendOnce'
import { showToast } from '@/commons/toast'
import { useOnce } from '@/commons/useOnce'
import { personTexts } from './personTexts'

/** Hears what was changed, and how a value reads that was picked from a list. */
export type Saved = (change: PersonChange, chosen?: string) => void

/**
 * How every dialog ends: the change is saved, or `tishiVal` says why not and all that was entered stays. `saved` is
 * heard also where the learner has closed the dialog meanwhile.
 */
export function useSavePerson(
  saved: Saved,
  close: () => void,
): {
  tishiVal: Ref<string>
  submitClick: (...changed: Parameters<Saved>) => Promise<void>
} {
  const tishiVal = ref('')
  const { run: submitClick } = useOnce(async (change: PersonChange, chosen?: string) => {
    tishiVal.value = ''
    try {
      await (change.account ? rename(change.account) : changePerson(change, chosen))
    } catch (failure) {
      return void (tishiVal.value = failureText(failure))
    }
    if (change.name) changeUser({ fullName: change.name })
    showToast(personTexts.saved)
    saved(change, chosen)
    close()
  })
  return { tishiVal, submitClick }
}

/** The platform takes all of a person at once: an earlier change that arrives late would bring back what stood there. */
export function changePerson(change: PersonChange, chosen?: string): Promise<void> {
  return sendInOrder('own data', change, () => editPersonApi(change, chosen))
}

/** An account changes only once: a second try would be refused. Whatever else is sent again does no harm. */
function rename(account: string): Promise<unknown> {
  return sendOnce({
    place: `own account ${account}`,
    send: () => editPersonApi({ account }),
    hasArrived: async () => (await fetchPersonAsTold()).name === account,
  })
}
