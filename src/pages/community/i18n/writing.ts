import { defineTexts } from '@/commons/texts'

export const writingStrings = defineTexts({
  zh: {
    published: '发布成功',
    waits: '已提交，审核通过后大家才能看到',
    notPublished: '发布失败，内容已保留，请稍后再试',
    understood: '知道了',
    notice: '温馨提示',
    needsFilm: '很抱歉，视频上传后才能进行发布',
    tooShortForExpert: '内容必须满足10字以上5000字以下(专家)',
    submit: '提交',
    searchTags: '搜索标签',
    editShare: '编辑分享',
    share: '发布分享',
  },
  en: {
    published: 'Posted',
    waits: 'Sent. Everybody sees it once it has been reviewed.',
    notPublished: 'It could not be posted. Your words are kept: please try again.',
    understood: 'OK',
    notice: 'Please note',
    needsFilm: 'You can post it once the video has been uploaded.',
    tooShortForExpert: 'Experts write between 10 and 5000 characters.',
    submit: 'Done',
    searchTags: 'Search tags',
    editShare: 'Edit your post',
    share: 'Share',
  },
})
