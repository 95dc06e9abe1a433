import { mount } from '@vue/test-utils'
import { createPinia } from 'pinia'
import { defineComponent, h } from 'vue'
import { expect, it } from 'vitest'
import type { QuestionAnswer } from '@/api/exam'
import { questionTypes } from '@/api/questionTypes'
import { paperOf } from '@/store/exam/paper'
import { provideDesk } from './desk'
import QuestionBlock from './QuestionBlock.vue'

const right = '标准答案'
const inWords = '标准答案是：'
const answered = '呃，答错了'
const score = '本题得分'
const parsing = '解析：'

/** `rule`: the exam's `showAnswerRule`. */
it.each([
  { rule: -1, isOnePage: false, choice: [], trueOrFalse: [] },
  { rule: 1, isOnePage: false, choice: [right, inWords, answered, score, parsing], trueOrFalse: [inWords] },
  { rule: 2, isOnePage: false, choice: [right, inWords, answered, score], trueOrFalse: [inWords] },
  { rule: 2, isOnePage: true, choice: [right, score], trueOrFalse: [inWords, score] },
  { rule: 3, isOnePage: false, choice: [score], trueOrFalse: [score] },
  { rule: 0, isOnePage: false, choice: [score], trueOrFalse: [inWords, score] },
])('rule $rule, whole paper on one page: $isOnePage', ({ rule, isOnePage, choice, trueOrFalse }) => {
  const shown = (question: Partial<QuestionAnswer>): string => {
    const page = defineComponent(() => {
      provideDesk({ mode: 'review', showAnswerRule: rule, isOnePage })
      const { questions } = paperOf({ id: 'e', name: '', paper: { questions: [{ ...common, ...question }] } })
      return () => h(QuestionBlock, { question: questions[0]! })
    })
    return mount(page, { global: { plugins: [createPinia()] } }).text()
  }
  const texts = [inWords, answered, score, parsing]
  const choiceText = shown({ type: questionTypes.single, questionAttrCopys: options })
  expect(texts.filter((text) => choiceText.includes(text))).toEqual(choice.filter((text) => text !== right))
  expect(choiceText.replace(inWords, '').includes(right)).toBe(choice.includes(right))
  const key = [{ id: 'a', name: 0, type: '0', value: '1' }]
  const judged = shown({ type: questionTypes.trueOrFalse, questionAttrCopys: key })
  expect(trueOrFalse.every((text) => judged.includes(text))).toBe(true)
  expect(judged.includes(inWords)).toBe(trueOrFalse.includes(inWords))
  expect(shown({ type: questionTypes.essay, questionAttrCopys: key })).not.toContain(inWords)
})

const options = [
  { id: 'a', name: 0, type: '1', value: '用水浇灭' },
  { id: 'b', name: 1, type: '0', value: '盖上锅盖' },
]
const common: QuestionAnswer = {
  id: 'q',
  type: questionTypes.single,
  score: 200,
  content: '油锅起火时怎么做？',
  parsing: '见手册',
  answerRecord: { answer: '0', score: 0 },
}
