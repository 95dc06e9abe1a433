import { toComputer } from '@/commons/i18n/phoneWords'
import { defineTexts } from '@/commons/texts'

/** Why a file of a class doesn't open here. */
export const fileTexts = defineTexts({
  zh: {
    notSupported: toComputer.zh('APP端不支持该文件,请到PC端操作'),
    notSupportedWX: toComputer.zh('微信端不支持该文件,请到PC端操作'),
    getFileFailed: '文件转换失败,请到pc查看',
  },
  en: {
    notSupported: toComputer.en('The format of file is not available in mobile app, please view it via PC'),
    notSupportedWX: toComputer.en('The format of file is not available in mobile WX, please view it via PC'),
    getFileFailed: 'This file can’t be shown here. Please open it on a computer.',
  },
})
