/** An address has room for so many ids. */
const idsTogether = 50

/** Asks for any number of things by their ids, in requests that no server turns down. All answers come as one list. */
export async function inPortions<Answer>(
  ids: readonly string[],
  ask: (ids: string[]) => Promise<Answer[]>,
): Promise<Answer[]> {
  const portions = Array.from({ length: Math.ceil(ids.length / idsTogether) }, (_, at) =>
    ids.slice(at * idsTogether, (at + 1) * idsTogether),
  )
  return (await Promise.all(portions.map(ask))).flat()
}
