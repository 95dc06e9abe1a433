/*
 * Chooses the icon and colour for a menu entry, judging only by the beginning of its address.
 * signOf lower-cases the address and takes the first key of signs that begins it, so the keys have
 * to be written in lower case themselves. An address that no key begins, or a missing one, gets
 * the general icon in blue.
 */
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

/**
 * The order is fixed: the icon first, then the colour. The union makes the compiler refuse a fifth
 * colour, in the table as well as in the fallback.
 */
type Sign = [icon: FunctionalComponent<SVGAttributes>, colour: 'blue' | 'green' | 'purple' | 'red']

/** By what an entry opens: the beginning of its path. */
const signs: Record<string, Sign> = {
  '/profile/mycourse': [IconCourse, 'blue'],
  '/profile/mysubject': [IconSubject, 'green'],
  '/profile/myknowledge': [IconKnowledge, 'green'],
  '/profile/jobs': [IconPosition, 'blue'],
  '/profile/mygensee': [IconLive, 'red'],
  '/profile/myclass': [IconClass, 'purple'],
  '/profile/externalactivity': [IconOutside, 'red'],
  '/profile/mypellow': [IconPellow, 'purple'],
  '/profile/myexam': [IconExam, 'blue'],
  '/profile/myresearch': [IconSurvey, 'green'],
  '/profile/mycert': [IconCertificate, 'red'],
  '/profile/mystudybill': [IconBill, 'red'],
  '/profile/learntime': [IconTime, 'purple'],
  '/exam/practice': [IconPractice, 'purple'],
  '/game': [IconGame, 'red'],
  '/profile/myask': [IconQuestions, 'blue'],
  '/profile/mymatch': [IconCompetition, 'green'],
  '/profile/reward': [IconTips, 'red'],
  '/profile/mycollection': [IconCollection, 'purple'],
  '/my-integral-mall-order': [IconOrders, 'blue'],
  '/profile/lottery-record': [IconLottery, 'green'],
  '/datepicker': [IconBoards, 'purple'],
  '/profile/expert': [IconExpert, 'green'],
  '/profile/train': [IconHeadTeacher, 'blue'],
  '/profile/lecturer': [IconLecturer, 'blue'],
  '/profile/mysubordinate': [IconSubordinates, 'purple'],
  '/profile/myapproval': [IconApproval, 'red'],
}

export function signOf(url = ''): Sign {
  // Without this, "/datePicker" would miss the key "/datepicker" and end up with the fallback.
  const path = url.toLowerCase()
  // Keys are tried in the order of the table. None begins another now, so that order doesn't
  // matter; a short one like "/profile" placed on top would take over the entries below it.
  // startsWith doesn't stop at a slash: "/profile/lectureredit/5" gets the sign of
  // "/profile/lecturer" too.
  return signs[Object.keys(signs).find((known) => path.startsWith(known)) ?? ''] ?? [IconOther, 'blue']
}
