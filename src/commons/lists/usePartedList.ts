import { computed, ref, watch } from 'vue'
import { wait } from '../time/wait'
import type { Loaded } from './useLoaded'
import type { PagedList } from './usePagedList'
import { aMoment } from './withExtras'

/** A row, or what stands in place of rows that are on their way or couldn't be read: `PartInstead` shows it. */
export type PartedRow = { id: string; missing?: Loaded<unknown> }

/**
 * Lists that are asked for apart and stand under each other as one. Each stands by itself: where one can't be read, the
 * others are there. `rows` are undefined until they are known.
 */
export function usePartedList<Row extends PartedRow>(
  parts: () => { of: Loaded<unknown>; rows: Row[] | undefined }[],
): PagedList<Row> {
  const has = (wanted: 'loading' | 'failed'): boolean => parts().some(({ of }) => of.status.value === wanted)
  const hasWaited = ref(false)
  watch(
    () => parts().some(({ rows }) => rows),
    (isThere) => isThere && void wait(aMoment).then(() => (hasWaited.value = true)),
    { immediate: true },
  )
  const rows = computed(() => {
    const all = parts()
    if (!all.some(({ rows }) => rows?.length) || (has('loading') && !hasWaited.value)) return []
    return all.flatMap(({ of, rows }, at) => rows ?? [{ id: `missing ${at}`, missing: of } as Row])
  })
  const reload = async (): Promise<boolean> =>
    (await Promise.all(parts().map(({ of }) => of.reload()))).every(Boolean)
  return {
    rows,
    status: computed(() => {
      if (rows.value.length) return 'ready'
      return has('loading') ? 'loading' : has('failed') ? 'failed' : 'empty'
    }),
    isLoading: computed(() => has('loading')),
    isAtEnd: computed(() => !has('loading')),
    hasMoreFailed: computed(() => false),
    reload,
    restart: reload,
    refresh: reload,
    loadMore: () => Promise.resolve(),
    isOld: () => true,
    remove: () => () => undefined,
  }
}
