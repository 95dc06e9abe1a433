import { resolve } from 'node:path'

type Graph = {
  getModuleInfo: (
    id: string,
  ) => { importedIds: readonly string[]; dynamicallyImportedIds: readonly string[] } | null
}

const app = resolve('src/enter.ts')
/** They run before the app, or without it. */
const others = [resolve('src/main.ts'), resolve('src/oauthCenter.ts'), resolve('src/landing/landing.ts')]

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

/**
 * What several screens need comes in few files, for one by one a screen would wait for twenty small ones: the UI kit's
 * parts, what several subjects share, and what the screens of one subject have in common.
 */
export function sharedKit(id: string, graph: Graph): string | null {
  const isKit = /node_modules[\\/]@?vant[\\/](?!es[\\/]locale[\\/]lang)/.test(id)
  return isKit && isShared(id, graph) ? 'kit' : null
}

export function sharedBySubjects(id: string, graph: Graph): string | null {
  return isOurs(id) && isShared(id, graph) && subjectsOf(id, graph).size > 1 ? 'shared' : null
}

export function sharedBySubject(id: string, graph: Graph): string | null {
  return isOurs(id) && isShared(id, graph) ? `${[...subjectsOf(id, graph)][0]}-shared` : null
}

const isOurs = (id: string): boolean => /[\\/]src[\\/]|^~icons/.test(id)

const screensThatShare = 3
const isShared = (id: string, graph: Graph): boolean =>
  screensWith(id, graph).length >= screensThatShare || subjectsOf(id, graph).size > 1

/** The subjects whose screens need the module. */
function subjectsOf(id: string, graph: Graph): Set<string> {
  return new Set(screensWith(id, graph).map((screen) => /[\\/]pages[\\/](\w+)/.exec(screen)?.[1] ?? ''))
}

const screensWith = (id: string, graph: Graph): string[] =>
  screens(graph).filter((screen) => needs(screen, graph).has(id))

/** The screens are what the subjects' route tables load. */
function screens(graph: Graph): string[] {
  const tables = [...needs(app, graph)].filter((id) => /[\\/]pages[\\/]\w+[\\/]router\.ts$/.test(id))
  const loaded = tables.flatMap((id) => graph.getModuleInfo(id)?.dynamicallyImportedIds ?? [])
  return [...new Set(loaded)].filter((id) => /[\\/]pages[\\/].*\.vue$/.test(id))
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
