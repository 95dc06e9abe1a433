import { inPath } from '@/commons/address/inPath'
import { platformJson } from '@/commons/platformJson'
import { request } from '@/commons/request'
import { isWidgetKind, type WidgetKind } from './boardFigures'

const root = 'api/v1/dashboard'
const paths = {
  boards: (memberId: string) => `${root}/dashboard/${inPath(memberId)}`,
  board: (id: string) => `${root}/dashTemplate/${inPath(id)}`,
  report: `${root}/dashReport`,
}

/** Figures of the firm that are published to a member. */
export type BoardEntry = {
  id: string
  name: string
  ownerOrganization?: { name: string }
  releaseTime?: number
}

/** A board as an administrator has put it together. */
export type Board = {
  id: string
  name: string
  /** The period that its figures cover, in words. */
  time: string
  /** From top to bottom. */
  widgets: BoardWidget[]
}

export type BoardWidget = {
  /** Its own on this board. */
  newID: string
  name: WidgetKind
  title: string
  extraParam: WidgetSettings
  /** Which figures it shows, where an administrator can choose. */
  moniType: number
}

/** What an administrator has chosen for a widget. Numbers may come as texts. */
export type WidgetSettings = {
  name?: string
  /** Rows of a ranking. */
  count?: number | string
  type?: Choice
  studyIndex?: Choice
  index?: Choice
  genseeIndex?: Choice
  terminal?: Choices
  statIndex?: Choices
  loginType?: Choices
}
type Choice = number | string
/** By keys such as "terminal-1"; what wasn't chosen is empty. */
type Choices = Record<string, Choice>

/** What was chosen among several things, in their order; `usual` where there was no choice. */
export function chosenOf(choices: Choices | undefined, usual: number[]): number[] {
  return choices ? Object.values(choices).map(Number).filter(Boolean) : usual
}

/** As it travels: the layout is a JSON text. */
export type SentBoard = {
  dashboard?: { name?: string }
  time?: string
  canvas?: { containers?: string }
}
export type SentWidget = {
  newID: string
  name: string
  /** The title that it has by itself. */
  alias?: string
  extraParam?: WidgetSettings | null
  appSort?: number | string
}
export type SentLayout = { cubeLayout: { renderList: Record<string, SentWidget>[] } }[]

export function dashList(memberId: string): Promise<BoardEntry[]> {
  return request.list(paths.boards(memberId))
}

export async function dashTemplate(id: string): Promise<Board> {
  const { dashboard, time, canvas } = (await request.get<SentBoard>(paths.board(id))) ?? {}
  return { id, name: dashboard?.name ?? '', time: time ?? '', widgets: widgetsOf(canvas?.containers) }
}

/** The first widget of a layout is the frame that administrators put the others in. */
function widgetsOf(containers?: string): BoardWidget[] {
  if (!containers) return []
  const [layout] = platformJson<SentLayout>(containers)
  const placed = layout!.cubeLayout.renderList.slice(1).map((wrapper) => Object.values(wrapper)[0]!)
  return placed
    .filter(isKnown)
    .sort((one, other) => Number(one.appSort) - Number(other.appSort))
    .map(({ newID, name, alias, extraParam }) => {
      const settings = extraParam ?? usualSettings
      const title = settings.name || alias || ''
      return { newID, name, title, extraParam: settings, moniType: choiceOf[name]?.(settings) ?? 0 }
    })
}

/** Of a widget that nobody has set up. */
const usualSettings: WidgetSettings = { count: 5 }

function isKnown(widget: SentWidget): widget is SentWidget & { name: WidgetKind } {
  if (isWidgetKind(widget.name)) return true
  console.warn('匹配不上', widget.name)
  return false
}

/** What a widget counts, and what it counts where nobody has chosen. */
const choiceOf: Partial<Record<WidgetKind, (settings: WidgetSettings) => number>> = {
  MonthlyLearning: ({ type }) => Number(type) || 1,
  TimeFrameRate: ({ type }) => Number(type) || 1,
  FansCourse: ({ studyIndex }) => Number(studyIndex) || 1,
  OrgLoginRank: ({ index }) => Number(index) || 0,
  Genseeing: ({ genseeIndex }) => Number(genseeIndex) || 1,
}

/** A short word to those who keep the board. */
export type BoardReport = {
  dashboardId: string
  memberId: string
  companyId: string
  /** 1 how it is used, 2 what a chart means, 3 wrong figures, 4 missing figures, 5 anything else. */
  type: number
  content: string
}

export function dashReport(report: BoardReport): Promise<unknown> {
  return request.post(paths.report, report)
}
