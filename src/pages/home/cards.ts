import { entrances } from '@/api/entrances'
import type { DataType, LayoutItem, RankedCourse } from '@/api/home'
import type { CoverType } from '@/commons/look/covers'
import { shortNumber } from '@/commons/filters'
import { openScreen } from '@/commons/navigation/screens'
import { defineTexts } from '@/commons/texts'
import { openElsewhere } from '@/store/home/openElsewhere'
import { openItem } from '@/store/openItem'
import { homeStrings } from './i18n'

/** A course, exam, class ... as a block of the home page or the full list behind it shows it. */
export type Card = {
  id: string
  name: string
  coverPath?: string
  /** What is drawn where there is no picture. */
  cover: CoverType
  kind: string
  /** Colour of the kind; grey without one. */
  tone?: 'orange' | 'red'
  /** How many have seen it or take part. Empty: nobody knows. */
  count: string
  /** Missing: it leads nowhere. */
  open?: () => Promise<unknown>
}

const texts = defineTexts({ zh: { unknown: '未知' }, en: { unknown: 'Unknown' } })

/* What an administrator has picked */

type Place = 'block' | 'list'
type PickedKind = {
  cover: CoverType
  label: 'SClass' | 'SGensee' | 'SExam' | 'SActivity' | 'Wbhuodong' | 'SCourse' | 'SSpecial'
  name: 'className' | 'subject' | 'name'
  count: 'joinNumber' | 'viewNumber' | 'joinPersonTime' | 'visits'
  /** The tap counts as a visit, which the block shows at once. */
  countsTap?: boolean
  open: (item: LayoutItem, place: Place) => Promise<unknown>
}

const pickedKinds: Record<DataType, PickedKind> = {
  1: {
    cover: 'class',
    label: 'SClass',
    name: 'className',
    count: 'joinNumber',
    open: ({ dataId: id }) => openItem({ kind: 'class', id }),
  },
  2: {
    cover: 'gensee',
    label: 'SGensee',
    name: 'subject',
    count: 'viewNumber',
    countsTap: true,
    open: ({ dataId: id }) => openItem({ kind: 'live', id }),
  },
  3: {
    cover: 'exam',
    label: 'SExam',
    name: 'name',
    count: 'joinPersonTime',
    open: ({ dataId: id }, place) => openItem({ kind: 'exam', id, toBasic: place === 'list' }),
  },
  4: {
    cover: 'activity',
    label: 'SActivity',
    name: 'name',
    count: 'viewNumber',
    countsTap: true,
    open: ({ dataId: id }) => openItem({ kind: 'research', id }),
  },
  6: {
    cover: 'cover_external',
    label: 'Wbhuodong',
    name: 'name',
    count: 'visits',
    open: ({ dataId: id }) => openElsewhere('outside', id),
  },
  9: {
    cover: 'course',
    label: 'SCourse',
    name: 'name',
    count: 'visits',
    countsTap: true,
    open: ({ dataId: id }, place) =>
      openItem({ kind: 'course', id, entrance: place === 'block' ? entrances.layout : undefined }),
  },
  10: {
    cover: 'subject',
    label: 'SSpecial',
    name: 'name',
    count: 'visits',
    countsTap: true,
    open: ({ dataId: id, url, subjectType }) =>
      url?.includes('subject/static-link') ? openScreen('StaticLink', { id }) : openSubject(id, subjectType),
  },
}

export function cardOfPicked(item: LayoutItem, place: Place): Card {
  const { dataId: id, dataName = '', coverPath } = item
  const kind = pickedKinds[item.dataType] as PickedKind | undefined
  if (!kind) return { id, name: '', coverPath, cover: 'course', kind: texts.unknown, count: texts.unknown }
  return {
    id,
    name: item[kind.name] || dataName,
    coverPath,
    cover: kind.cover,
    kind: homeStrings[kind.label],
    // Its area has told of it.
    count: item.id ? shortNumber(item[kind.count]) : '',
    open: () => {
      if (place === 'block' && kind.countsTap) item[kind.count] = (item[kind.count] ?? 0) + 1
      return kind.open(item, place)
    },
  }
}

/* The newest and the hottest */

export function cardOfRanked(item: RankedCourse, block?: 'newest' | 'hottest' | 'guess'): Card {
  const { id, name, coverPath, businessType, subjectType, visits = 0 } = item
  const isSubject = businessType === 2
  const isCourse = businessType === 0
  const openRanked = (): Promise<unknown> =>
    isSubject
      ? openSubject(id, subjectType)
      : openItem({ kind: 'course', id, entrance: entrances[block as keyof typeof entrances] })
  return {
    id,
    name,
    coverPath,
    cover: isSubject ? 'subject' : 'course',
    kind: isCourse ? homeStrings.SCourse : homeStrings.SSpecial,
    count: shortNumber(visits),
    // What is recommended and is no subject counts as a course.
    ...((isCourse || isSubject || block === 'guess') && {
      open: () => {
        if (block === 'newest' || block === 'guess' || (block && isCourse)) item.visits = visits + 1
        return openRanked()
      },
    }),
  }
}

function openSubject(id: string, subjectType?: number): Promise<unknown> {
  return subjectType === 3 ? openElsewhere('course', id) : openItem({ kind: 'subject', id })
}
