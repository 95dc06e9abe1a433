import { defineTexts } from '@/commons/texts'

/** Photos and films that a learner adds. */
export const mediaStrings = defineTexts({
  zh: {
    add: '添加图片',
    addMedia: '添加图片或视频',
    photo: (number: string) => `图片${number}`,
    video: (number: string) => `视频${number}`,
    remove: (name: string) => `删除${name}`,
    retry: '重试',
    failed: '上传失败',
    waiting: '等待上传',
    tooMany: (most: string) => `最多只能选择${most}个，如有多则保留前面的`,
    stillSending: '图片还在上传，请稍候',
    someFailed: '有图片没有传上去，请重试或删除',
  },
  en: {
    add: 'Add pictures',
    addMedia: 'Add pictures or films',
    photo: (number: string) => `Picture ${number}`,
    video: (number: string) => `Film ${number}`,
    remove: (name: string) => `Delete ${name.toLowerCase()}`,
    retry: 'Try again',
    failed: 'Upload failed',
    waiting: 'Waiting',
    tooMany: (most: string) => `There is room for ${most}: the first ones were kept.`,
    stillSending: 'Pictures are still being uploaded',
    someFailed: 'Some pictures were not uploaded: try again or delete them',
  },
})
