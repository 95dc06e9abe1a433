import { fetchProtectedRule } from '@/api/rules'
import { showFailure } from '@/commons/failure'
import { chooseLanguage, keepLanguage } from '@/commons/language'
import { showMessageBox } from '@/commons/messageBox'
import type { Language } from '@/commons/texts'

/** What a firm lets its learners choose. Numbers may arrive as texts. */
export type LanguageRule = {
  /** 0: the language is fixed. 1: learners may switch, where several are offered. */
  switchLanguage: number | string
  /** The offered languages, joined by commas: 1 Chinese, 2 English. */
  languageGroup: number | string
}

/** Changes the language if the learner's firm allows it; true when it did. */
export async function switchLanguage(chosen: Language, organizationId: string): Promise<boolean> {
  let rule: Partial<LanguageRule>
  try {
    rule = await fetchProtectedRule<LanguageRule>(organizationId, 'SETTING_LANGUAGE')
  } catch (failure) {
    showFailure(failure)
    return false
  }
  if (!allowsSwitch(rule)) {
    const { profileStrings } = await import('@/pages/centre/i18n')
    void showMessageBox({
      title: profileStrings.kindlyReminder,
      message: profileStrings.languageError1,
      closeOnOutsideTap: true,
    })
    return false
  }
  chooseLanguage(chosen)
  // The footer menu's names come from the backend: an empty menu is fetched again.
  const { useHomeStore } = await import('../home/home')
  useHomeStore().HOME_SET_BOTTOM_NAV([])
  return true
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
