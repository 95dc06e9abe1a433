import { defineTexts } from '@/commons/texts'

/** The smaller pages of learning paths: photos, files, and paths that are a page of pictures. */
export const pathPageStrings = defineTexts({
  zh: {
    subjectAlbum: '专题相册',
    unknownType: '对不起，文档类型不支持在App中打开',
    enlarge: '查看大图',
    pictures: '精选专题',
  },
  en: {
    subjectAlbum: 'Subject album',
    unknownType: 'Sorry, we cannot open the file in App as it does not fit for the format.',
    enlarge: 'Enlarge',
    pictures: 'Learning paths for you',
  },
})
