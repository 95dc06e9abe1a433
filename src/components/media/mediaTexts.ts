import { defineTexts } from '@/commons/texts'

/** Photos and films that a learner adds. */
export const mediaStrings = defineTexts({
  zh: {
    add: '添加图片',
    photo: (number: string) => `图片${number}`,
    video: (number: string) => `视频${number}`,
    remove: (name: string) => `删除${name}`,
    retry: '重试',
    failed: '上传失败',
    lost: '刚才的图片或视频没有传上去，请重新添加',
    waiting: '等待上传',
    notPasted: '图片不能直接粘贴或拖入',
    tooMany: (most: string) => `最多只能选择${most}个，如有多则保留前面的`,
    stillSending: '图片还在上传，请稍候',
    tapAgain: { photo: '图片还在上传，传完后请再点一次', video: '视频还在上传，传完后请再点一次' },
    someFailed: { photo: '有图片没有传上去，请重试或删除', video: '视频没有传上去，请重试或删除' },
    leaveUpload: '图片或视频还没有传上去，离开后需要重新添加，确定离开吗？',
    addFilm: '添加视频',
    tooManyPictures: '最多只能上传九张图片',
    chooseCover: '选择封面',
  },
  en: {
    add: 'Add pictures',
    photo: (number: string) => `Picture ${number}`,
    video: (number: string) => `Video ${number}`,
    remove: (name: string) => `Delete ${name.toLowerCase()}`,
    retry: 'Try again',
    failed: 'Upload failed',
    lost: 'The last picture or video wasn’t added. Please add it again.',
    waiting: 'Waiting',
    notPasted: 'Pictures can’t be pasted or dropped here',
    tooMany: (most: string) => `There is room for ${most}: the first ones were kept.`,
    stillSending: 'Pictures are still being uploaded',
    tapAgain: {
      photo: 'Pictures are still being uploaded. Tap again once they are there.',
      video: 'The video is still being uploaded. Tap again once it is there.',
    },
    someFailed: {
      photo: 'Some pictures were not uploaded: try again or delete them',
      video: 'The video was not uploaded: try again or delete it',
    },
    leaveUpload: 'A picture or video is not uploaded yet. If you leave, you will have to add it again.',
    addFilm: 'Add a video',
    tooManyPictures: '9 pictures limited',
    chooseCover: 'Choose a cover',
  },
})
