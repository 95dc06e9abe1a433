/*
 * Turns figures about courses and logins into rose charts. Each exported function only names its
 * figures and puts them in order; `dashEchartCake` then works out the shares and builds the
 * legend, the tooltip and the series. Figures that are missing from a login answer count as 0, so
 * their leaves keep their place in the legend.
 */
import type { BoardWidget } from '@/api/board'
import { chosenOf } from '@/api/board'
import type { Figures, NamedFigure } from '@/api/boardFigures'
import { palette, tip, type Chart } from './parts'

/**
 * Matched by position, not by the name that came with the figure: the figures must arrive from the
 * fewest stars to the most. A sixth would keep its own name.
 */
const stars = ['0-1星', '1-2星', '2-3星', '3-4星', '5星']

export function courseSatisfaction(figures: NamedFigure[]): Chart {
  return dashEchartCake(
    figures.map(({ name, value }, at) => ({ name: stars[at] ?? name, value })),
    true,
  )
}

export const courseTime = (figures: NamedFigure[]): Chart => dashEchartCake(figures)

export function loginNumber(figures: Figures['LoginNumber']): Chart {
  return dashEchartCake([
    { name: '1次', value: figures.part1MemberNum ?? 0 },
    { name: '2-3次', value: figures.part2MemberNum ?? 0 },
    { name: '4-10次', value: figures.part3MemberNum ?? 0 },
    { name: '10次以上', value: figures.part4MemberNum ?? 0 },
  ])
}

export function loginTerminals(figures: Figures['LoginTerminals'], { extraParam }: BoardWidget): Chart {
  // The keys are the numbers under which a widget stores its chosen terminals, so they must not be
  // renumbered.
  const terminals: Record<number, NamedFigure> = {
    1: { name: 'PC', value: figures.pcVisitors ?? 0 },
    2: { name: 'APP', value: figures.appVisitors ?? 0 },
    3: { name: 'H5', value: figures.h5Visitors ?? 0 },
    4: { name: 'IOS', value: figures.appIosVisitors ?? 0 },
    5: { name: '安卓', value: figures.appAndroidVisitors ?? 0 },
  }
  // Leaves follow the order of the choice, with PC, APP and H5 where nothing was chosen. A number
  // that isn't in the table gives no leaf.
  return dashEchartCake(
    chosenOf(extraParam.terminal, [1, 2, 3]).flatMap((terminal) => terminals[terminal] ?? []),
    true,
  )
}

/** About as wide as it is written: Chinese characters are square. */
const widthOf = (text: string): number =>
  [...text].reduce((width, character) => width + (character > '\u2e7f' ? 14 : 8.5), 0)

/** A rose: the larger the share, the longer its leaf. The shares stand beside it. */
function dashEchartCake(leaves: NamedFigure[], isNarrow = false): Chart {
  const total = leaves.reduce((sum, { value }) => sum + value, 0)
  // A value of 0 returns before the division, so a total of 0 never gives "NaN%". With 1 of 4 this
  // gives "25.00%".
  const shareOf = (value = 0): string => (value ? `${((value / total) * 100).toFixed(2)}%` : '0')
  const legendWidth = isNarrow ? 80 : 110
  // At least three fifths of the legend, more if a name needs it, so that the shares line up.
  // "10次以上" is about 2 × 8.5 + 3 × 14 = 59 wide and fits the 66 of a wide legend.
  const nameWidth = Math.max((legendWidth / 5) * 3, ...leaves.map(({ name }) => widthOf(name)))
  return {
    color: palette,
    tooltip: { ...tip, formatter: '{b} : {c} ({d}%)' },
    legend: {
      type: 'scroll',
      orient: 'vertical',
      top: 'middle',
      right: isNarrow ? 10 : 5,
      icon: 'rect',
      itemWidth: 10,
      itemHeight: 10,
      // The legend passes nothing but the name, so the value is looked up by it. Names must
      // differ, or a second leaf would show the share of the first.
      formatter: (name) =>
        `{name|${name}}  {share|${shareOf(leaves.find((leaf) => leaf.name === name)?.value)}}`,
      textStyle: {
        color: '#FFF',
        fontSize: 14,
        rich: {
          name: { width: nameWidth, align: 'left' },
          share: { width: (legendWidth / 5) * 2, align: 'left' },
        },
      },
      pageTextStyle: { color: '#FFF' },
      pageIconColor: '#FFF',
      pageIconInactiveColor: 'rgba(255, 255, 255, 0.3)',
    },
    series: {
      type: 'pie',
      roseType: 'radius',
      radius: [30, 60],
      center: ['28%', '50%'],
      // Nobody at all is no equal share for everybody.
      stillShowZeroSum: false,
      label: { show: false },
      itemStyle: { borderWidth: 1, borderColor: 'rgb(38, 42, 53)' },
      data: leaves,
    },
  }
}
