import type { LineSeriesOption } from 'echarts/charts'
import type { BoardWidget } from '@/api/board'
import type { Figures, WidgetKind } from '@/api/boardFigures'
import type { ChartOption } from './library'

/** What the charts of boards have in common. They stand on dark panels. */

export type Chart = ChartOption
/** How a widget's figures become a chart. */
export type ChartOf<Kind extends WidgetKind> = (figures: Figures[Kind], widget: BoardWidget) => Chart

export const ink = '#7A8FAC'
export const smallText = { color: ink, fontSize: 10 }
const thinLine = { color: 'rgba(255, 255, 255, 0.2)', width: 0.5 }

/** Series and sectors without a colour of their own. */
export const palette = [
  '#37A2DA',
  '#32C5E9',
  '#67E0E3',
  '#9FE6B8',
  '#FFDB5C',
  '#FF9F7F',
  '#FB7293',
  '#E062AE',
  '#E690D1',
  '#E7BCF3',
  '#9D96F5',
  '#8378EA',
  '#96BFFF',
]

/** The name of a category axis stands behind its labels, in their line. */
export const categoryName = {
  nameMoveOverlap: false,
  nameTextStyle: { ...smallText, verticalAlign: 'top' as const, padding: [8, 0, 0, 0] },
}

type Marked = Pick<
  LineSeriesOption,
  'smooth' | 'smoothMonotone' | 'symbol' | 'symbolSize' | 'showSymbol' | 'showAllSymbol'
>

/** Each point of a line is marked, unless so many would hide the line. */
export const marked = (count: number): Marked => ({
  smooth: true,
  // Between two zeros nothing is less.
  smoothMonotone: 'x',
  symbol: 'circle',
  symbolSize: 4,
  showSymbol: count < 60,
  showAllSymbol: true,
})

type TipSize = { contentSize: number[] }

/** What a touch tells. It stays within the chart, above the finger that would hide it. */
export const tip = {
  confine: true,
  position: (
    [x, y]: number[],
    _points: unknown,
    _box: unknown,
    _touched: unknown,
    size: TipSize,
  ): number[] => [x! - size.contentSize[0]! / 2, Math.max(0, y! - size.contentSize[1]! - 24)],
  backgroundColor: '#1B1F2A',
  borderColor: 'rgba(255, 255, 255, 0.2)',
  padding: [6, 10],
  textStyle: { color: '#FFF', fontSize: 12 },
  extraCssText: 'max-width: 240px; white-space: pre-line; box-shadow: none',
}

/** Tells about all that stands above or below the finger. */
export const columnTip = {
  ...tip,
  trigger: 'axis' as const,
  axisPointer: { type: 'shadow' as const, shadowStyle: { color: 'rgba(255, 255, 255, 0.08)' } },
}

/** Lines of a tip. They are text, whatever somebody has named a course. */
export function lines(...texts: string[]): HTMLElement {
  const box = document.createElement('div')
  box.textContent = texts.join('\n')
  return box
}

/** A long name in lines of so many characters. */
export function broken(text: string, length: number): string {
  const characters = [...text]
  const rows = Array.from({ length: Math.ceil(characters.length / length) }, (_, row) =>
    characters.slice(row * length, (row + 1) * length).join(''),
  )
  return rows.join('\n')
}

/** Shows the first part of a long axis. Sideways drags and two fingers move it, up and down scrolls the page. */
export function zoomWindow(end: number, bottom: number | string = 0): Chart['dataZoom'] {
  const bar = {
    type: 'slider' as const,
    height: 4,
    bottom,
    handleSize: 0,
    showDetail: false,
    showDataShadow: false,
    brushSelect: false,
    borderColor: 'transparent',
    backgroundColor: 'rgba(255, 255, 255, 0.08)',
    fillerColor: ink,
    moveHandleSize: 0,
  }
  const inside = { type: 'inside' as const, preventDefaultMouseMove: false }
  return [bar, inside].map((part) => ({ ...part, start: 0, end }))
}

/** So many percent of an axis, but at least these categories: of a few, a part would be next to nothing. */
export const firstPart = (percent: number, leastShown: number, categories: number): number =>
  Math.max(percent, Math.min(100, (100 * leastShown) / categories))

/** Whole thousands are short: 2000 is 2k. */
const inThousands = (value: number): string => (value > 999 ? `${Math.trunc(value / 1000)}k` : String(value))

/** The steps of an axis that counts up to `most`: half people and 1k, 1k, 1k help nobody. */
export function countAxis(most: number): { axisLabel: object; minInterval: number } {
  return { axisLabel: { ...smallText, formatter: inThousands }, minInterval: most > 999 ? 1000 : 1 }
}

export const percentAxis = { min: 0, max: 100, axisLabel: { ...smallText, formatter: '{value}%' } }

/** A value axis with thin lines. */
export const thinAxis = {
  type: 'value' as const,
  axisTick: { show: false },
  axisLine: { show: true, lineStyle: thinLine },
  splitLine: { lineStyle: thinLine },
}
