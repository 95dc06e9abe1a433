import { existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'

/**
 * Chromium for the browser tests: CHROMIUM_PATH, else the first on PATH. Where there is none, Playwright takes its own.
 * @param {...string} preferred programs to take before any other
 */
export function findBrowser(...preferred) {
  return (
    process.env.CHROMIUM_PATH ||
    findProgram(...preferred, 'chromium', 'google-chrome', 'chromium-headless-shell')
  )
}

/**
 * The first of these programs that is on PATH.
 * @param {...string} names
 */
export function findProgram(...names) {
  const folders = (process.env.PATH ?? '').split(delimiter)
  return names.flatMap((name) => folders.map((folder) => join(folder, name))).find((path) => existsSync(path))
}
