import compression from 'compression'
import { readdirSync, readFileSync } from 'node:fs'
import type { Server } from 'node:http'
import { gzipSync } from 'node:zlib'
import { normalizePath, runnerImport, type Connect, type Plugin, type Rolldown } from 'vite'
import type * as Backend from '../demo/backend/index.ts'
import { homeKilobytes, startKilobytes } from './startLimit.mjs'

/** Serves the demo backend on the same port as the app, in development and preview. */
export function demoBackend(edition: Record<string, string>): Plugin {
  async function serve(server: { httpServer: unknown; middlewares: Connect.Server }): Promise<void> {
    const httpServer = server.httpServer as Server | null
    if (!httpServer) return // Unit tests start a backend of their own.
    // Vite reads the backend as it reads the app: there, too, areas are found by their folder.
    const { module } = await runnerImport<typeof Backend>('/demo/backend/index.ts', {
      resolve: { alias: { '@': '/src' } },
    })
    const backend = await module.createBackend({ fieldKey: edition.VITE_FIELD_KEY ?? '', say: console.info })
    backend.attach(httpServer)
    server.middlewares.use((request, response, next) => {
      if (!backend.handle(request, response)) next()
    })
    httpServer.on('close', () => void backend.close())
  }
  return {
    name: 'demo-backend',
    configureServer: async (server) => {
      await serve(server)
      // A new or changed area answers at once.
      server.watcher.on('all', (_event, file) => {
        if (/\/demo\/backend\/.*(?<!\.test)\.ts$/.test(normalizePath(file))) void server.restart()
      })
    },
    configurePreviewServer: serve,
  }
}

/** Puts the demo phone before the app. It stays asleep until the address asks for it (`?phone=android`). */
export function demoPhone(): Plugin {
  return {
    name: 'demo-phone',
    transformIndexHtml: {
      order: 'pre',
      handler: () => [
        { tag: 'script', children: disguise, injectTo: 'head-prepend' },
        {
          tag: 'script',
          attrs: { type: 'module', src: '/demo/phone/index.ts' },
          injectTo: 'body-prepend' as const,
        },
      ],
    },
    // Serves the phone's files to the page. A worker reaches only what lies beside or below it.
    configureServer: (server) =>
      void server.middlewares.use('/demo-phone-worker.js', (_request, response) => {
        response.setHeader('Content-Type', 'text/javascript').end(readFileSync('demo/phone/worker.js'))
      }),
    generateBundle() {
      const source = readFileSync('demo/phone/worker.js')
      this.emitFile({ type: 'asset', fileName: 'demo-phone-worker.js', source })
    },
  }
}

// The app asks the user agent once, when its first script loads: the disguise has to stand before that.
const disguise = `(function () {
  var chosen = /[?&]phone=(android|ios|off)/.exec(location.href)
  if (chosen) {
    sessionStorage.setItem('demo-phone', chosen[1])
    var rest = location.href.replace(/phone=\\w+&?/, '').replace(/[?&](#|$)/, '$1')
    history.replaceState(history.state, '', rest)
  }
  var agents = {
    android: 'Mozilla/5.0 (Linux; Android 11; Demo Phone) AppleWebKit/537.36 Chrome/87.0 Mobile Safari/537.36',
    ios: 'Mozilla/5.0 (iPhone; CPU iPhone OS 14_0 like Mac OS X) AppleWebKit/605.1.15 Mobile/15E148',
  }
  var agent = agents[sessionStorage.getItem('demo-phone')]
  if (agent) Object.defineProperty(navigator, 'userAgent', { get: function () { return agent } })
})()`

/** The preview server sends files as they are; a real server compresses them, and so does this one. */
export function compressPreview(): Plugin {
  return {
    name: 'compress-preview',
    configurePreviewServer: (server) =>
      void server.middlewares.use(compression() as Connect.NextHandleFunction),
  }
}

/**
 * The UI kit's icon font stands inside its style sheet, where the first screen would wait for it.
 * As a file of its own it loads when an icon shows.
 */
export function vantIconFont(): Plugin {
  const embedded = /url\(data:font\/woff2;charset=utf-8;base64,([^)]+)\)/
  return {
    name: 'vant-icon-font',
    enforce: 'pre',
    apply: 'build',
    transform(css, id) {
      if (!id.includes('vant/es/icon/index.css')) return
      const font = embedded.exec(css)?.[1]
      if (!font) return
      const file = this.emitFile({
        type: 'asset',
        name: 'vant-icon.woff2',
        source: Buffer.from(font, 'base64'),
      })
      return { code: css.replace(embedded, `url(__VITE_ASSET__${file}__)`), map: null }
    },
  }
}

/** What every page shows until its files have come, or if they don't, or can't be read. */
export function startCover(): Plugin {
  return {
    name: 'start-cover',
    transformIndexHtml: {
      order: 'pre',
      handler: (html) => html.replace('<!-- cover -->', () => readFileSync('src/start/cover.html', 'utf8')),
    },
  }
}

type Bundle = Rolldown.OutputBundle

const modulesOf = (bundle: Bundle, file: string): string[] => {
  const output = bundle[file]
  return output?.type === 'chunk' ? output.moduleIds : []
}

/** The given scripts with all that the browser loads for them. */
function withNeeded(bundle: Bundle, scripts: Iterable<string>): Set<string> {
  const files = new Set(scripts)
  for (const file of files) {
    const output = bundle[file]
    if (output?.type !== 'chunk') continue
    for (const needed of [...output.imports, ...(output.viteMetadata?.importedCss ?? [])]) files.add(needed)
  }
  return files
}

const filesWith = (bundle: Bundle, modules: RegExp): Set<string> =>
  withNeeded(
    bundle,
    Object.keys(bundle).filter((file) => modulesOf(bundle, file).some((id) => modules.test(id))),
  )

/** What the home page waits for. */
const homeFiles = (bundle: Bundle): Set<string> => filesWith(bundle, /Home(View|Index)\.vue$/)

/**
 * The start first waits for a customer firm's own code and only then runs the app. The page asks for the app's
 * files at once all the same, so that they are there when their turn comes. Where somebody is signed in, what the home
 * page needs follows, or the way to all other screens.
 */
export function preloadApp(module: string): Plugin {
  const link = (file: string) => ({
    crossOrigin: '',
    href: `./${file}`,
    ...(file.endsWith('.css') ? { rel: 'preload', as: 'style' } : { rel: 'modulepreload' }),
  })
  return {
    name: 'preload-app',
    apply: 'build',
    transformIndexHtml: {
      order: 'post',
      handler(_html, { bundle = {}, chunk: page }) {
        const entry = page?.dynamicImports.find((file) =>
          modulesOf(bundle, file).some((id) => id.endsWith(module)),
        )
        if (!page || !entry) return
        const named = withNeeded(bundle, [page.fileName]) // The page names these itself.
        const app = [...withNeeded(bundle, [entry])].filter((file) => !named.has(file))
        const further = (files: Set<string>) =>
          [...files].filter((file) => !named.has(file) && !app.includes(file)).map(link)
        const others = filesWith(bundle, /[\\/]subjectRoutes\.ts$/)
        const arrival = filesWith(bundle, /[\\/]QrScan\.vue$/)
        const next = preloadNext(
          `./${page.fileName}`,
          further(homeFiles(bundle)),
          further(others),
          further(arrival),
        )
        return [
          ...app.map((file) => ({ tag: 'link', attrs: link(file), injectTo: 'head' as const })),
          { tag: 'script', children: next, injectTo: 'head' as const },
        ]
      },
    },
  }
}

/**
 * A little later: asked for at the same time, they would hold up the app on a slow network. Messengers and shared links
 * come in by a page of their own, which leads on over the home page.
 */
const preloadNext = (start: string, home: object[], others: object[], arrival: object[]): string => `
      document.querySelector('script[src="${start}"]').onload = function () {
        if (!/=./.test(localStorage.save_cookie)) return
        var isArrival = /^#\\/qrScan/.test(location.hash)
        var isHome = isArrival || /^(#\\/?(home)?)?$/.test(location.hash)
        var links = isHome ? ${JSON.stringify(home)} : ${JSON.stringify(others)}
        ;(isArrival ? ${JSON.stringify(arrival)}.concat(links) : links).forEach(function (link) {
          document.head.appendChild(Object.assign(document.createElement('link'), link))
        })
      }
    `

/**
 * The build fails when more than the limits load before the login form, or for the home page: whoever adds it learns of
 * it at once.
 */
export function smallStart(): Plugin {
  return {
    name: 'small-start',
    enforce: 'post',
    apply: 'build',
    generateBundle: {
      order: 'post',
      handler(_options, bundle) {
        const contentOf = (file: string): string | Uint8Array => {
          const output = bundle[file]
          return output?.type === 'chunk' ? output.code : (output?.source ?? '')
        }
        const check = (files: Iterable<string>, limit: number, purpose: string): void => {
          const sizes = [...files].map((file) => ({
            file,
            kilobytes: gzipSync(contentOf(file)).length / 1000,
          }))
          const sum = sizes.reduce((sum, { kilobytes }) => sum + kilobytes, 0)
          const list = sizes.map(({ file, kilobytes }) => `${kilobytes.toFixed(1)} ${file}`).join('\n')
          if (!sizes.length || sum > limit) {
            this.error(`${sum.toFixed(1)} KB load ${purpose}, ${limit} may:\n${list}`)
          }
          this.info(`${sum.toFixed(1)} KB of ${limit} load ${purpose}`)
        }

        const named = String(contentOf('index.html')).matchAll(
          /(?:src|href)="\.\/(assets\/[\w.-]+\.(?:js|css))"/g,
        )
        const start = new Set([...named].map(([, file]) => file!))
        check(start, startKilobytes, 'before the login form')

        check(
          [...homeFiles(bundle)].filter((file) => !start.has(file)),
          homeKilobytes,
          'for the home page',
        )
      },
    },
  }
}

/** What the PDF renderer fetches while it draws: character maps, fonts, picture decoders. */
export function pdfData(): Plugin {
  const library = 'node_modules/pdfjs-dist'
  const files = ['cmaps', 'standard_fonts', 'wasm'].flatMap((folder) =>
    readdirSync(`${library}/${folder}`).map((name) => `${folder}/${name}`),
  )
  return {
    name: 'pdf-data',
    configureServer: (server) =>
      void server.middlewares.use('/pdf', (request, response, next) => {
        const file = files.find((known) => request.url === `/${known}`)
        if (file) response.end(readFileSync(`${library}/${file}`))
        else next()
      }),
    generateBundle() {
      for (const file of files) {
        const source = readFileSync(`${library}/${file}`)
        this.emitFile({ type: 'asset', fileName: `pdf/${file}`, source })
      }
    },
  }
}

/** The build lists the licences of the packages in it. The icons' is lacking there, and the map is no package. */
export function otherLicences(): Plugin {
  const map = 'src/pages/board/charts/map'
  return {
    name: 'other-licences',
    apply: 'build',
    generateBundle() {
      const icons = 'Icons: Remix Icon by Remix Design, under the Apache License 2.0 (see below)'
      const texts = ['NOTICE.txt', 'LICENSE.txt'].map((name) => readFileSync(`${map}/${name}`, 'utf8'))
      this.emitFile({ type: 'asset', fileName: 'other-licenses.txt', source: [icons, ...texts].join('\n\n') })
    },
  }
}
