import type { FunctionalComponent, SVGAttributes } from 'vue'
import IconApps from '~icons/ri/apps-2-line'
import IconAppsOn from '~icons/ri/apps-2-fill'
import IconAsk from '~icons/ri/question-answer-line'
import IconAskOn from '~icons/ri/question-answer-fill'
import IconClass from '~icons/ri/group-line'
import IconClassOn from '~icons/ri/group-fill'
import IconCourse from '~icons/ri/book-open-line'
import IconCourseOn from '~icons/ri/book-open-fill'
import IconDiscover from '~icons/ri/compass-3-line'
import IconDiscoverOn from '~icons/ri/compass-3-fill'
import IconExam from '~icons/ri/edit-box-line'
import IconExamOn from '~icons/ri/edit-box-fill'
import IconGame from '~icons/ri/gamepad-line'
import IconGameOn from '~icons/ri/gamepad-fill'
import IconHome from '~icons/ri/home-5-line'
import IconHomeOn from '~icons/ri/home-5-fill'
import IconKnowledge from '~icons/ri/folder-3-line'
import IconKnowledgeOn from '~icons/ri/folder-3-fill'
import IconLive from '~icons/ri/live-line'
import IconLiveOn from '~icons/ri/live-fill'
import IconMatch from '~icons/ri/trophy-line'
import IconMatchOn from '~icons/ri/trophy-fill'
import IconNews from '~icons/ri/newspaper-line'
import IconNewsOn from '~icons/ri/newspaper-fill'
import IconProfile from '~icons/ri/user-3-line'
import IconProfileOn from '~icons/ri/user-3-fill'
import IconShop from '~icons/ri/gift-line'
import IconShopOn from '~icons/ri/gift-fill'
import IconSubject from '~icons/ri/stack-line'
import IconSubjectOn from '~icons/ri/stack-fill'
import IconSurvey from '~icons/ri/survey-line'
import IconSurveyOn from '~icons/ri/survey-fill'
import IconWeb from '~icons/ri/global-line'
import IconWebOn from '~icons/ri/global-fill'

type Icon = FunctionalComponent<SVGAttributes>
/** As the tab looks at rest, and while its page is shown. */
type TabIcon = [atRest: Icon, chosen: Icon]

/** By what the tab's address contains; the first that fits counts. */
const icons: [place: string, icon: TabIcon][] = [
  ['/profile', [IconProfile, IconProfileOn]],
  ['/course', [IconCourse, IconCourseOn]],
  ['/subject', [IconSubject, IconSubjectOn]],
  ['/gensee', [IconLive, IconLiveOn]],
  ['/knowledge', [IconKnowledge, IconKnowledgeOn]],
  ['/exam', [IconExam, IconExamOn]],
  ['/ask', [IconAsk, IconAskOn]],
  ['/new', [IconNews, IconNewsOn]],
  ['/research', [IconSurvey, IconSurveyOn]],
  ['/classlist', [IconClass, IconClassOn]],
  ['/discovery', [IconDiscover, IconDiscoverOn]],
  ['/integralmall', [IconShop, IconShopOn]],
  ['/match', [IconMatch, IconMatchOn]],
  ['/game', [IconGame, IconGameOn]],
  ['/apply', [IconApps, IconAppsOn]],
  ['/pellow', [IconDiscover, IconDiscoverOn]],
]

export function footerIcon(url: string): TabIcon {
  if (url === '/home' || url === '/business-home') return [IconHome, IconHomeOn]
  const isWebPage = url.startsWith('http')
  const known = isWebPage ? undefined : icons.find(([place]) => url.toLowerCase().includes(place))
  return known?.[1] ?? [IconWeb, IconWebOn]
}
