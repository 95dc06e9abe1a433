import type { FunctionalComponent, SVGAttributes } from 'vue'
import { stringifyQuery } from 'vue-router'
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
import { openPath } from '@/commons/navigation/screens'
import { showToast } from '@/commons/toast'
import { useHomeStore } from '@/store/home/home'
import { signInFirst } from '@/store/openAfterSignIn'
import { useLoginStore } from '@/store/account/login'
import { followHomeLink } from '../components/changeHome'
import { portalStrings } from '../i18n/portal'

type Area = {
  icon: FunctionalComponent<SVGAttributes>
  /** Missing: not available yet. */
  addressOf?: (entry: NavigationEntry) => string
}

/** What the built-in entries of the quick navigation lead to. */
const areas: Partial<Record<string, Area>> = {
  knowledge: { icon: IconKnowledge, addressOf: () => '/knowledge' },
  ask: { icon: IconAsk, addressOf: () => '/ask' },
  course: { icon: IconCourse, addressOf: () => '/study/course/index' },
  activity: { icon: IconActivity, addressOf: () => '/activity' },
  news: { icon: IconNews, addressOf: addressOfNews },
  ranking: { icon: IconRanking, addressOf: addressOfRanking },
  special: { icon: IconSubject, addressOf: () => '/study/subject/index' },
  shop: {
    icon: IconShop,
    addressOf: ({ name }) =>
      `/integral-mall/index?${stringifyQuery({ comeFrom: 'navigation', icon: 'true', name })}`,
  },
  competition: {
    icon: IconCompetition,
    addressOf: ({ name }) => `/match/index?${stringifyQuery({ name })}`,
  },
  game: { icon: IconGame, addressOf: () => '/game' },
  practice: { icon: IconPractice, addressOf: () => '/exam/practice/index' },
  lottery: { icon: IconShop },
}

export function iconOfEntry({ code = '', url }: NavigationEntry): Area['icon'] {
  return areas[code]?.icon ?? (url ? IconHome : IconMore)
}

/** Visitors sign in first. */
export async function openEntry(entry: NavigationEntry): Promise<void> {
  const { code = '', url } = entry
  const address = url ? undefined : areas[code]?.addressOf?.(entry)
  if (!useLoginStore().isLogin) return signInFirst(() => openEntry(entry), address)
  if (url) return followHomeLink(entry)

  if (address) await openPath(address)
  else showToast(portalStrings.notDeveloped)
}

/** A business unit has news of its own. */
export function addressOfNews({ name: title }: { name: string }): string {
  const unit = shownUnit()
  return unit
    ? `/news/${unit}?${stringifyQuery({ bool: 'true', title })}`
    : `/news/${useHomeStore().homeNewId || 'news'}?${stringifyQuery({ title })}`
}

function addressOfRanking({ rank = {} }: NavigationEntry): string {
  const { dataSource, dataRange, rankType = [], displayMode = '0' } = rank
  const query = { dataSource, dataRange, rankType: rankType.join(), displayMode, businessHomeId: shownUnit() }
  return `/rank?${stringifyQuery(query)}`
}

/** The business unit whose home is shown, if it is one's. */
function shownUnit(): string | undefined {
  const { name, query } = currentRoute()
  return name === 'business-home' ? String(query.id ?? useHomeStore().homeSelectCompony) : undefined
}
