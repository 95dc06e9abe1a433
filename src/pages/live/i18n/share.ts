import { defineTexts } from '@/commons/texts'

/** The page behind the links of an invitation. */
export const shareStrings = defineTexts({
  zh: {
    title: '进行中…',
    onAir: '正在直播',
    name: '姓名',
    key: '密钥',
    enterName: '请输入姓名',
    enterKey: '请输入密钥',
    watch: '观看',
    noName: '姓名不能为空',
    noKey: '密钥不能为空',
    wrongKey: '密钥错误，请重新输入',
  },
  en: {
    title: 'Live…',
    onAir: 'Live',
    name: 'Name',
    key: 'Key',
    enterName: 'Your name',
    enterKey: 'The key that came with the link',
    watch: 'Watch',
    noName: 'Please enter your name.',
    noKey: 'Please enter the key.',
    wrongKey: 'That is not the key. Please try again.',
  },
})
