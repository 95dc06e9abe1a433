import { onUnmounted, ref, type Ref } from 'vue'
import { showToast } from 'vant/es/toast'
import { removeCountDown, startCountDown } from '@/commons/countDown'
import { failureText } from '@/commons/failure'
import validators from '@/commons/validators'
import { useLoginStore } from '@/store/account/login'
import { sysStrings } from './i18n'

const secondsBetweenCodes = 120

type DynamicPassword = {
  isSending: Ref<boolean>
  /** Until the next code may be sent; 0: at once. */
  secondsLeft: Ref<number>
  /** Where the last code went. */
  phoneNumberTips: Ref<string>
  getDynamicPwd: (account: { company_name: string; username: string }) => Promise<void>
}

/** Sends the code for a sign-in by phone number. */
export function useDynamicPassword(): DynamicPassword {
  const login = useLoginStore()
  const isSending = ref(false)
  const secondsLeft = ref(0)
  const phoneNumberTips = ref('')
  onUnmounted(removeCountDown)

  async function getDynamicPwd(account: { company_name: string; username: string }): Promise<void> {
    if (isSending.value || secondsLeft.value > 0) return
    const mistake =
      (!account.company_name && sysStrings.loginCompanynameRequi) ||
      (!account.username && sysStrings.loginPhoneRequi) ||
      (!validators.phone.fn(account.username) && validators.phone.message)
    if (mistake) return void showToast({ message: mistake, duration: 3000 })

    isSending.value = true
    try {
      const answer = await login.getDynamicPwdAction(account)
      phoneNumberTips.value = answer?.phoneNumber
        ? sysStrings.loginDynamicPwdSuccess + answer.phoneNumber
        : sysStrings.loginNotPhonePwdSuccess
      dynamicTimeTips()
    } catch (failure) {
      showToast({ message: failureText(failure), duration: 3000 })
    } finally {
      isSending.value = false
    }
  }

  function dynamicTimeTips(): void {
    removeCountDown()
    startCountDown(secondsBetweenCodes, (seconds) => (secondsLeft.value = seconds))
  }

  return { isSending, secondsLeft, phoneNumberTips, getDynamicPwd }
}
