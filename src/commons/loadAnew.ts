/**
 * A file of the app did not arrive. Without a network nothing happens, and the learner may try again. With one, only a
 * fresh page helps: a newer version of the app has other files, and some web views never ask again for one that failed.
 * Whoever no longer wants what needed the file keeps the page as it is. `enter` leads to the screen that the fresh page
 * shall show, if that is another one. With `hasAllFiles`, none is missing: there may just be a newer version. False: the
 * learner has to be told.
 */
export async function loadAnew(
  isWanted: () => boolean,
  { enter, hasAllFiles = false }: { enter?: () => void; hasAllFiles?: boolean } = {},
): Promise<boolean> {
  if (!isWanted()) return true
  const [answer] = await Promise.all([
    // Not the path alone: the codes at doors begin it with two slashes, and it would name another host. Nor with HEAD, which
    // some servers refuse.
    fetch(location.href, { cache: 'no-store' }).catch(() => null),
    hasAllFiles || window.fetchLostFiles(),
  ])
  if (!isWanted()) return true
  if (!answer?.ok) return false
  enter?.()
  location.reload()
  return true
}
