import { computed, type ComputedRef, type ShallowRef } from 'vue'
import { speechAreas, type SpeechBan } from '@/api/comment'
import { showToast } from '@/commons/toast'
import { useSpeechBan } from '@/components/comment/useSpeechBan'
import { askStrings } from './i18n'

type WritingBan = {
  ban: ShallowRef<SpeechBan | undefined>
  isForbidden: ComputedRef<boolean>
  /** Says so where nobody may. */
  mayWrite: () => boolean
}

/** Whether people may write in the community. */
export function useWritingBan(): WritingBan {
  const ban = useSpeechBan(speechAreas.community)
  const isForbidden = computed(() => !!ban.value?.estoppelBool)
  function mayWrite(): boolean {
    if (isForbidden.value) showToast(askStrings.askForbidden)
    return !isForbidden.value
  }
  return { ban, isForbidden, mayWrite }
}
