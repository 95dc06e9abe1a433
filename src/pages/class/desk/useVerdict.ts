import { computed, shallowRef, watch, type WritableComputedRef } from 'vue'
import { useKeptDraft, type KeptDraft } from '@/commons/drafts/useKeptDraft'
import { holdOrLeave } from '@/components/page/holdPage'

type Verdict = { agrees: boolean; reason: string }

/**
 * What a head teacher decides about a request, and why they refuse it. Both are kept until they are sent, also when the
 * phone closes the app: otherwise, one tap would then grant what was about to be refused. `request` names the draft.
 */
export function useVerdict(
  request: () => string,
  agreesAtFirst: () => boolean = () => true,
): {
  agrees: WritableComputedRef<boolean>
  reason: WritableComputedRef<string>
  /** Sends it: see `KeptDraft`. */
  send: KeptDraft<Verdict>['send']
} {
  const begin = (): KeptDraft<Verdict> => useKeptDraft(request(), { agrees: agreesAtFirst(), reason: '' })
  const draft = shallowRef(begin())
  holdOrLeave(draft.value.isFound)
  watch(request, () => (draft.value = begin()))
  return {
    send: (task) => draft.value.send(task),
    agrees: computed({
      // Phones keep a "no" as an empty text.
      get: () => !!draft.value.fields.value.agrees,
      set: (agrees) => draft.value.change({ agrees }),
    }),
    reason: computed({
      get: () => draft.value.fields.value.reason,
      set: (reason) => draft.value.change({ reason }),
    }),
  }
}
