import type { LanguageRule } from '@/api/ruleTable'
import { showFailure } from '@/commons/failure'
import { readRule } from '@/commons/firmRule'
import { chooseLanguage, keepLanguage } from '@/commons/language'
import { showMessageBox } from '@/commons/messageBox'
import type { Language } from '@/commons/texts'

/** Changes the language if the learner's firm allows it; true when it did. */
export async function switchLanguage(chosen: Language, organizationId: string): Promise<boolean> {
  let rule: LanguageRule
  try {
    rule = (await readRule('SETTING_LANGUAGE', { organizationId, anew: true })).value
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
export function keepToOfferedLanguage(rule: LanguageRule): void {
  if ([0, 1].includes(Number(rule.languageGroup))) keepLanguage('zh')
}

/** A rule that says nothing about switching allows it. */
function allowsSwitch({ switchLanguage, languageGroup = '' }: LanguageRule): boolean {
  if (Number(switchLanguage) === 0) return false
  return Number(switchLanguage) !== 1 || String(languageGroup).includes(',')
}
