import type { FooterEntry, NavigationEntry } from '@/api/home'
import { homeStrings } from '../i18n'

type Titles = Partial<Record<string, string>>

/** Which tabs the search has, and what they are called: as on the home page that the learner comes from. */
export function searchTitles(navigation: NavigationEntry[], footer: FooterEntry[]): Titles {
  const titles: Titles = {}
  for (const { code = '', name } of navigation) Object.assign(titles, titlesOfArea(code, name))
  for (const { url, name } of footer) {
    const [area = ''] = Object.entries(tabs).find(([, tab]) => tab === url.toLowerCase()) ?? []
    const found = area === 'ask' ? titlesOfArea(area, '') : area ? { [area]: name } : {}
    for (const [key, title] of Object.entries(found)) titles[key] ??= title
  }
  return titles
}

function titlesOfArea(code: string, name: string): Titles {
  switch (code) {
    case 'course':
    case 'shop':
    case 'special':
    case 'knowledge':
    case 'competition':
      return { [code]: name }
    case 'activity':
      return {
        gensee: homeStrings.SGensee,
        exam: homeStrings.SExam,
        class: homeStrings.SClass,
        activity: homeStrings.SActivity,
      }
    case 'ask':
      return {
        question: name || homeStrings.SQuestion,
        topic: homeStrings.STopic,
        expert: homeStrings.SExpert,
      }
    default:
      return {}
  }
}

const tabs: Record<string, string> = {
  course: '/home/course',
  special: '/home/subject',
  class: '/home/classlist',
  gensee: '/home/gensee/0',
  knowledge: '/home/knowledge',
  exam: '/home/exam',
  activity: '/home/research',
  competition: '/home/match/index',
  ask: '/home/ask',
}
