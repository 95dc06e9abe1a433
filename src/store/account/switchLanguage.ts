import type { LanguageRule } from '@/api/ruleTable'
import { Setback } from '@/commons/failure'
import { readRule } from '@/commons/firmRule'
import { chooseLanguage, keepLanguage } from '@/commons/language'
import { defineTexts, type Language } from '@/commons/texts'

const texts = defineTexts({
  zh: { oneLanguage: '您所在的企业未开放语言切换，如有需要请联系管理员' },
  en: {
    oneLanguage: 'Your company has one language only. Please contact your administrator if you need another.',
  },
})

/** Changes the language. Fails where the learner's firm doesn't allow it. */
export async function switchLanguage(chosen: Language, organizationId: string): Promise<void> {
  const { value: rule } = await readRule('SETTING_LANGUAGE', { organizationId, anew: true })
  if (!allowsSwitch(rule)) throw new Setback(texts.oneLanguage)
  chooseLanguage(chosen)
  // The footer menu's names come from the backend: an empty menu is fetched again.
  const { useHomeStore } = await import('../home/home')
  useHomeStore().HOME_SET_BOTTOM_NAV([])
}

/** A firm that offers Chinese only shows Chinese, whatever the learner chose elsewhere. */
export function keepToOfferedLanguage(rule: LanguageRule): void {
  if ([0, 1].includes(Number(rule.languageGroup))) keepLanguage('zh')
}

/** A rule that says nothing about switching allows it. */
function allowsSwitch({ switchLanguage, languageGroup = '' }: LanguageRule): boolean {
  if (Number(switchLanguage) === 0) return false
  return Number(switchLanguage) !== 1 || String(languageGroup).includes(',')
}
