import { readdirSync } from 'node:fs'
import type { Plugin } from 'vite'

/**
 * Templates get the UI kit's parts from its index, which names them all: with it, the start would load every part
 * that any screen uses. In a build each part comes from its own folder.
 */
export function vantParts(): Plugin {
  return {
    name: 'vant-parts',
    apply: 'build',
    enforce: 'post',
    transform(code) {
      if (!/from ['"]vant\/es['"]/.test(code)) return
      return {
        code: code.replace(
          /import \{ (\w+) as (\w+) \} from ['"]vant\/es['"]/g,
          (_, part: string, name: string) => {
            const folder = part.replace(/(?!^)[A-Z]/g, '-$&').toLowerCase()
            return `import { ${part} as ${name} } from 'vant/es/${folder}'`
          },
        ),
        map: null,
      }
    },
  }
}

/**
 * The styles that templates bring along. Prepared before the first visit in development: found one by one, each new
 * one would reload the page.
 */
export function vantStyles(): string[] {
  return readdirSync('node_modules/vant/es', { recursive: true, encoding: 'utf8' })
    .filter((file) => /^[\w-]+[\\/]style[\\/]index\.mjs$/.test(file))
    .map((file) => `vant/es/${file.split(/[\\/]/)[0]}/style/index`)
}
