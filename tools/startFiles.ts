import { resolve } from 'node:path'

type Graph = { getModuleInfo: (id: string) => { importedIds: readonly string[] } | null }

const app = resolve('src/enter.ts')
/** They run before the app, or without it: a function that they share with it must not bring all of it along. */
const others = [resolve('src/main.ts'), resolve('src/oauthCenter.ts')]

/**
 * What runs before the login page shows comes in few files: on a slow network each further one would cost a round
 * trip. Libraries stay the same for many releases, so they are apart from our own code.
 */
export function startLibraries(id: string, graph: Graph): string | null {
  return id.includes('node_modules') ? startApp(id, graph) && 'libraries' : null
}

export function startApp(id: string, graph: Graph): string | null {
  const isShared = others.some((entry) => needs(entry, graph).has(id))
  return needs(app, graph).has(id) && !isShared ? 'app' : null
}

const known = new WeakMap<object, Map<string, Set<string>>>()

/** Every module that the given one imports, directly or through others. */
function needs(entry: string, graph: Graph): Set<string> {
  const sets = known.get(graph) ?? new Map<string, Set<string>>()
  known.set(graph, sets)
  const found = sets.get(entry) ?? new Set([entry])
  if (!sets.has(entry)) {
    sets.set(entry, found)
    for (const id of found) for (const next of graph.getModuleInfo(id)?.importedIds ?? []) found.add(next)
  }
  return found
}
