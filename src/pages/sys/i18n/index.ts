import { defineTexts } from '@/commons/texts'

export const sysStrings = defineTexts({
  zh: {
    account: '账号',
    password: '密码',
    phone: '手机号',
    code: '验证码',
    getCode: '获取验证码',
    login: '登录',
    byCode: '短信登录',
    byPassword: '密码登录',
    start: '立即体验',
  },
  en: {
    account: 'Account',
    password: 'Password',
    phone: 'Phone number',
    code: 'Code',
    getCode: 'Send code',
    login: 'Sign in',
    byCode: 'By SMS code',
    byPassword: 'By password',
    start: 'Start',
  },
})
