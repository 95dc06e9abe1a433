import { onUnmounted, ref, type Ref } from 'vue'
import { getDynamicPwdAction, type AccountName } from '@/api/account'
import { removeCountDown, startCountDown } from '@/commons/countDown'
import { failureText } from '@/commons/failure'
import { showToast } from '@/commons/toast'
import { useOnce } from '@/commons/useOnce'
import validators from '@/commons/validators'
import { sysStrings } from './i18n'

const secondsBetweenCodes = 120

type DynamicPassword = {
  isSending: Readonly<Ref<boolean>>
  /** Until the next code may be sent; 0: at once. */
  secondsLeft: Ref<number>
  /** Where the last code went. */
  phoneNumberTips: Ref<string>
  getDynamicPwd: (account: AccountName) => Promise<void>
}

/** Sends the code for a sign-in by phone number. */
export function useDynamicPassword(): DynamicPassword {
  const secondsLeft = ref(0)
  const phoneNumberTips = ref('')
  onUnmounted(removeCountDown)

  const { run: send, isRunning: isSending } = useOnce(async (account: AccountName) => {
    try {
      const answer = await getDynamicPwdAction(account)
      phoneNumberTips.value = answer?.phoneNumber
        ? sysStrings.loginDynamicPwdSuccess + answer.phoneNumber
        : sysStrings.loginNotPhonePwdSuccess
      dynamicTimeTips()
    } catch (failure) {
      showToast({ message: failureText(failure), duration: 3000 })
    }
  })

  async function getDynamicPwd(account: AccountName): Promise<void> {
    if (secondsLeft.value > 0) return
    const mistake =
      (!account.company_name && sysStrings.loginCompanynameRequi) ||
      (!account.username && sysStrings.loginPhoneRequi) ||
      (!validators.phone.fn(account.username) && validators.phone.message)
    if (mistake) showToast({ message: mistake, duration: 3000 })
    else await send(account)
  }

  function dynamicTimeTips(): void {
    removeCountDown()
    startCountDown(secondsBetweenCodes, (seconds) => (secondsLeft.value = seconds))
  }

  return { isSending, secondsLeft, phoneNumberTips, getDynamicPwd }
}
