import { request } from '@/commons/request'

/**
 * Asks for any number of things by their ids, `most` at once: an address has room for no more. All answers come as one
 * list.
 */
export async function inPortions<Answer>(
  ids: readonly string[],
  ask: (ids: string[]) => Promise<Answer[]>,
  most = 50,
): Promise<Answer[]> {
  const portions = Array.from({ length: Math.ceil(ids.length / most) }, (_, at) =>
    ids.slice(at * most, (at + 1) * most),
  )
  return (await Promise.all(portions.map(ask))).flat()
}

/** The records behind ids that the platform wants joined by commas: so, an address has room for more of them. */
export function listByIds<Row>(path: string, ids: readonly string[]): Promise<Row[]> {
  return inPortions(ids, (some) => request.list<Row>(path, { ids: some.join() }), 100)
}
