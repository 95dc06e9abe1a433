import type { FunctionalComponent, SVGAttributes } from 'vue'
import IconApproval from '~icons/ri/checkbox-circle-line'
import IconBill from '~icons/ri/bill-line'
import IconBoards from '~icons/ri/bar-chart-box-line'
import IconCertificate from '~icons/ri/award-line'
import IconClass from '~icons/ri/group-line'
import IconCollection from '~icons/ri/star-line'
import IconCompetition from '~icons/ri/trophy-line'
import IconCourse from '~icons/ri/book-open-line'
import IconExam from '~icons/ri/edit-box-line'
import IconExpert from '~icons/ri/lightbulb-flash-line'
import IconGame from '~icons/ri/gamepad-line'
import IconHeadTeacher from '~icons/ri/calendar-event-line'
import IconKnowledge from '~icons/ri/folder-3-line'
import IconLecturer from '~icons/ri/presentation-line'
import IconLive from '~icons/ri/live-line'
import IconLottery from '~icons/ri/gift-line'
import IconOrders from '~icons/ri/shopping-bag-3-line'
import IconOther from '~icons/ri/apps-2-line'
import IconOutside from '~icons/ri/compass-3-line'
import IconPellow from '~icons/ri/smartphone-line'
import IconPosition from '~icons/ri/briefcase-4-line'
import IconPractice from '~icons/ri/pencil-ruler-2-line'
import IconQuestions from '~icons/ri/question-answer-line'
import IconSubject from '~icons/ri/stack-line'
import IconSubordinates from '~icons/ri/team-line'
import IconSurvey from '~icons/ri/survey-line'
import IconTime from '~icons/ri/time-line'
import IconTips from '~icons/ri/hand-coin-line'

type Icon = FunctionalComponent<SVGAttributes>

/** By what an entry opens: the beginning of its path. */
const icons: Record<string, Icon> = {
  '/profile/mycourse': IconCourse,
  '/profile/mysubject': IconSubject,
  '/profile/myknowledge': IconKnowledge,
  '/profile/jobs': IconPosition,
  '/profile/mygensee': IconLive,
  '/profile/myclass': IconClass,
  '/profile/externalactivity': IconOutside,
  '/profile/mypellow': IconPellow,
  '/profile/myexam': IconExam,
  '/profile/myresearch': IconSurvey,
  '/profile/mycert': IconCertificate,
  '/profile/mystudybill': IconBill,
  '/profile/learntime': IconTime,
  '/exam/practice': IconPractice,
  '/game': IconGame,
  '/profile/myask': IconQuestions,
  '/profile/mymatch': IconCompetition,
  '/profile/reward': IconTips,
  '/profile/mycollection': IconCollection,
  '/my-integral-mall-order': IconOrders,
  '/profile/lottery-record': IconLottery,
  '/datepicker': IconBoards,
  '/profile/expert': IconExpert,
  '/profile/train': IconHeadTeacher,
  '/profile/lecturer': IconLecturer,
  '/profile/mysubordinate': IconSubordinates,
  '/profile/myapproval': IconApproval,
}

export function iconOf(url = ''): Icon {
  const path = url.toLowerCase()
  return icons[Object.keys(icons).find((known) => path.startsWith(known)) ?? ''] ?? IconOther
}
