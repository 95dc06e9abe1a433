import { goBack, nextScreen } from './history'
import { stillHere } from './stillHere'

/**
 * For a page that may turn out to lead elsewhere. It is left first: Back must not find it again, and what lies over a
 * screen would close with it. Whoever has gone on by then isn't led anywhere.
 */
export function wayOn(): (open: () => unknown) => Promise<void> {
  const isHere = stillHere()
  return async (open) => {
    if (!isHere()) return
    const isBack = nextScreen()
    goBack()
    await isBack
    await open()
  }
}
