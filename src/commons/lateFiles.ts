import { useLoaded, type Loaded } from './lists/useLoaded'

/**
 * For files of the app that load when they are needed. Where they don't arrive, they are asked for again when the
 * network is back, and whenever the learner wants.
 */
export function useLateFiles<Files>(load: () => Promise<Files>): Loaded<Files> {
  const files = useLoaded(() => load, load)
  return {
    ...files,
    async reload() {
      const hasArrived = await files.reload()
      return hasArrived || loadAnew()
    },
  }
}

/**
 * A file of the app did not arrive. Without a network nothing happens, and the learner may try again. With one, only a
 * fresh page helps: a newer version of the app has other files, and some web views never ask again for one that failed.
 */
export async function loadAnew(address?: string): Promise<boolean> {
  const answer = await fetch(location.pathname, { method: 'HEAD', cache: 'no-store' }).catch(() => null)
  if (!answer?.ok) return false
  if (address) history.pushState(null, '', address)
  location.reload()
  return true
}
