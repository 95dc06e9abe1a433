/*
 * Words for four kinds of collected things. Both lists go by position, so their order must agree,
 * in either language.
 */
import { defineTexts } from '@/commons/texts'

export const collectionTexts = defineTexts({
  zh: {
    profileMyCollection: ['课程', '专题', '直播', '知识'],
    homeCollectionTime: '收藏时间',
    wayOn: ['去看看课程', '去看看专题', '去看看直播', '去看看知识'],
  },
  en: {
    profileMyCollection: ['Courses', 'Paths', 'Live', 'Knowledge'],
    homeCollectionTime: 'Adding time',
    wayOn: ['Find a course', 'Find a learning path', 'Find a broadcast', 'Find a document'],
  },
})
