import { defineTexts } from '@/commons/texts'

/** What learners read whenever they pay with points. */
export const pointsTexts = defineTexts({
  zh: {
    ok: '确定',
    title: '温馨提示',
    identify: '为了您的交易安全，请先进行身份验证',
    password: '请输入您的登录密码',
    missingPassword: '密码不能为空！',
    wrongPassword: '密码不正确，检验失败！',
  },
  en: {
    ok: 'OK',
    title: 'Notice',
    identify: 'To keep your points safe, please confirm that it is you.',
    password: 'Your sign-in password',
    missingPassword: 'Please enter your password.',
    wrongPassword: 'The password is wrong.',
  },
})
