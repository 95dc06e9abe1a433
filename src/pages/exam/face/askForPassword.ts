/*
 * Shows a box with a password field, has postPswCheck judge what was typed and ends with true once
 * it agrees. An empty entry, a wrong password or a failed request shows a message and begins again
 * with an empty field.
 */
import { h, ref } from 'vue'
import { showToast } from 'vant/es/toast'
import { Field } from 'vant/es/field'
import 'vant/es/field/style'
import { postPswCheck } from '@/api/accountSetup'
import { showFailure } from '@/commons/failure'
import { showMessageBox } from '@/commons/messageBox'
import { faceMapStrings } from '../i18n/face'

/** Asks until it is the password of whoever is signed in. False: the learner would rather not. */
export async function askForPassword(): Promise<boolean> {
  const texts = faceMapStrings.password
  const password = ref('')
  const isConfirmed = await showMessageBox({
    title: texts.title,
    // Each call reads password.value anew, so the field can follow the typing.
    message: () => [
      h('p', texts.reason),
      h(Field, {
        modelValue: password.value,
        'onUpdate:modelValue': (typed: string) => (password.value = typed),
        type: 'password',
        autocomplete: 'current-password',
        placeholder: texts.missing,
        style: { marginTop: '12px', border: '1px solid var(--ink-faint)', borderRadius: 'var(--radius)' },
      }),
    ],
    cancel: true,
  })
  if (!isConfirmed) return false
  if (!password.value) showToast(texts.missing)
  else {
    try {
      if (await postPswCheck(password.value)) return true
      showToast(texts.wrong)
    } catch (failure) {
      showFailure(failure)
    }
  }
  // The new round's answer becomes this one's, so the first caller waits through them all.
  return askForPassword()
}
