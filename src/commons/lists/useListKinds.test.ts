import { flushPromises, mount } from '@vue/test-utils'
import { customRef, ref } from 'vue'
import { expect, it } from 'vitest'
import { listKind } from './listKind'
import { useListKinds } from './useListKinds'

type Query = { page: number; pageSize: number; state: string; order: 'desc' | 'asc' }

function inScreen<Made>(make: () => Made): Made {
  let made!: Made
  mount({ setup: () => ((made = make()), () => null) })
  return made
}

/** Two lists of a screen, the answers to which come when the test says so. */
function shown() {
  const asked: (Query & { tab: string; answer: () => void })[] = []
  const kinds = ['a', 'b'].map((tab) =>
    listKind({
      fetch: async (query: Query) => {
        await new Promise<void>((answer) => asked.push({ ...query, tab, answer }))
        return { items: [{ id: `${tab}${query.state}` }], recordCount: 1 }
      },
      filters: {
        state: { label: 'state', options: ['', 'open'].map((value) => ({ value, text: value })) },
        order: { label: 'order', newestFirst: 'desc', oldestFirst: 'asc' },
      },
      cardOf: ({ id }) => id,
      open: () => undefined,
    }),
  )
  // The screen around keeps the tab, and says which one it is with its next rendering.
  const kept = ref(0)
  const tab = customRef<number>((_track, trigger) => ({
    get: () => kept.value,
    set: (chosen) => void Promise.resolve().then(() => ((kept.value = chosen), trigger())),
  }))
  const lists = inScreen(() => useListKinds(() => kinds, tab))
  const rows = async (): Promise<string[]> => {
    await flushPromises()
    return lists.list.value.rows.value.map(({ id }) => id)
  }
  return { asked, rows, ...lists }
}

it('each tab asks for its own rows, whatever is still on its way', async () => {
  const { asked, rows, show } = shown()
  show(1)
  show(0)
  show(1)
  expect(asked.map(({ tab }) => tab).join('')).toBe('bab')
  asked.forEach(({ answer }) => answer())
  expect(await rows()).toEqual(['b'])
})

it('a choice counts at once, its tab forgets it, and an order leaves nothing out', async () => {
  const { asked, rows, show, list } = shown()
  show(0)
  list.value.choose({ order: 'asc' })
  expect(list.value.isNarrowed.value).toBe(false)
  list.value.choose({ state: 'open' })
  expect(list.value.isNarrowed.value).toBe(true)
  // The answer to the first question comes last.
  asked.reverse().forEach(({ answer }) => answer())
  expect(await rows()).toEqual(['aopen'])

  show(1)
  show(0)
  expect(list.value.isNarrowed.value).toBe(false)
  expect(asked.at(-1)).toMatchObject({ tab: 'a', state: '', order: 'asc' })
})
