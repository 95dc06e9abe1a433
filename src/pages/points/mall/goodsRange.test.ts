import { expect, it } from 'vitest'
import { rangeOf } from './goodsRange'

const outside = '积分范围为0~990000'
const reversed = '请输入正确的积分范围'

it.each([
  ['', '', { integralStart: 0, integralEnd: 990_000 }],
  ['100', '100', { integralStart: 100, integralEnd: 100 }],
  ['0', '990000', { integralStart: 0, integralEnd: 990_000 }],
  ['', '990001', outside],
  ['100', '50', reversed],
  ['990001', '', reversed],
])('from "%s" to "%s"', (start, end, range) => expect(rangeOf(start, end)).toEqual(range))
