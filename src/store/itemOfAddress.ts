import { flagOf, openPath } from '@/commons/navigation/screens'
import { ownId } from '@/commons/root'
import { openItem, type Item } from './openItem'

/** What an address stands for: an item, which has its entry check, or a screen of the app that needs none. */
export type Target = Item | { path: string }

type Values = {
  id: string
  businessId: string
  type?: string
  isRequired?: string
  sourceId?: string
  /** The course whose page holds the link. */
  courseId: string
  query: URLSearchParams
}

/**
 * Every address that stands for an item. The first that fits counts; a "*" is any number of parts, a "^" the beginning.
 * Screens that open by their own path need no line.
 */
const targets: [address: string, targetOf: (values: Values) => Target][] = [
  // The app's own paths.
  [
    '/study/course/detail/:id/:type?/:isRequired?/:sourceId?',
    ({ id, type, isRequired, sourceId }) => ({
      kind: 'course',
      id,
      type,
      isRequired: flagOf(isRequired),
      sourceId,
    }),
  ],
  ['/study/subject/detail/:id', ({ id }) => ({ kind: 'subject', id })],
  ['/activity/basic/exam/:id', ({ id }) => ({ kind: 'exam', id, from: 'qrcode', toBasic: true })],
  ['/activity/research/:id/:businessId', ({ id, businessId }) => ({ kind: 'research', id, businessId })],
  ['/activity/gensee/:id', ({ id }) => ({ kind: 'live', id })],
  ['/lottery/0/:id', ({ id }) => ({ kind: 'lottery', id })],
  ['/classdetails/:id', ({ id }) => ({ kind: 'class', id })],
  ['/match/detail/:id', ({ id }) => ({ kind: 'competition', id })],
  ['/match/worksDetail/:id', workOf],
  ['/integral-mall/detail/:id', ({ id }) => ({ kind: 'goods', id })],

  // Pages of the platform's web edition.
  ['/activity/gensee/detail/*/:id', ({ id }) => ({ kind: 'live', id })],
  ['/exam/exam-detail/*/:id', ({ id }) => ({ kind: 'exam', id, toBasic: true })],
  ['/exam/paper/*/:id', ({ id }) => ({ kind: 'exam', id, from: 'train' })],
  [
    '/exam/research-activity/index/*/:id',
    ({ id, courseId }) => ({ path: `/activity/research/${id}/${courseId}` }),
  ],
  [
    '/exam/research-activity/*/:id/:businessId',
    ({ id, businessId }) => ({ kind: 'research', id, businessId, from: 'custom' }),
  ],
  ['/exam/mark-paper/*/:id', ({ id }) => ({ path: `/activity/exam-markpaper/${id}` })],
  ['^/exam/answer-paper/*/:id', ({ id }) => ({ path: `/activity/exam/answer-paper/${id}` })],
  ['/exam/score-detail/*/:id', ({ id }) => ({ path: `/activity/exam/answer-records/${id}` })],
  ['/class-detail/*/:id', ({ id }) => ({ kind: 'class', id })],
  ['/question/detail/*/:id', ({ id }) => ({ kind: 'question', id, type: '5' })],
  ['/microclass/detail/*/:id', ({ id }) => ({ kind: 'competition', id })],
  ['/microclass/works/detail/*/:id', workOf],
  ['/train-new/putforward/*/:id', ({ id }) => ({ path: `/class/report/${id}` })],
  ['/study/task/*/:id', ({ id }) => ({ path: `/workDetails/null/${id}?memberId=${ownId()}` })],
]

/** Ids that end in "#1" are those of its entry in one stage. */
function workOf({ id, query }: Values): Target {
  const workId = id.replace('%23', '#')
  const isEntry = query.get('type') === '1' || workId.endsWith('#1')
  return { kind: 'work', id: workId, isEntry, isJudged: query.has('isJudges') }
}

const patterns = targets.map(([address, targetOf]) => ({ pattern: patternOf(address), targetOf }))

function patternOf(address: string): RegExp {
  const pattern = address
    .replace(/\/:(\w+)\?/g, '(?:/(?<$1>[^/]*))?')
    .replace(/:(\w+)/g, '(?<$1>[^/]+)')
    .replace('/*', '(?:/.*)?')
  return new RegExp(`${pattern}$`)
}

/** Takes an in-app path or a link to the platform; null for lists, editors and whatever else has no item behind it. */
export function itemOfAddress(address: string, courseId = '0'): Target | null {
  const path = address
    .replace(/#1(?=$|[?&])/, '%231')
    .split('#')
    .pop()!
  const [place = '', query] = withQuery(path).split('?')
  for (const { pattern, targetOf } of patterns) {
    const values = pattern.exec(place)?.groups as Omit<Values, 'courseId' | 'query'> | undefined
    if (values) return targetOf({ ...values, courseId, query: new URLSearchParams(query) })
  }
  return null
}

/** Messengers hand on what belongs to a path with an "&" before it, also where it is the first. */
function withQuery(path: string): string {
  return path.includes('?') ? path : path.replace(/&(?=\w+=)/, '?')
}

/** Opens an in-app path through the entry check of what it shows; `openScreen` opens what has none. */
export function openAddress(
  path: string,
  openScreen: () => Promise<unknown> = () => openPath(withQuery(path)),
): Promise<unknown> {
  const target = itemOfAddress(path)
  return target ? openTarget(target) : openScreen()
}

export function openTarget(target: Target): Promise<unknown> {
  return 'path' in target ? openPath(target.path) : openItem(target)
}

/**
 * Adverts name the page of an activity in any form that the web edition has ever had: the first word that the address
 * contains tells its kind, and the id comes last.
 */
export function activityOfAddress(address: string): Item | null {
  const kind = activities.find(([word]) => address.includes(word))?.[1]
  return kind ? { kind, id: address.slice(address.lastIndexOf('/') + 1) } : null
}

const activities: [word: string, kind: 'live' | 'exam' | 'research' | 'class'][] = [
  ['gensee', 'live'],
  ['answer-paper', 'exam'],
  ['exam-detail', 'exam'],
  ['research-activity', 'research'],
  ['class-detail', 'class'],
]

/** The address of a subject that another site lends to the platform. */
export function isLentSubject(address: string): boolean {
  return /\/resource-auth\/|\/subject\/out-detail\//.test(address)
}
