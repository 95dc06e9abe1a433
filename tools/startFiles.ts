import { resolve } from 'node:path'

type Graph = { getModuleInfo: (id: string) => { importedIds: readonly string[] } | null }

const app = resolve('src/enter.ts')
/** They run before the app, or without it. */
const others = [resolve('src/main.ts'), resolve('src/oauthCenter.ts')]

/** What they share with the app is a file of its own: they must not bring all of the app along. */
export function startBase(id: string, graph: Graph): string | null {
  const isShared = others.some((entry) => needs(entry, graph).has(id)) && needs(app, graph).has(id)
  return isShared || /vite[\\/](preload-helper|modulepreload-polyfill)/.test(id) ? 'base' : null
}

/**
 * What runs before the login page shows comes in few files: on a slow network each further one would cost a round
 * trip. Libraries stay the same for many releases, so they are apart from our own code.
 */
export function startLibraries(id: string, graph: Graph): string | null {
  return id.includes('node_modules') && needs(app, graph).has(id) ? 'libraries' : null
}

export function startApp(id: string, graph: Graph): string | null {
  return needs(app, graph).has(id) ? 'app' : null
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
