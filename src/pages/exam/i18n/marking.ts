import { defineTexts } from '@/commons/texts'

/** What a teacher reads who marks a paper. */
export const markingStrings = defineTexts({
  zh: {
    submit: '提交',
    unmarked: (count: number) => `您有${count}题还没有评分，请评分完整才可以进行提交`,
    confirm: '是否提交评卷？',
    marked: '评卷成功',
    markedBefore: '您好，该试卷已被评卷，不能重复提交',
    notAccepted: '评卷失败',
  },
  en: {
    submit: 'Submit',
    unmarked: (count) => `${count} ${count === 1 ? 'question has' : 'questions have'} no mark yet.`,
    confirm: 'Submit your marks?',
    marked: 'The paper is marked.',
    markedBefore: 'This paper has been marked already.',
    notAccepted: 'Your marks were not accepted.',
  },
})
