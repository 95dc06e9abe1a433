import { onScopeDispose, ref, shallowRef, type Ref, type ShallowRef } from 'vue'
import { indexSearchApi, type Hit } from '@/api/search'
import { usePagedList, type PagedList } from '@/commons/lists/usePagedList'
import { atMost } from '@/commons/time/wait'
import type { PastSearch } from './searchHistory'

export type Question = {
  keyword: string
  /** The kinds to look through. */
  scope: string
  label?: PastSearch
}

/** One question with all that it finds: a later question begins a list of its own, so that two never mix. */
export type Search = {
  id: number
  question: Question
  hits: PagedList<Hit>
  count: Ref<number | undefined>
  stop: () => void
}

const hitsOfPage = 20
/** On a good network the answer comes before the earlier hits have to go. */
const patienceMilliseconds = 300

/** The search that the learner sees. The newest start wins, and stops what is still under way. */
export function useSearch(): {
  search: ShallowRef<Search | null>
  /** With the `id` of an earlier search, it stands where that was left. */
  ask: (question: Question, id?: number) => Promise<void>
  clear: () => void
} {
  const search = shallowRef<Search | null>(null)
  let latest: Search | null = null

  async function ask(question: Question, id?: number): Promise<void> {
    // Who searches for what they have just typed doesn't wait anew.
    if (latest?.hits.status.value !== 'failed' && isSame(latest?.question, question)) return
    const next = begin(question, id)
    if (!search.value?.hits.rows.value.length) search.value = next
    latest?.stop()
    latest = next
    await atMost(patienceMilliseconds, next.hits.reload())
    if (latest === next) search.value = next
  }

  function clear(): void {
    latest?.stop()
    latest = search.value = null
  }

  onScopeDispose(clear)
  return { search, ask, clear }
}

/** Also after the phone has dropped the page, each search has a number, and a place, of its own. */
let searches = Date.now()

function begin(question: Question, id = (searches += 1)): Search {
  const { keyword, scope, label } = question
  const count = ref<number>()
  const stopper = new AbortController()
  const hits = usePagedList<Hit>(async (page, pageSize) => {
    const query = { keyword, type: scope, labelId: label?.id, page, pageSize }
    const answer = await indexSearchApi(query, { signal: stopper.signal })
    count.value = answer.recordCount
    return answer
  }, hitsOfPage)
  return { id, question, hits, count, stop: () => stopper.abort() }
}

function isSame(one: Question | undefined, other: Question): boolean {
  return one?.keyword === other.keyword && one.scope === other.scope && one.label?.id === other.label?.id
}
