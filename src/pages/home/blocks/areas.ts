import type { FunctionalComponent, SVGAttributes } from 'vue'
import IconActivity from '~icons/ri/calendar-event-line'
import IconAsk from '~icons/ri/question-answer-line'
import IconCompetition from '~icons/ri/trophy-line'
import IconCourse from '~icons/ri/book-open-line'
import IconGame from '~icons/ri/gamepad-line'
import IconHome from '~icons/ri/building-4-line'
import IconKnowledge from '~icons/ri/folder-3-line'
import IconMore from '~icons/ri/apps-2-line'
import IconNews from '~icons/ri/newspaper-line'
import IconPractice from '~icons/ri/edit-box-line'
import IconRanking from '~icons/ri/bar-chart-box-line'
import IconShop from '~icons/ri/gift-line'
import IconSubject from '~icons/ri/stack-line'
import type { NavigationEntry } from '@/api/home'
import { currentRoute } from '@/commons/navigation/history'
import { openPath, openScreen } from '@/commons/navigation/screens'
import { showToast } from '@/commons/toast'
import { useHomeStore } from '@/store/home/home'
import { signInFirst } from '@/store/openAfterSignIn'
import { useLoginStore } from '@/store/account/login'
import { followHomeLink } from '../components/changeHome'
import { portalStrings } from '../i18n/portal'

type Area = {
  icon: FunctionalComponent<SVGAttributes>
  /** Missing: not available yet. */
  open?: (entry: NavigationEntry) => Promise<unknown>
}

/** What the built-in entries of the quick navigation lead to. */
const areas: Partial<Record<string, Area>> = {
  knowledge: { icon: IconKnowledge, open: () => openPath('/knowledge') },
  ask: { icon: IconAsk, open: () => openPath('/ask') },
  course: { icon: IconCourse, open: () => openPath('/study/course/index') },
  activity: { icon: IconActivity, open: () => openPath('/activity') },
  news: { icon: IconNews, open: openNews },
  ranking: { icon: IconRanking, open: openRanking },
  special: { icon: IconSubject, open: () => openPath('/study/subject/index') },
  shop: {
    icon: IconShop,
    open: ({ name }) =>
      openPath('/integral-mall/index', { query: { comeFrom: 'navigation', icon: 'true', name } }),
  },
  competition: { icon: IconCompetition, open: ({ name }) => openPath('/match/index', { query: { name } }) },
  game: { icon: IconGame, open: () => openPath('/game') },
  practice: { icon: IconPractice, open: () => openPath('/exam/practice/index') },
  lottery: { icon: IconShop },
}

export function iconOfEntry({ code = '', url }: NavigationEntry): Area['icon'] {
  return areas[code]?.icon ?? (url ? IconHome : IconMore)
}

/** Visitors sign in first. */
export async function openEntry(entry: NavigationEntry): Promise<void> {
  const { code = '', url } = entry
  if (!useLoginStore().isLogin) return signInFirst(() => openEntry(entry))
  if (url) return followHomeLink(entry)

  const open = areas[code]?.open
  if (open) await open(entry)
  else showToast(portalStrings.notDeveloped)
}

/** A business unit has news of its own. */
export async function openNews({ name }: { name: string }): Promise<void> {
  const unit = shownUnit()
  if (unit) await openScreen('news', { id: unit }, { query: { bool: 'true', title: name } })
  else await openScreen('news', { id: useHomeStore().homeNewId || 'news' }, { query: { title: name } })
}

async function openRanking({ rank = {} }: NavigationEntry): Promise<void> {
  const { dataSource, dataRange, rankType = [], displayMode = '0' } = rank
  const query = { dataSource, dataRange, rankType: rankType.join(), displayMode, businessHomeId: shownUnit() }
  await openPath('/rank', { query })
}

/** The business unit whose home is shown, if it is one's. */
function shownUnit(): string | undefined {
  const { name, query } = currentRoute()
  return name === 'business-home' ? String(query.id ?? useHomeStore().homeSelectCompony) : undefined
}
