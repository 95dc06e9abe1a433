import { loadForTap } from '@/commons/lateFiles'
import { currentRoute } from '@/commons/navigation/history'
import { openPath, openScreen, screenProps } from '@/commons/navigation/screens'
import { askForMotion } from '@/commons/phone/deviceMotion'
import { isSignedIn } from '@/commons/request'
import { ownId } from '@/commons/root'
import type { OutsideLink } from './activity/gotoEexternalActivity'
import { openAsLearner, openTapped } from './openAfterSignIn'

/**
 * Everything a learner can open from a list, a banner, a message or a link. Each place translates its own type
 * codes into these names; the entry check of the kind decides whether the learner may go in.
 */
export type Item =
  | {
      kind: 'course'
      id: string
      /** The container it is studied in: "5" a class, "6" a subject. */
      type?: string
      isRequired?: boolean
      sourceId?: string
      /** The place it was opened from, as `entrances` counts them. */
      entrance?: number
    }
  | { kind: 'subject'; id: string }
  | ({ kind: 'exam'; id: string; from?: string; toBasic?: boolean } & OfCourse)
  | ({ kind: 'research'; id: string; businessId?: string; from?: string } & OfCourse)
  | { kind: 'class'; id: string }
  | { kind: 'live'; id: string }
  | { kind: 'knowledge'; id: string; /** It comes from one of the firm's libraries. */ isOfLibrary?: boolean }
  | { kind: 'question'; id: string; type: string }
  | { kind: 'topic'; id: string }
  /** `memberId` where it is known: whoever is the expert comes to their own page. */
  | { kind: 'expert'; id: string; memberId?: string }
  | { kind: 'competition'; id: string }
  /** What somebody has handed in to a competition. */
  | {
      kind: 'work'
      id: string
      /** The id is that of its entry in one stage. */
      isEntry?: boolean
      /** Its judge opens it. */
      isJudged?: boolean
    }
  | { kind: 'goods'; id: string }
  | {
      kind: 'lottery'
      id: string
      /** "1": it belongs to the home page, not to the mall. */ moduleType?: '0' | '1'
    }
  /** A subject or an activity that lies on another site. */
  | { kind: 'outside'; id: string; url: string }
  | ({ kind: 'outsideActivity' } & Omit<Extract<OutsideLink, { what: 'activity' }>, 'what'>)

/** Where it is a section of a course, whose log it keeps. A preview records nothing. */
type OfCourse = { sectionId?: string; isPreview?: boolean }

type Openers = { [Kind in Item['kind']]: (item: Extract<Item, { kind: Kind }>) => Promise<unknown> }

const openers: Openers = {
  course: async ({ kind: _, id, ...rest }) => {
    // The entry check knows learners only. By its address, the course is still wanted after the sign-in.
    if (!isSignedIn()) return openScreen('course-detail-index', { id })
    // Where it is on the screen, it stays, and its marks are read anew: the film plays on.
    if (isStudied(id, rest)) return openPath(currentRoute().fullPath)
    // Its film begins by itself.
    askForMotion()
    return enter(
      () => import('./course/study'),
      ({ useStudyStore }) => useStudyStore().validateCourseInfo({ courseId: id, ...rest }),
    )
  },
  subject: ({ id }) => openScreen('subject-detail-index', { id }),
  exam: ({ kind: _, ...exam }) =>
    enter(
      () => import('./exam/exam'),
      ({ useExamStore }) => useExamStore().before_exam(exam),
      `/activity/basic/exam/${exam.id}`,
    ),
  research: ({ kind: _, ...survey }) =>
    enter(
      () => import('./survey/research'),
      ({ useResearchStore }) => useResearchStore().enter(survey),
      `/activity/research/${survey.id}/${survey.businessId ?? 0}`,
    ),
  class: async ({ id }) => {
    // As with courses: by its address, the class is still wanted after the sign-in.
    if (!isSignedIn()) return openScreen('classDetails', { id })
    return enter(
      () => import('./class/class'),
      ({ useClassStore }) => useClassStore().before_goto_class({ id }),
    )
  },
  live: async ({ id }) => {
    if (!isSignedIn()) return openScreen('activity-gensee', { id })
    return enter(
      () => import('./live/gensee'),
      // Why not, it has told already.
      ({ useGenseeStore }) => useGenseeStore().goGenseeInspect({ id }).catch(console.warn),
    )
  },
  knowledge: ({ id, isOfLibrary }) => {
    askForMotion()
    return openScreen('knowledge-detail-index', { id, courseType: isOfLibrary })
  },
  question: ({ id, type }) => {
    // The same post has several addresses: where it is on the screen, it stays, and is read anew.
    const { name, params } = currentRoute()
    const isHere = name === 'qDetails' && params.id === id
    return openScreen('qDetails', { id, type: isHere ? String(params.type) : type })
  },
  topic: ({ id }) => openScreen('topicDetails', { id }),
  expert: ({ id, memberId }) =>
    memberId && memberId === ownId() ? openScreen('profile-expert') : openScreen('expertDetails', { id }),
  competition: ({ id }) => openScreen('match-detail', { id }),
  work: ({ id, isEntry, isJudged }) =>
    openScreen(
      'match-worksDetail',
      { id },
      { query: { ...(isEntry && { type: 1 }), ...(isJudged && { isJudges: 1 }) } },
    ),
  goods: ({ id }) =>
    enter(
      () => import('./points/openGoods'),
      ({ openGoods }) => openGoods(id),
      `/integral-mall/detail/${id}`,
    ),
  lottery: ({ id, moduleType = '0' }) =>
    enter(
      () => import('./points/openLottery'),
      ({ openLottery }) => openLottery({ id, moduleType }),
      `/lottery/${moduleType}/${id}`,
    ),
  outside: ({ id, url }) => openOutside({ what: 'subject', id, url }),
  outsideActivity: ({ kind: _, ...activity }) => openOutside({ what: 'activity', ...activity }),
}

/**
 * The learner is on the course's page. A link may name the class or path for which it is to count: all of it, or only that
 * there is one.
 */
function isStudied(courseId: string, { type, sourceId }: { type?: string; sourceId?: string }): boolean {
  const route = currentRoute()
  const shown = screenProps(route)
  // Some platforms number their classes and paths.
  const isSame = (named: string | undefined, own: unknown): boolean => !named || String(named) === String(own)
  const isItsPage = route.name === 'course-detail-index' && isSame(courseId, shown.id)
  return isItsPage && isSame(type, shown.type) && isSame(sourceId, shown.sourceId)
}

function openOutside(link: OutsideLink): Promise<unknown> {
  return enter(
    () => import('./activity/gotoEexternalActivity'),
    ({ gotoEexternalActivity }) => gotoEexternalActivity(link),
  )
}

/**
 * An entry check asks visitors to sign in first. It lets nobody in who wants something else by the time of its answer,
 * or once its own files are there.
 */
function enter<Check>(
  load: () => Promise<Check>,
  check: (loaded: Check) => Promise<unknown>,
  path?: string,
): Promise<unknown> {
  return openAsLearner(async () => {
    const loaded = await loadForTap(load)
    return loaded && check(loaded)
  }, path)
}

export function openItem(item: Item): Promise<unknown> {
  const open = openers[item.kind] as (item: Item) => Promise<unknown>
  return openTapped(() => open(item))
}
