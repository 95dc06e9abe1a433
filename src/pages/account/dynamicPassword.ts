import { getDynamicPwdAction, type AccountName } from '@/api/account'
import { failureText, generalText } from '@/commons/failure'
import { commonsStrings } from '@/commons/i18n'
import { phoneForm } from '@/commons/phoneForm'
import { showToast } from '@/commons/toast'
import { sysStrings } from './i18n'
import { useSentCode, type SentCode } from '@/commons/session/useSentCode'

type DynamicPassword = Omit<SentCode<[]>, 'send'> & {
  getDynamicPwd: (account: AccountName) => Promise<void>
}

/** Sends the code for a sign-in by phone number. */
export function useDynamicPassword(phone: () => string): DynamicPassword {
  const { send, ...state } = useSentCode('signIn', phone, async (account: AccountName) => {
    const answer = await getDynamicPwdAction(account)
    return answer?.phoneNumber
      ? sysStrings.loginDynamicPwdSuccess + answer.phoneNumber
      : sysStrings.loginNotPhonePwdSuccess
  })

  async function getDynamicPwd(account: AccountName): Promise<void> {
    const mistake =
      (!account.company_name && sysStrings.loginCompanynameRequi) ||
      (!account.username && sysStrings.loginPhoneRequi) ||
      (!phoneForm.test(account.username) && commonsStrings.utilValidatorPhone)
    if (mistake) return showToast(mistake, { duration: 3000 })
    await send(account).catch((failure: unknown) =>
      showToast(failureText(failure, generalText(failure)), { duration: 3000 }),
    )
  }

  return { ...state, getDynamicPwd }
}
