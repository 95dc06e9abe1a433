import { errorCodeStrings } from './errorCode'
import { useLoaded, type Loaded } from './lists/useLoaded'
import { loadAnew } from './loadAnew'
import { showComing } from './loadingMask'
import { stillWanted } from './navigation/stillWanted'
import { showToast } from './toast'

/**
 * For files of the app that load when they are needed. Where they don't arrive, they are asked for again when the
 * network is back, and whenever the learner wants.
 */
export function useLateFiles<Files>(load: () => Promise<Files>): Loaded<Files> {
  const files = useLoaded(() => load, load)
  return {
    ...files,
    async reload() {
      const isWanted = stillWanted()
      return (await files.reload()) || loadAnew(isWanted)
    },
  }
}

/** Files that a tap needs. Nothing where they don't arrive, which the learner reads, or aren't wanted any more. */
export async function loadForTap<Files>(load: () => Promise<Files>): Promise<Files | undefined> {
  const isWanted = stillWanted()
  const hasCome = showComing(isWanted)
  try {
    const files = await load()
    return isWanted() ? files : undefined
  } catch (failure) {
    console.error(failure)
    if (!(await loadAnew(isWanted))) showToast(errorCodeStrings.network)
    return undefined
  } finally {
    hasCome()
  }
}
