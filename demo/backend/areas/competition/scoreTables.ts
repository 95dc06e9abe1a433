/*
 * Sets up the score table that judges fill in, with its questions in two dimensions. The helpers
 * turn pairs of words and points into the survey's options, so the table is written in whole
 * points while the data holds hundredths. The best answers give 10 and 20 for the first two
 * questions, seven rows of 8 for the matrix, which is 56, and 14 for the last question: 100
 * points, or 10000 hundredths. Changing one highest score breaks that sum.
 */
import type { SurveyDimension, SurveyOption, SurveyPaperQuestion } from '@/api/survey'

/** What judges fill in. Points are counted in hundredths. */
export type DemoScoreTable = { id: string; dimensions: (SurveyDimension & { id: string })[] }

/**
 * The place becomes the option's name, so the first pair is '0'; a pair with 10 points is stored
 * with a score of 1000.
 */
const points = (...options: [value: string, score: number][]): SurveyOption[] =>
  options.map(([value, score], place) => ({
    name: String(place),
    value: `<p>${value}</p>`,
    score: score * 100,
  }))

const one = (id: string, content: string, ...options: [string, number][]): SurveyPaperQuestion => ({
  id,
  type: 1,
  content: `<p>${content}</p>`,
  questionAttrs: points(...options),
})

/** A hundred points in all: three questions, a matrix of seven rows, and room for words. */
export const scoreTables: DemoScoreTable[] = [
  {
    id: 'table-lessons',
    dimensions: [
      {
        id: 'table-lessons-content',
        name: '内容',
        questions: [
          one(
            'table-topic',
            '选题来自<b>真实的工作场景</b>吗？',
            ['每天都会遇到', 10],
            ['有时会遇到', 7],
            ['很少遇到', 3],
          ),
          one(
            'table-right',
            '讲的内容准确吗？',
            ['准确，可以直接照着做', 20],
            ['大体准确，有一处需要补充', 12],
            ['有明显错误', 0],
          ),
        ],
      },
      {
        id: 'table-lessons-form',
        name: '表达',
        questions: [
          {
            id: 'table-matrix',
            type: 9,
            content: '<p>请为下面各项打分</p>',
            subs: ['开头五秒', '语言清楚', '节奏', '画面或排版', '举例', '结尾好记', '时长合适'].map(
              (content, place) => ({
                id: `table-matrix-${place + 1}`,
                content,
                questionAttrs: points(['很好', 8], ['不错', 6], ['一般', 4], ['需要改进', 2]),
              }),
            ),
          },
          one('table-again', '你会把它转给新同事吗？', ['会', 14], ['改一改再转', 8], ['不会', 0]),
          { id: 'table-words', type: 5, content: '<p>给主办方的一句话（作者看不到）</p>' },
        ],
      },
    ],
  },
]
