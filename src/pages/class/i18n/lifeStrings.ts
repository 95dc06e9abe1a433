/*
 * Pairs Chinese and English texts under the same keys, so a change of key has to be made in both
 * halves. The entries with a number are functions because its place in the phrase differs between
 * the languages.
 */
import { defineTexts } from '@/commons/texts'

/** What a class has besides its lessons: files, people, photos, a discussion. */
export const lifeStrings = defineTexts({
  zh: {
    scan: '查看',

    other: '其它',

    finished: (count: number): string => `${count}门`,
    rank: (place: number): string => `第${place}名`,

    discussion: '讨论区',

    // Counts from 1, so a list index needs 1 added first: index 0 is 第 1 张照片.
    photo: (place: number): string => `第 ${place} 张照片`,
    savePhoto: '保存图片',
    cancel: '取消',
    saved: '保存成功！',
    notSaved: '保存失败！',
  },
  en: {
    scan: 'View',

    other: 'Other',

    finished: (count) => `${count} done`,
    rank: (place) => `Place ${place}`,

    discussion: 'Discussion',

    photo: (place) => `Photo ${place}`,
    savePhoto: 'Save the photo',
    cancel: 'Cancel',
    saved: 'Saved',
    notSaved: 'The photo could not be saved.',
  },
})
