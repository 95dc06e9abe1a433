/*
 * Pairs kinds of widgets with the views for single numbers, texts and rankings. Rankings share one
 * set of defaults, and small groups of figures go through `activity`, which takes a function that
 * picks the cells. The keys of this table also decide which kinds the table of charts has to
 * cover.
 */
import type { WidgetKind } from '@/api/boardFigures'
import type { WidgetDisplays } from '../widget'
import { activity } from './activity'
import CourseLearning from './CourseLearning.vue'
import DashCollection from './DashCollection.vue'
import DashNumber from './DashNumber.vue'
import DashRank from './DashRank.vue'
import DashText from './DashText.vue'

const ranking = { view: DashRank, height: 232, canBeLower: true }
/**
 * The caller decides what counts as visits, as `moniType` differs by widget: 1 for `FansCourse`,
 * but 0 for `OrgLoginRank`.
 */
const visitsOrPeople = (isVisits: boolean): string => (isVisits ? '人次' : '人数')

/** Widgets that show figures, words and rankings. */
export const figureWidgets = {
  HotTopics: { view: DashText, height: 180 },
  LearningCount: { view: DashNumber, height: 56 },
  CourseGross: { view: DashNumber, height: 56 },
  Share: { view: DashCollection, height: 88, note: () => '单位：次' },
  OrgResourceRank: { ...ranking, look: { unit: '门课程' } },
  FansCourse: { ...ranking, note: ({ moniType }) => visitsOrPeople(moniType === 1) },
  FansActivity: ranking,
  OrgLoginRank: { ...ranking, note: ({ moniType }) => visitsOrPeople(moniType === 0) },
  PersonLoginRank: { ...ranking, look: { unit: '次' } },
  Course: activity(({ studyMember, personTimes }) => [
    ['学习人数', studyMember],
    ['学习人次', personTimes],
  ]),
  Class: activity(({ graduatePersonTimes, trainPersonTimes }) => [
    ['结业人次', graduatePersonTimes],
    ['培训人次', trainPersonTimes],
  ]),
  Gensee: {
    ...activity<'Gensee'>(({ genseeNum, genseePersonTimes, averageTime }) => [
      ['场数', genseeNum],
      ['直播参与人次', genseePersonTimes],
      ['每场平均时长', averageTime && Math.floor(averageTime / 60)],
    ]),
    // The average is cut to whole minutes above: 150 seconds show as 2.
    note: () => '时长单位：分钟',
  },
  Exam: activity(({ examMember, examPassRate }) => [
    ['考试人次', examMember],
    ['通过率', examPassRate],
  ]),
  CourseLearning: { view: CourseLearning, height: 420 },
} satisfies Partial<WidgetDisplays<WidgetKind>>

/**
 * `satisfies` keeps the exact keys. With a type annotation instead, this would name every kind of
 * widget, and none would be left for the charts.
 */
export type FigureKind = keyof typeof figureWidgets
