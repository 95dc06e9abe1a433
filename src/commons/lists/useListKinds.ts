import { computed, ref, shallowRef, type ComputedRef, type Ref } from 'vue'
import type { ListChoices, ListFilter, ListKind, ListOrder } from './listKind'
import { useKeptChoice } from './useKeptChoice'
import { usePagedList, type PagedList } from './usePagedList'

/** A list that the learner can narrow. */
export type ChosenList<Row> = PagedList<Row> & {
  choices: Readonly<Ref<ListChoices>>
  choose: (choice: ListChoices) => void
  /** Something is left out. The order never does that. */
  isNarrowed: ComputedRef<boolean>
  widen: () => void
}

/**
 * The lists of a screen, one for each kind of thing, shown in turn. Whoever comes back to a list finds it as it was,
 * and it is read again behind the scenes.
 */
export function useListKinds<Row extends { id: string }, Card>(
  kinds: () => readonly ListKind<Row, Card>[],
  tab: Ref<number> = ref(0),
): {
  kind: ComputedRef<ListKind<Row, Card>>
  list: ComputedRef<ChosenList<Row>>
  show: (tab: number) => void
} {
  const lists = kinds().map((_, at) => chosenList(() => kinds()[at]!, `list ${at}`))
  // Under one address, a screen may have other tabs the next time.
  useKeptChoice(tab, `tab of ${lists.length}`)
  const list = computed(() => lists[tab.value]!)

  return {
    kind: computed(() => kinds()[tab.value]!),
    list,
    show: (chosen) => {
      // A tab that the screen keeps for itself changes only later.
      tab.value = chosen
      const list = lists[chosen]!
      if (list.isNarrowed.value) list.widen()
      else void list.refresh()
    },
  }
}

function chosenList<Row extends { id: string }>(kind: () => ListKind<Row>, name: string): ChosenList<Row> {
  const filters = (): [string, ListFilter | ListOrder][] => Object.entries(kind().filters ?? {})
  const everything = (): ListChoices => {
    const { search } = kind()
    return {
      ...Object.fromEntries(filters().map(([name, filter]) => [name, firstOf(filter)])),
      ...(search && { [search.name]: '' }),
    }
  }
  const choices = useKeptChoice(shallowRef(everything()), name)
  const list = usePagedList<Row>(
    (page, pageSize) => kind().fetch({ ...choices.value, page, pageSize }),
    kind().pageSize,
  )
  const choose = (choice: ListChoices): void => {
    choices.value = { ...choices.value, ...choice }
    void list.restart()
  }
  const narrowing = computed(() =>
    Object.entries(everything()).filter(([name, all]) => {
      const filter = kind().filters?.[name]
      return choices.value[name] !== all && (!filter || 'options' in filter)
    }),
  )
  return {
    ...list,
    rows: computed(() => kind().arrange?.(list.rows.value) ?? list.rows.value),
    choices,
    choose,
    isNarrowed: computed(() => narrowing.value.length > 0),
    widen: () => choose(Object.fromEntries(narrowing.value)),
  }
}

function firstOf(filter: ListFilter | ListOrder): string | number {
  if ('options' in filter) return filter.options[0]!.value
  return filter.beginsWithOldest ? filter.oldestFirst : filter.newestFirst
}
