import { resolve } from 'node:path'
import { normalizePath } from 'vite'

type Graph = {
  getModuleInfo: (id: string) => {
    code?: string | null
    importedIds: readonly string[]
    dynamicallyImportedIds: readonly string[]
  } | null
}

/** As the build calls one of our files: with slashes, on Windows, too. */
const idOf = (file: string): string => normalizePath(resolve('src', file))

const app = idOf('enter.ts')
/** They run before the app, or without it. */
const others = ['main.ts', 'oauthCenter.ts', 'landing/landing.ts'].map(idOf)

/** What they share with the app is a file of its own: they must not bring all of the app along. */
export function startBase(id: string, graph: Graph): string | null {
  const isOfApp = needs(app, graph).has(id) || screensWith(id, graph).length > 0
  const isShared = isOfApp && others.some((entry) => needs(entry, graph).has(id))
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

/** The tables of all subjects that the start does without are one file, with the little that they need. */
export function otherRoutes(id: string, graph: Graph): string | null {
  return needs(idOf('subjectRoutes.ts'), graph).has(id) ? 'routes' : null
}

/**
 * What several screens need comes in few files, for one by one a screen would wait for twenty small ones: the UI kit's
 * parts, what subjects share, and what the screens of one subject have in common. What the home page needs of them is
 * apart, for it is what learners wait for after each release.
 */
export function sharedKit(id: string, graph: Graph): string | null {
  const isKit = /node_modules[\\/]@?vant[\\/](?!es[\\/]locale[\\/]lang)/.test(id)
  if (!isKit || !isShared(id, graph)) return null
  return isForHome(id, graph) ? 'home-kit' : 'kit'
}

export function sharedWithHome(id: string, graph: Graph): string | null {
  return isOurs(id) && isShared(id, graph) && isForHome(id, graph) ? 'first' : null
}

/** It follows the start by itself: by the time that a screen needs some of it, it is there. */
export function background(id: string, graph: Graph): string | null {
  return isForBackground(id, graph) && !isForHome(id, graph) ? 'background' : null
}

export function sharedBySubjects(id: string, graph: Graph): string | null {
  const isForMany = subjectsOf(id, graph).length > 2 || !isWorthFile(id, graph)
  return isLight(id, graph) && isForMany ? 'shared' : null
}

/** Nobody else waits for what only two subjects share. */
export function sharedByTwo(id: string, graph: Graph): string | null {
  return isLight(id, graph) ? subjectsOf(id, graph).join('-') : null
}

/** Few screens play or edit something: whatever needs the large libraries for it is apart. */
export function sharedPlayer(id: string, graph: Graph): string | null {
  return isOfSubjects(id, graph) && !needsLibrary('quill', id, graph) ? 'player' : null
}

export function sharedEditor(id: string, graph: Graph): string | null {
  return isOfSubjects(id, graph) ? 'editor' : null
}

export function sharedBySubject(id: string, graph: Graph): string | null {
  return isOurs(id) && isShared(id, graph) ? `${subjectsOf(id, graph)[0]}-shared` : null
}

const isOurs = (id: string): boolean => /[\\/]src[\\/]|^~icons/.test(id)

const screensThatShare = 3
const isShared = (id: string, graph: Graph): boolean =>
  screensWith(id, graph).length >= screensThatShare || subjectsOf(id, graph).length > 1

const isOfSubjects = (id: string, graph: Graph): boolean => isOurs(id) && subjectsOf(id, graph).length > 1

const isLight = (id: string, graph: Graph): boolean =>
  isOfSubjects(id, graph) && !needsLibrary('media-chrome', id, graph) && !needsLibrary('quill', id, graph)

const needsLibrary = (name: string, id: string, graph: Graph): boolean =>
  [...needs(id, graph)].some((needed) => needed.includes(`node_modules/${name}/`))

const neededBy =
  (...files: string[]) =>
  (id: string, graph: Graph): boolean =>
    files.some((file) => needs(idOf(file), graph).has(id))

/** What the home page waits for. */
const isForHome = neededBy('pages/home/HomeView.vue', 'pages/home/HomeIndex.vue')
/** What runs in the background, whatever the screen. */
const isForBackground = neededBy('start/deviceEvents.ts', 'pages/home/components/homeVisit.ts')

/** Characters of code: a smaller file costs more time to ask for than to load. */
const worthFile = 8000

function isWorthFile(id: string, graph: Graph): boolean {
  const subjects = subjectsOf(id, graph).join()
  const sizes = sizesOfTwo.get(graph) ?? new Map<string, number>()
  if (!sizesOfTwo.has(graph)) {
    sizesOfTwo.set(graph, sizes)
    const modules = new Set(screens(graph).flatMap((screen) => [...needs(screen, graph)]))
    for (const module of modules) {
      if (!isLight(module, graph) || isForHome(module, graph)) continue
      const those = subjectsOf(module, graph).join()
      sizes.set(those, (sizes.get(those) ?? 0) + (graph.getModuleInfo(module)?.code?.length ?? 0))
    }
  }
  return (sizes.get(subjects) ?? 0) > worthFile
}
const sizesOfTwo = new WeakMap<object, Map<string, number>>()

/** The subjects whose screens need the module, by name. */
function subjectsOf(id: string, graph: Graph): string[] {
  const subjects = screensWith(id, graph).map((screen) => /[\\/]pages[\\/](\w+)/.exec(screen)?.[1] ?? '')
  return [...new Set(subjects)].sort()
}

const screensWith = (id: string, graph: Graph): string[] =>
  screens(graph).filter((screen) => needs(screen, graph).has(id))

const knownScreens = new WeakMap<object, string[]>()

/** The screens are what the subjects' route tables load, and what those load later. */
function screens(graph: Graph): string[] {
  const known = knownScreens.get(graph)
  if (known) return known
  const loaded = new Set([app])
  for (const entry of loaded)
    for (const id of needs(entry, graph))
      for (const late of graph.getModuleInfo(id)?.dynamicallyImportedIds ?? []) loaded.add(late)
  const found = [...loaded].filter((id) => /[\\/]pages[\\/].*\.vue$/.test(id))
  knownScreens.set(graph, found)
  return found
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
