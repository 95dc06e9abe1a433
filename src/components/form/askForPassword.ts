import { h, ref } from 'vue'
import { Field } from 'vant/es/field'
import 'vant/es/field/style'
import { postPswCheck } from '@/api/accountSetup'
import { showFailure } from '@/commons/failure'
import { masked } from '@/commons/loadingMask'
import { showMessageBox } from '@/commons/messageBox'
import { stillHere } from '@/commons/navigation/stillHere'
import { defineTexts } from '@/commons/texts'
import { showToast } from '@/commons/toast'

const texts = defineTexts({
  zh: {
    title: '安全验证',
    placeholder: '请输入密码',
    missing: '请输入密码',
    wrong: '登录密码输入错误',
  },
  en: {
    title: 'Security check',
    placeholder: 'Your password',
    missing: 'Please enter your password.',
    wrong: 'The password is wrong.',
  },
})

type Words = Record<'title' | 'placeholder' | 'missing' | 'wrong', string> & { confirm?: string }

/**
 * Asks until it is the password of whoever is signed in. What is wrong, the platform alone decides: given passwords
 * follow no rule. False: the learner would rather not, or has left meanwhile. `words` are those of a place with its own.
 */
export async function askForPassword(reason: string, words: Words = texts): Promise<boolean> {
  const isHere = stillHere()
  const password = ref('')
  const isConfirmed = await showMessageBox({
    title: words.title,
    message: () => [
      h('p', reason),
      h(Field, {
        modelValue: password.value,
        'onUpdate:modelValue': (typed: string) => (password.value = typed),
        type: 'password',
        autocomplete: 'current-password',
        placeholder: words.placeholder,
        style: { marginTop: '12px', border: '1px solid var(--ink-faint)', borderRadius: 'var(--radius)' },
      }),
    ],
    confirmText: words.confirm,
    cancel: true,
  })
  if (!isConfirmed) return false
  if (!password.value.trim()) showToast(words.missing)
  else {
    try {
      const isRight = await masked(() => postPswCheck(password.value))
      if (isRight || !isHere()) return isHere()
      showToast(words.wrong)
    } catch (failure) {
      if (!isHere()) return false
      showFailure(failure)
    }
  }
  return askForPassword(reason, words)
}
