import { execFileSync, spawn, type ChildProcess } from 'node:child_process'
import { once } from 'node:events'
import { existsSync } from 'node:fs'
import { createServer, type AddressInfo } from 'node:net'
import type { Readable } from 'node:stream'
import { findProgram } from '../tools/findBrowser.mjs'

/** Drives a page in WebKit, the engine of every iPhone, as WebDriver defines it. */
export type WebKitPage = {
  go: (url: string) => Promise<unknown>
  /** Runs a piece of script in the page and gives what it returns. */
  run: <Result>(script: string) => Promise<Result>
  /** Taps what bears this text or label; media may play after it. */
  tap: (name: string) => Promise<unknown>
  /** Types into the field with this label. */
  type: (label: string, text: string) => Promise<unknown>
  close: () => Promise<void>
}

const elementKey = 'element-6066-11e4-a52e-4f735466cecf'
const patienceMilliseconds = 20_000
const wait = (milliseconds: number): Promise<void> =>
  new Promise((resolve) => setTimeout(resolve, milliseconds))

export function hasWebKit(): boolean {
  return !!findProgram('WebKitWebDriver') && !!findProgram('Xvfb') && !!findMiniBrowser()
}

export async function openWebKit(): Promise<WebKitPage> {
  const { screen, display } = await openScreen()
  const port = await freePort()
  const driver = spawn('WebKitWebDriver', [`--port=${port}`], {
    stdio: 'ignore',
    env: { ...process.env, DISPLAY: display, LIBGL_ALWAYS_SOFTWARE: '1' },
  })

  async function ask<Value>(method: string, path: string, body?: object): Promise<Value> {
    const answer = await fetch(`http://127.0.0.1:${port}${path}`, {
      method,
      body: body && JSON.stringify(body),
    })
    const { value } = (await answer.json()) as { value: Value & { error?: string; message?: string } }
    if (value?.error) throw new Error(`${value.error}: ${value.message}`)
    return value
  }
  const end = (): void => [driver, screen].forEach((child) => void child.kill())

  try {
    await until('the driver answers', () => ask('GET', '/status').catch(() => undefined))
    const { sessionId } = await ask<{ sessionId: string }>('POST', '/session', {
      capabilities: {
        alwaysMatch: {
          browserName: 'MiniBrowser',
          'webkitgtk:browserOptions': { binary: findMiniBrowser(), args: ['--automation'] },
        },
      },
    })
    const session = `/session/${sessionId}`
    await ask('POST', `${session}/window/rect`, { width: 375, height: 860 })
    const find = async (xpath: string): Promise<string[]> => {
      const search = { using: 'xpath', value: xpath }
      const found = await ask<Record<string, string>[]>('POST', `${session}/elements`, search)
      return found.map((element) => element[elementKey]!)
    }
    const tapElement = async (element: string): Promise<boolean> => {
      const origin = { [elementKey]: element }
      // A new screen lets taps pass at first.
      const script = 'return getComputedStyle(arguments[0]).pointerEvents !== "none"'
      if (!(await ask('POST', `${session}/execute/sync`, { script, args: [origin] }))) return false
      const actions = [
        { type: 'pointerMove', duration: 0, x: 0, y: 0, origin },
        { type: 'pointerDown', button: 0 },
        { type: 'pointerUp', button: 0 },
      ]
      const finger = { type: 'pointer', id: 'finger', parameters: { pointerType: 'mouse' }, actions }
      await ask('POST', `${session}/actions`, { actions: [finger] })
      return true
    }

    return {
      go: (url) => ask('POST', `${session}/url`, { url }),
      run: (script) => ask('POST', `${session}/execute/sync`, { script, args: [] }),
      tap: (name) =>
        until(name, async () => {
          const isNamed = `(normalize-space(.)="${name}" or @aria-label="${name}")`
          for (const element of await find(`//*[${isNamed} and not(*[${isNamed}])]`)) {
            // Hidden ones refuse.
            if (await tapElement(element).catch(() => false)) return true
          }
          return undefined
        }),
      type: async (label, text) => {
        const field = await until(
          label,
          async () => (await find(`//label[normalize-space(.)="${label}"]//input`))[0],
        )
        return ask('POST', `${session}/element/${field}/value`, { text })
      },
      close: async () => {
        await ask('DELETE', session).catch(() => undefined)
        end()
      },
    }
  } catch (reason) {
    end()
    throw reason
  }
}

async function until<Value>(what: string, look: () => Promise<Value | undefined>): Promise<Value> {
  for (const end = Date.now() + patienceMilliseconds; Date.now() < end; await wait(100)) {
    const found = await look()
    if (found !== undefined) return found
  }
  throw new Error(`waited in vain: ${what}`)
}

/** WebKit draws on a real screen only: this one is kept in memory. */
async function openScreen(): Promise<{ screen: ChildProcess; display: string }> {
  const screen = spawn('Xvfb', ['-displayfd', '3', '-screen', '0', '500x1000x24'], {
    stdio: ['ignore', 'ignore', 'ignore', 'pipe'],
  })
  const [number] = (await once(screen.stdio[3] as Readable, 'data')) as [Buffer]
  return { screen, display: `:${String(number).trim()}` }
}

async function freePort(): Promise<number> {
  const server = createServer().listen(0, '127.0.0.1')
  await once(server, 'listening')
  const { port } = server.address() as AddressInfo
  server.close()
  await once(server, 'close')
  return port
}

/** The driver's own browser lies in a folder that names the processor. */
function findMiniBrowser(): string | undefined {
  if (!existsSync('/usr/bin/dpkg')) return undefined
  try {
    const files = execFileSync('dpkg', ['-L', 'libwebkit2gtk-4.1-0'], { encoding: 'utf8', stdio: 'pipe' })
    return files.split('\n').find((path) => path.endsWith('/MiniBrowser'))
  } catch {
    return undefined // Not installed.
  }
}
