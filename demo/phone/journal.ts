/** Something that the app asked of the phone: the service or object with its action, and what it was given. */
export type NativeCall = { name: string; params: unknown[] }

const remembered = 1000

/** The last calls, oldest first. */
export const calls: NativeCall[] = []

export function note(name: string, params: unknown[]): void {
  const values = params.filter((value) => typeof value !== 'function')
  calls.push({ name, params: JSON.parse(JSON.stringify(values)) as unknown[] })
  if (calls.length > remembered) calls.shift()
}

/** `object`, but each call of one of its functions is noted under `name.function`. */
export function noted<T extends object>(name: string, object: T): T {
  return new Proxy(object, {
    get(target, key) {
      const value: unknown = Reflect.get(target, key)
      if (typeof value !== 'function') return value
      return (...params: unknown[]) => {
        note(`${name}.${String(key)}`, params)
        return value.apply(target, params) as unknown
      }
    },
  })
}
