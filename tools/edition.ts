import { loadEnv, type Plugin } from 'vite'

/** They work with the demo backend, and have its settings. A build with another name is some firm's. */
const demoModes = { build: ['demo', 'bench'], serve: ['development', 'test', 'demo', 'bench'] }

const site = /^https?:\/\/[^\s;，；]+$/i
const siteOrPath = /^(https?:\/)?\/[^/]/i

/** Written in another way, they would fail without a word, or give the session to what people have uploaded. */
const forms: Record<string, { form: RegExp; example: string }> = {
  VITE_DOMAIN: { form: /^https?:\/\/[^/]+\/app\/./, example: 'https://HOST/app/share' },
  // The app writes the page's path behind it.
  VITE_SHARE_SERVICE: { form: /^https?:\/\/[^\s/?#]+$/i, example: 'https://HOST' },
  VITE_WECHAT_SITE: { form: siteOrPath, example: 'https://HOST' },
  VITE_DINGTALK_SITE: { form: siteOrPath, example: 'https://HOST' },
  VITE_STATISTICS_SITE: { form: siteOrPath, example: 'https://HOST' },
  VITE_TRUSTED_SITES: { form: site, example: 'https://HOST' },
  VITE_PLATFORM_HOSTS: { form: site, example: 'https://HOST' },
  VITE_UPLOAD_PATHS: { form: /^\//, example: '/app/files' },
}

export type Edition = {
  settings: Record<string, string>
  /** Those that the demo has, and this firm's files don't mention. Here they are empty. */
  lacking: string[]
}

export function editionOf(mode: string, command: keyof typeof demoModes): Edition {
  const settingsOf = (mode: string): Record<string, string> => {
    const settings = loadEnv(mode, process.cwd())
    for (const name in forms) if (settings[name]) settings[name] = tidySite(settings[name])
    return settings
  }
  const demo = settingsOf('demo')
  const own = demoModes[command].includes(mode) ? demo : settingsOf(mode)
  const lacking = Object.keys(demo).filter((name) => !(name in own))
  return { settings: { ...Object.fromEntries(lacking.map((name) => [name, ''])), ...own }, lacking }
}

/** Gives the settings to code and pages, and says which are still missing. */
export function editionSettings({ settings, lacking }: Edition): Plugin {
  const { length } = settings.VITE_FIELD_KEY ?? ''
  if (length && length !== 16) {
    throw new Error(
      `VITE_FIELD_KEY has ${length} characters in place of 16. See .env.production on values with "#" or "$".`,
    )
  }
  const { VITE_TIME_ZONE: timeZone } = settings
  if (timeZone && !isKnownToPhones(timeZone)) {
    throw new Error(`VITE_TIME_ZONE is "${timeZone}". Phones know zones by names such as "Asia/Shanghai".`)
  }
  for (const [name, { form, example }] of Object.entries(forms)) {
    const parts = (settings[name] ?? '').split(',').map((part) => part.trim())
    const odd = parts.find((part) => part && !form.test(part))
    if (odd) throw new Error(`${name} holds "${odd}". It is written like "${example}".`)
  }
  return {
    name: 'edition',
    config: () => ({
      define: Object.fromEntries(
        Object.entries(settings).map(([name, value]) => [`import.meta.env.${name}`, JSON.stringify(value)]),
      ),
    }),
    // A page's script holds them between quotes. Whatever a name contains, the script stands.
    transformIndexHtml: {
      order: 'pre',
      handler: (html) =>
        html.replace(/'%(VITE_\w+)%'/g, (_, name) =>
          JSON.stringify(settings[name] ?? '').replaceAll('<', '\\u003c'),
        ),
    },
    closeBundle() {
      if (lacking.length)
        this.warn(
          `This build lacks settings, and what needs them won't work: ${lacking.join(', ')}.\n` +
            'See .env.production, which says what they are for.',
        )
    },
  }
}

/** "https://Learn.Example/" is the same site as "https://learn.example", but with a path behind it not the same address. */
function tidySite(site: string): string {
  return site
    .trim()
    .replace(/\/+$/, '')
    .replace(/^\w+:\/\/[^/]+/, (host) => host.toLowerCase())
}

/** Only newer engines take a zone that is written as "+08:00". */
function isKnownToPhones(timeZone: string): boolean {
  try {
    return !/^[+-]/.test(timeZone) && !!new Intl.DateTimeFormat('en', { timeZone })
  } catch {
    return false
  }
}
