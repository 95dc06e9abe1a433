import { computed, nextTick, onBeforeUnmount, type ComputedRef, type Ref } from 'vue'
import { sendPhoneCode, type ContactKind } from '@/api/contact'
import { showFailure } from '@/commons/failure'
import { useSentCode, type SentCode } from '@/commons/session/useSentCode'
import { contactTexts as texts } from './i18n/contact'

export type ContactCode = {
  /** Where to, as `sendPhoneCode` has it. */
  send: (kind: ContactKind, to?: string) => Promise<void>
  isWaiting: ComputedRef<boolean>
  /** What the button says. */
  codeBtn: ComputedRef<string>
  /** Where the last code went, while the next one has to wait. */
  phoneNumberTips: Readonly<Ref<string>>
  redeem: SentCode<[]>['redeem']
}

/** Codes to the learner's phone or mailbox, where `receiver` stands for one. `sent` hears when one is on its way. */
export function useContactCode(receiver: () => string, sent: () => void): ContactCode {
  const code = useSentCode('contact', receiver, async (kind: ContactKind, to?: string) =>
    texts.codeSentTo(await sendPhoneCode(kind, to)),
  )
  const { secondsLeft, isSending, phoneNumberTips, redeem, release } = code
  onBeforeUnmount(release)

  return {
    isWaiting: computed(() => isSending.value || secondsLeft.value > 0),
    codeBtn: computed(() => (secondsLeft.value ? `(${secondsLeft.value}s)` : texts.sendCode)),
    phoneNumberTips,
    redeem,
    async send(kind, to) {
      if (secondsLeft.value) return
      try {
        await code.send(kind, to)
      } catch (failure) {
        return showFailure(failure, texts.noErrorCode)
      }
      await nextTick()
      sent()
    },
  }
}
