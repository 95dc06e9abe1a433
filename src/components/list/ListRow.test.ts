import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { defineComponent, h } from 'vue'
import { ListRow, type DrawRow } from './ListRow'

type Row = { id: string; course?: { name: string } }

const Card = defineComponent({
  setup:
    (_, { slots }) =>
    () =>
      slots.default?.(),
})

it.each([
  { where: 'in the row itself', draw: ({ row }: { row: Row }) => [h('p', row.course!.name)] },
  { where: 'below it', draw: ({ row }: { row: Row }) => [h(Card, () => row.course!.name)] },
])('a record without its inner part is left out, $where, until it comes whole', async ({ draw }) => {
  vi.spyOn(console, 'error').mockReturnValue()
  const list = (course: Row['course']): { row: Row; index: number; draw: DrawRow } => ({
    row: { id: '1', course },
    index: 0,
    draw: draw as unknown as DrawRow,
  })
  const row = mount(ListRow, { props: list(undefined) })
  await row.vm.$nextTick()
  expect(row.find('[role=listitem]').exists()).toBe(false)

  await row.setProps(list({ name: 'Fire safety' }))
  expect(row.get('[role=listitem]').text()).toBe('Fire safety')
})
