/*
 * Checks how the cards of lectures write fees and scores, and where the tone of a class changes.
 * The expected `暂无` needs Chinese as the language in use.
 */
import { expect, it } from 'vitest'
import { cardOfComing, cardOfPast, scoreText } from './lectures'

it.each([
  { cost: 12050, satisfaction: 8550, fee: '￥120.5', score: '85.50' },
  { cost: 0, satisfaction: 0, fee: '￥0.00', score: '暂无' },
  { cost: undefined, satisfaction: undefined, fee: '￥0.00', score: '暂无' },
])(
  'a fee of $cost reads $fee, a satisfaction of $satisfaction $score',
  ({ cost, satisfaction, fee, score }) => {
    const card = cardOfPast({ id: '1', cost, classActivity: { satisfaction } })
    expect(card.status?.text).toBe(fee)
    // The score is found by its place: it has to stay the last line of the card.
    expect(card.lines.at(-1)?.text).toBe(score)
    expect(scoreText(satisfaction)).toBe(score)
  },
)

// The two states on either side of the limit in `toneOfClass`.
it.each([
  { status: 5, tone: 'theme' },
  { status: 6, tone: 'grey' },
])('a class in state $status is $tone', ({ status, tone }) => {
  const classInfo = { id: '1', className: '', status }
  expect(cardOfComing({ id: '1', classInfo }).status?.tone).toBe(tone)
})
