import { existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'

/**
 * Chromium for the browser tests: CHROMIUM_PATH, else the first on PATH.
 * @returns {string | undefined}
 */
export function findBrowser() {
  if (process.env.CHROMIUM_PATH) return process.env.CHROMIUM_PATH
  const folders = (process.env.PATH ?? '').split(delimiter)
  return ['chromium', 'chromium-browser', 'google-chrome']
    .flatMap((name) => folders.map((folder) => join(folder, name)))
    .find((path) => existsSync(path))
}
