import { defineTexts } from '@/commons/texts'

/** Each field's label, and what to write into it. */
export const partySchoolTexts = defineTexts({
  zh: {
    fields: {
      name: ['您的姓名', '填写您的真实姓名'],
      company: ['您的单位', '填写您的单位名称'],
      duty: ['您的职务', '填写您的工作职务'],
      phone: ['您的联系电话', '填写您的手机号码'],
      captcha: ['验证码', '填写验证码'],
      email: ['您的联系邮箱', '填写您的邮箱地址'],
    },
    missing: {
      name: '姓名不能为空',
      company: '单位不能为空',
      duty: '职务不能为空',
      phone: '联系电话不能为空',
      captcha: '验证码不能为空',
    },
    onlyWords: '只能输入中文、数字和英文',
    newCaptcha: '换一张验证码',
    submit: '提交',
    sent: '提交成功',
    failed: '提交失败',
  },
  en: {
    fields: {
      name: ['Your name', 'Your full name'],
      company: ['Your company', 'Name of your company'],
      duty: ['Your job title', 'Your job title'],
      phone: ['Your phone', 'Your mobile number'],
      captcha: ['Code', 'Code'],
      email: ['Your e-mail', 'Your e-mail address'],
    },
    missing: {
      name: 'Please enter your name.',
      company: 'Please enter your company.',
      duty: 'Please enter your job title.',
      phone: 'Please enter your phone number.',
      captcha: 'Please enter the code.',
    },
    onlyWords: 'Please use letters, digits or Chinese characters.',
    newCaptcha: 'Another code',
    submit: 'Send',
    sent: 'Your request was sent.',
    failed: 'Your request was not sent. Please try again.',
  },
})
