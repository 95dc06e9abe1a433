/*
 * Checks the letter that a name stands under and the order of the groups. Both need a runtime
 * whose Intl knows the pinyin order.
 */
import { expect, it } from 'vitest'
import { byInitial, nameInitial } from './nameInitial'

it.each([
  ['安然', 'A'],
  ['白露', 'B'],
  ['蔡明', 'C'],
  ['邓超', 'D'],
  ['鄂兰', 'E'],
  ['冯磊', 'F'],
  ['高伟', 'G'],
  ['韩静', 'H'],
  ['贾玲', 'J'],
  ['孔浩', 'K'],
  ['林晓雯', 'L'],
  ['马芳', 'M'],
  ['倪妮', 'N'],
  ['欧阳修', 'O'],
  ['潘思远', 'P'],
  ['钱梦瑶', 'Q'],
  ['任静', 'R'],
  ['孙欣怡', 'S'],
  ['唐诗涵', 'T'],
  ['王一诺', 'W'],
  ['许嘉禾', 'X'],
  ['杨俊杰', 'Y'],
  ['赵子墨', 'Z'],
  ['曾黎', 'Z'],
  ['单雄', 'S'],
  [' emma', 'E'],
  ['7号', '#'],
  ['', '#'],
])('%s stands under %s', (name, letter) => expect(nameInitial(name)).toBe(letter))

// Within Z, 芳 (fang) comes before 静 (jing), though the rows arrive the other way round.
it('people stand in the order of their names, those without a letter last', () => {
  const names = ['赵静', '?', '李伟', '林芳', '赵芳', 'Ann']
  expect(byInitial(names, (name) => name)).toEqual([
    ['A', ['Ann']],
    ['L', ['李伟', '林芳']],
    ['Z', ['赵芳', '赵静']],
    ['#', ['?']],
  ])
})
