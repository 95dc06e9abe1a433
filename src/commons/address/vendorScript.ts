const integrityValue = /^sha(256|384|512)-/
const scripts = new Map<string, HTMLScriptElement>()

/**
 * Runs a script of another maker's service and gives the global that it brings. The edition's settings name it as
 * "ADDRESS INTEGRITY": it comes over https or from our own server, and runs only if it is the very file that the integrity
 * value was made of. `isFresh`: it runs anew and knows nothing of an earlier room.
 */
export async function loadVendor<Global>(setting: string, name: string, isFresh = false): Promise<Global> {
  const globals = window as unknown as Record<string, Global | undefined>
  if (isFresh || !globals[name]) {
    scripts.get(name)?.remove()
    delete globals[name]
    scripts.set(name, await run(setting))
  }
  const global = globals[name]
  if (!global) throw new Error(`The script did not bring ${name}.`)
  return global
}

function run(setting: string): Promise<HTMLScriptElement> {
  const [address = '', integrity = ''] = setting.split(' ')
  const { protocol, origin } = new URL(address, location.href)
  const isSafe = protocol === 'https:' || origin === location.origin
  if (!isSafe || !integrityValue.test(integrity)) {
    return Promise.reject(new Error(`"${address}" may not run: it needs https and an integrity value.`))
  }
  return new Promise((resolve, reject) => {
    const script = Object.assign(document.createElement('script'), {
      src: address,
      integrity,
      crossOrigin: 'anonymous',
      onload: () => resolve(script),
      onerror: () => reject(new Error(`${address} can't be had, or is another file.`)),
    })
    document.head.append(script)
  })
}
