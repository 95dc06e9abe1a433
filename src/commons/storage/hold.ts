/** What this tab holds: all that counts where the browser has no locks. */
const held = new Map<string, number>()

/** Keeps something for this tab until the given function is called. */
export function hold(name: string): () => void {
  let end = (): void => undefined
  const ended = new Promise<void>((resolve) => (end = resolve))
  held.set(name, (held.get(name) ?? 0) + 1)
  navigator.locks?.request(name, () => ended).catch(console.warn)
  return () => {
    const count = (held.get(name) ?? 1) - 1
    if (count) held.set(name, count)
    else held.delete(name)
    end()
  }
}

/** Somebody in this tab wants it: whoever runs a task with `ifFree` may make way. */
export function isHeld(name: string): boolean {
  return held.has(name)
}

/** Runs the task unless somebody holds that name, in whatever tab. */
export async function ifFree(name: string, task: () => Promise<void>): Promise<void> {
  if (isHeld(name)) return
  if (!navigator.locks) return task()
  await navigator.locks.request(name, { ifAvailable: true }, (lock) => (lock ? task() : undefined))
}
