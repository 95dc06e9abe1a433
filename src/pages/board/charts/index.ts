/*
 * Pairs each kind of widget that the figures don't cover with its view, its height and its test
 * for emptiness. Most kinds go through `drawn`, which hands a chart function to the shared
 * `DashChart`; three have a view of their own. The chart functions are only passed on here, not
 * called. Because `FigureKind` is excluded from the keys, a kind that moves to the figures has to
 * leave this table.
 */
import type { NamedFigure, WidgetKind } from '@/api/boardFigures'
import type { FigureKind } from '../figures'
import type { WidgetDisplay, WidgetDisplays } from '../widget'
import { courseSatisfaction, courseTime, loginNumber, loginTerminals } from './dashEchartCake'
import { coursewareForms, timeFrameRate } from './dashEchartColumn'
import { courseComplete, monthlyLearning } from './dashEchartLine'
import { courseQuality } from './dashEchartMatrix'
import DashChart from './DashChart.vue'
import LoginCase from './LoginCase.vue'
import { loginFrequency, loginWay, monthlySumLogin } from './loginCharts'
import LoginTime from './LoginTime.vue'
import { courseJoin, genseeing, monthlyClass, monthlyExam } from './monthCharts'
import type { ChartOf } from './parts'
import PlatformLoginRates from './PlatformLoginRates.vue'

/** Of nothing there are no shares. */
const areNothing = (figures: NamedFigure[]): boolean => figures.every(({ value }) => !value)
/**
 * `Number` makes 0, NaN and the text "0" all falsy, so a record counts as nobody when it is empty
 * or holds only such values.
 */
const isNobody = (counts: Record<string, number>): boolean => !Object.values(counts).some(Number)

/** Widgets that are one chart, or have one. */
export const chartWidgets: WidgetDisplays<Exclude<WidgetKind, FigureKind>> = {
  MonthlyLearning: {
    ...drawn(monthlyLearning, 200),
    // Only 1 means visits; any other value, also a missing one, is labelled as people.
    note: ({ moniType }) => (moniType === 1 ? '单位：次' : '单位：人'),
  },
  CourseComplete: drawn(courseComplete, 200),
  TimeFrameRate: drawn(timeFrameRate, 200),
  CoursewareForms: { ...drawn(coursewareForms, 200), note: () => '单位：个' },
  CourseQuality: drawn(courseQuality, 240, 'X轴 - 点击量　Y轴 - 平均完成率'),
  CourseSatisfaction: { ...drawn(courseSatisfaction, 150), isEmpty: areNothing },
  CourseTime: { ...drawn(courseTime, 150), isEmpty: areNothing },
  LoginNumber: { ...drawn(loginNumber, 150), isEmpty: isNobody },
  LoginTerminals: { ...drawn(loginTerminals, 150), isEmpty: isNobody },
  CourseJoin: { ...drawn(courseJoin, 220), isEmpty: ({ studyMember }) => !studyMember.length },
  MonthlyClass: {
    ...drawn(monthlyClass, 220),
    isEmpty: ({ trainPersonTimes }) => !trainPersonTimes.length,
  },
  MonthlyExam: { ...drawn(monthlyExam, 220), isEmpty: ({ examMember }) => !examMember.length },
  Genseeing: {
    ...drawn(genseeing, 220),
    // The chart can show either list alone, so it is empty only when both are missing or have no
    // rows.
    isEmpty: ({ genseeNum, genseeTime }) => !genseeNum?.length && !genseeTime?.length,
  },
  MonthlySumLogin: { ...drawn(monthlySumLogin, 220), isEmpty: ({ data }) => !data.length },
  LoginFrequency: { ...drawn(loginFrequency, 220), isEmpty: ({ data }) => !data.length },
  LoginWay: { ...drawn(loginWay, 200), isEmpty: isNobody },
  LoginCase: { view: LoginCase, height: 340 },
  LoginTime: { view: LoginTime, height: 320, isEmpty: ({ loginTimeBucket }) => !loginTimeBucket.length },
  PlatformLoginRates: { view: PlatformLoginRates, height: 180 },
}

/**
 * This has to stay a function declaration: the table above calls it while the module loads, and a
 * `const` would not be initialised by then. `Kind` ties the chart function to the figures of its
 * widget.
 */
function drawn<Kind extends WidgetKind>(
  chart: ChartOf<Kind>,
  height: number,
  caption?: string,
): WidgetDisplay<Kind> {
  return { view: DashChart, height, look: { chart, caption } }
}
