import { expect, it } from 'vitest'
import { readAhead } from './readAhead'

it('a screen gets what was read for it, once, and nothing that was read for another', async () => {
  let asked = 0
  const { ahead, take } = readAhead(async ({ id }: { id: string; type: string }) => `${id} ${(asked += 1)}`)
  await ahead({ id: 'a', type: '1' })
  expect(await take({ type: '1', id: 'a' })).toBe('a 1')
  expect(await take({ id: 'a', type: '1' })).toBe('a 2')
  await ahead({ id: 'a', type: '1' })
  expect(await take({ id: 'b', type: '1' })).toBe('b 4')
})

it('a number from a list is the text in the address of its screen', async () => {
  let asked = 0
  const { ahead, take } = readAhead(async (_: { id: string | number }) => (asked += 1))
  await ahead({ id: 7 })
  expect(await take({ id: '7' })).toBe(1)
})

it('what is still on its way is not asked for again, and takes the place of nothing newer', async () => {
  const answers: (() => void)[] = []
  const { ahead, take } = readAhead(
    (id: string) => new Promise<string>((resolve) => answers.push(() => resolve(`${id} ${answers.length}`))),
  )
  const early = [ahead('a'), ahead('b'), ahead('b')]
  expect(answers).toHaveLength(2)
  answers[1]!()
  await early[2]
  answers[0]!()
  await early[0]
  expect(await take('b')).toBe('b 2')
})

it('a screen that opens before the answer is there waits for it, and its next reading is a new one', async () => {
  const answers: (() => void)[] = []
  const { ahead, take } = readAhead(
    (id: string) => new Promise<string>((resolve) => answers.push(() => resolve(`${id} ${answers.length}`))),
  )
  const onTheWay = ahead('a')
  const shown = take('a')
  answers[0]!()
  expect(await shown).toBe('a 1')
  await onTheWay
  const again = take('a')
  answers[1]!()
  expect(await again).toBe('a 2')
})
