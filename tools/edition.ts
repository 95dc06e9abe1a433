import { loadEnv, type Plugin } from 'vite'

/** They work with the demo backend, and have its settings. */
const demoModes = ['development', 'test', 'demo', 'bench']

export type Edition = {
  settings: Record<string, string>
  /** Those that the demo has, and this firm's files don't mention. Here they are empty. */
  lacking: string[]
}

export function editionOf(mode: string): Edition {
  const settingsOf = (mode: string) => loadEnv(mode, process.cwd())
  const demo = settingsOf('demo')
  const own = demoModes.includes(mode) ? demo : settingsOf(mode)
  const lacking = Object.keys(demo).filter((name) => !(name in own))
  return { settings: { ...Object.fromEntries(lacking.map((name) => [name, ''])), ...own }, lacking }
}

/** Gives the settings to code and pages, and says which are still missing. */
export function editionSettings({ settings, lacking }: Edition): Plugin {
  return {
    name: 'edition',
    config: () => ({
      define: Object.fromEntries(
        Object.entries(settings).map(([name, value]) => [`import.meta.env.${name}`, JSON.stringify(value)]),
      ),
    }),
    closeBundle() {
      if (lacking.length)
        this.warn(
          `This build lacks settings, and what needs them won't work: ${lacking.join(', ')}.\n` +
            'See .env.production, which says what they are for.',
        )
    },
  }
}
