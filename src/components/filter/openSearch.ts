import { openScreen } from '@/commons/navigation/screens'
import { defineTexts } from '@/commons/texts'

const askTabs = defineTexts({
  zh: { question: '内容', article: '内容', topic: '话题', expert: '专家' },
  en: { question: 'Content', article: 'Content', topic: 'Topics', expert: 'Experts' },
})

/** What the search screen calls a list, where that differs from the list's own type. */
const scopes: Partial<Record<string, string>> = {
  subject: 'special',
  research: 'activity',
  match: 'competition',
}

/** Opens the search for what a list shows; `title` names its tab there. */
export function openSearch(type: string, title: string): void {
  const tabs = type === 'ask' ? { ...askTabs } : { [scopes[type] ?? type]: title }
  void openScreen('fullSearch', { type }, { query: { titleParams: JSON.stringify(tabs), id: '1' } })
}
