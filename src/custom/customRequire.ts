import { readText } from '@/commons/storage'
import { UnderWay } from '@/commons/underWay'
import { isSafeSource, type CustomModule } from './customModules'

/** For the style sheet, and again for the code: a server that never answers must not keep everybody out. */
const longestWaitMilliseconds = 5000

/**
 * Loads a module of the customer firm by its name, once a page. Done at once where the firm has no such module;
 * fails when its code can't be loaded in time. Firms' own code calls it, too, for further modules.
 */
export function customRequire(moduleName: string): Promise<void> {
  return modules.join(moduleName, () => load(moduleName))
}

const modules = new UnderWay<void>()

async function load(moduleName: string): Promise<void> {
  const table = window.tvlCustomModules
  const module = table?.modules.find((module) => module.moduleName === moduleName)
  if (!table || !module) return
  module.styleLoadPath = table.styleLoadPath
  if (module.isLoad) return

  const overlay = showOverlay()
  try {
    await loadStyle(module)
    await loadScript(module)
  } finally {
    overlay.remove()
  }
}

/** All of the firm's modules share one style sheet. It is worth a short wait, not the start of the app. */
async function loadStyle({ domain, styleLoadPath }: CustomModule): Promise<void> {
  if (!styleLoadPath || window.customCssLoad) return
  const link = document.createElement('link')
  link.rel = 'stylesheet'
  link.href = addressOf(domain + styleLoadPath)
  await inTime(arrivalOf(link).then(() => (window.customCssLoad = true))).catch(console.warn)
}

async function loadScript(module: CustomModule): Promise<void> {
  const script = document.createElement('script')
  script.src = addressOf(module.domain + module.moduleLoadPath)
  // Code that comes too late still runs: `isLoad` keeps it from being loaded twice.
  await inTime(arrivalOf(script).then(() => (module.isLoad = true)))
}

function inTime(arrival: Promise<unknown>): Promise<unknown> {
  const tooLate = new Promise((_resolve, reject) => {
    setTimeout(() => reject(new Error('A file of the firm did not come in time.')), longestWaitMilliseconds)
  })
  return Promise.race([arrival, tooLate])
}

function arrivalOf(element: HTMLLinkElement | HTMLScriptElement): Promise<unknown> {
  return new Promise((resolve, reject) => {
    element.onload = resolve
    element.onerror = () => reject(new Error(`${element.outerHTML} could not be loaded.`))
    document.head.append(element)
  })
}

/** The random end keeps old copies out of play. */
function addressOf(file: string): string {
  if (!isSafeSource(file)) throw new Error(`${file} is no https address: it is not loaded.`)
  return `${file}?v=${1000 * Math.random()}`
}

function showOverlay(): HTMLElement {
  const overlay = document.createElement('div')
  overlay.textContent = readText('LanguageSelection') === 'en' ? 'Loading…' : '定制化加载....'
  overlay.style.cssText =
    'position:fixed;inset:0;z-index:1000000;display:grid;place-items:center;background:rgba(0, 0, 0, 0.8);color:#fff;font-size:0.56rem'
  document.body.append(overlay)
  return overlay
}
