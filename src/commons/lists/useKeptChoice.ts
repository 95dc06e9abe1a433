import { provide, watch, type InjectionKey, type Ref } from 'vue'
import { hasComeBack, presentPath } from '../navigation/history'
import { ownId } from '../root'
import { leftBehind } from './leftBehind'

const left = leftBehind<string>('app.choices.left')

/** What scrolls below shows the same again to whoever comes back: it keeps its place there, too. */
export const keepsChoice: InjectionKey<boolean> = Symbol('keepsChoice')

/**
 * What the learner has chosen to see of a screen: its tab, its filters, what they look for. It stands again when they
 * come back and the screen is built anew, for the phone has dropped the page. A new visit begins anew. Where a screen
 * keeps several choices, each has its own `name`.
 */
export function useKeptChoice<Choice extends Ref>(choice: Choice, name = ''): Choice {
  const key = `${ownId()} ${presentPath.value} ${name}`
  const before = hasComeBack() && left.get(key)
  if (before) choice.value = withNews(choice.value, JSON.parse(before))
  watch(
    choice,
    (chosen) => {
      left.delete(key)
      left.set(key, JSON.stringify(chosen))
    },
    { deep: true, immediate: true },
  )
  provide(keepsChoice, true)
  return choice
}

/** A newer release of the app may have filters of which the one that kept the choice knew nothing. */
function withNews(usual: unknown, kept: unknown): unknown {
  return kept instanceof Object ? { ...(usual as object | null), ...kept } : kept
}
