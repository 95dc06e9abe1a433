import { startPlugin } from './plugin'
import { whenReady } from './plugin/shell'
import { readText, writeText } from './storage'
import { language, type Language } from './texts'

const storageKey = 'LanguageSelection'

/** At start: the learner reads the language of the last time. The first time it is Chinese. */
export function applyStoredLanguage(): void {
  const stored = readText(storageKey)
  if (stored !== 'zh' && stored !== 'en') return
  speak(stored)
  whenReady(() => tellPhone(stored))
}

/** From now on and at every later start, on the phone's own screens, too. */
export function chooseLanguage(chosen: Language): void {
  keepLanguage(chosen)
  tellPhone(chosen)
}

/** The app changes now; the phone's own screens follow at the next start. */
export function keepLanguage(chosen: Language): void {
  writeText(storageKey, chosen)
  speak(chosen)
}

/** Our texts, those of the UI kit, and the language that a screen reader speaks. */
function speak(chosen: Language): void {
  language.value = chosen
  document.documentElement.lang = chosen
  translateKit(chosen).catch(console.error)
}

/** By itself, the kit speaks Chinese: a start in Chinese loads nothing for it. */
let isKitTranslated = false

async function translateKit(chosen: Language): Promise<void> {
  if (chosen === 'zh' && !isKitTranslated) return
  isKitTranslated = true
  const [{ Locale }, { default: english }] = await Promise.all([
    import('vant/es/locale'),
    import('vant/es/locale/lang/en-US'),
  ])
  // The learner may have chosen again meanwhile.
  if (language.value === 'en') Locale.use('en-US', english)
  else Locale.use('zh-CN')
}

function tellPhone(chosen: Language): void {
  startPlugin('androidSetLanguage', { params: [chosen] })
}
