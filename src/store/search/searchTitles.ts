import { defineTexts } from '@/commons/texts'
import { useHomeStore } from '../home/home'
import { nameOfKind, type Scope } from './kinds'

export type SearchTitles = Partial<Record<Scope, string>>

const texts = defineTexts({
  zh: { question: '内容', topic: '话题', expert: '专家' },
  en: { question: 'Questions', topic: 'Topics', expert: 'Experts' },
})

/**
 * Which tabs the search has, and what they are called: as on the home page that the learner comes from. None before
 * that page knows its areas: some of them would look like all.
 */
export function searchTitles(): SearchTitles {
  const home = useHomeStore()
  const navigation = home.homeSortDatas.find((block) => block.moduleCode === 'quick-nav')
  const state = navigation?.state ?? home.homeState
  if (state === 'loading' && !navigation?.items.length) return {}

  const titles: SearchTitles = {}
  for (const { code = '', name } of navigation?.items ?? []) Object.assign(titles, titlesOfArea(code, name))
  for (const { url, name, show } of home.homeBottomNavConfig) {
    const area = show === 1 && areaOfTab[url.toLowerCase()]
    if (area)
      Object.assign(titles, { ...(area === 'ask' ? titlesOfArea(area) : { [area]: name }), ...titles })
  }
  return titles
}

function titlesOfArea(code: string, name = ''): SearchTitles {
  switch (code) {
    case 'course':
    case 'shop':
    case 'special':
    case 'knowledge':
    case 'competition':
      return { [code]: name }
    case 'activity':
      return { gensee: nameOfKind(3), exam: nameOfKind(6), class: nameOfKind(8), activity: nameOfKind(7) }
    case 'ask':
      return { question: name || texts.question, topic: texts.topic, expert: texts.expert }
    default:
      return {}
  }
}

const areaOfTab: Partial<Record<string, Scope | 'ask'>> = {
  '/home/course': 'course',
  '/home/subject': 'special',
  '/home/classlist': 'class',
  '/home/gensee/0': 'gensee',
  '/home/knowledge': 'knowledge',
  '/home/exam': 'exam',
  '/home/research': 'activity',
  '/home/match/index': 'competition',
  '/home/ask': 'ask',
}
