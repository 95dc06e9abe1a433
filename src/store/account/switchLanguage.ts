import { fetchProtectedRule } from '@/api/rules'
import { Setback } from '@/commons/failure'
import { chooseLanguage, keepLanguage } from '@/commons/language'
import { defineTexts, type Language } from '@/commons/texts'

/** What a firm lets its learners choose. Numbers may arrive as texts. */
export type LanguageRule = {
  /** 0: the language is fixed. 1: learners may switch, where several are offered. */
  switchLanguage: number | string
  /** The offered languages, joined by commas: 1 Chinese, 2 English. */
  languageGroup: number | string
}

const texts = defineTexts({
  zh: { oneLanguage: '您所在的企业未开放语言切换，如有需要请联系管理员' },
  en: {
    oneLanguage: 'Your company has one language only. Please contact your administrator if you need another.',
  },
})

/** Changes the language. Fails where the learner's firm doesn't allow it. */
export async function switchLanguage(chosen: Language, organizationId: string): Promise<void> {
  const rule = await fetchProtectedRule<LanguageRule>(organizationId, 'SETTING_LANGUAGE')
  if (!allowsSwitch(rule)) throw new Setback(texts.oneLanguage)
  chooseLanguage(chosen)
  // The footer menu's names come from the backend: an empty menu is fetched again.
  const { useHomeStore } = await import('../home/home')
  useHomeStore().HOME_SET_BOTTOM_NAV([])
}

/** A firm that offers Chinese only shows Chinese, whatever the learner chose elsewhere. */
export function keepToOfferedLanguage(rule: Partial<LanguageRule>): void {
  if ([0, 1].includes(Number(rule.languageGroup))) keepLanguage('zh')
}

/** A rule that says nothing about switching allows it. */
function allowsSwitch({ switchLanguage, languageGroup = '' }: Partial<LanguageRule>): boolean {
  if (Number(switchLanguage) === 0) return false
  return Number(switchLanguage) !== 1 || String(languageGroup).includes(',')
}
