/*
 * Shapes sign-in figures for `dashAxisChart`: trends as lines, frequencies as piled bars, ways of
 * signing in as percentages. The first two get their categories, left axis and tip from `dated`,
 * while the last makes its own. Tables link a number or a position to a name, a colour and a field
 * of the figures, and the widget's `extraParam` decides which entries of two of them are drawn.
 */
import { chosenOf, type BoardWidget } from '@/api/board'
import type { Figures } from '@/api/boardFigures'
import { bar, dashAxisChart, line, lowerCorners, upperCorners } from './dashAxisChart'
import { lines, smallText, type Chart } from './parts'

/** By the numbers that boards are set up with, from 1 on. */
const trends = [
  { name: '人数', color: '#44B0F8', key: 'totalMemberNum' },
  { name: '人次', color: '#F88D32', key: 'totalVisitors' },
  { name: 'PC登录人次', color: '#05FFFF', key: 'pcVisitors' },
  { name: 'APP登录人次', color: '#638EFF', key: 'appVisitors' },
  { name: 'H5登录人次', color: '#F1B27F', key: 'h5Visitors' },
] as const

export function monthlySumLogin(figures: Figures['MonthlySumLogin'], { extraParam }: BoardWidget): Chart {
  // The numbers start at 1, the array at 0: 1 and 3 choose the first and the third trend. A number
  // without a trend is dropped by `flatMap` instead of leaving a hole.
  const shown = chosenOf(extraParam.statIndex, [1]).flatMap((index) => trends[index - 1] ?? [])
  return dashAxisChart({
    ...dated(figures),
    series: shown.map(({ name, color, key }) =>
      line(
        name,
        color,
        figures.data.map((row) => row[key]),
      ),
    ),
  })
}

/** From the lowest part of a bar to the highest. */
const frequencies = [
  { name: '1次', color: '#46D9FF', key: 'part1MemberNum', corners: lowerCorners },
  { name: '2-3次', color: '#D3F6FF', key: 'part2MemberNum', corners: 0 },
  { name: '4-10次', color: '#0A80E2', key: 'part3MemberNum', corners: 0 },
  { name: '10次以上', color: '#3CFF9C', key: 'part4MemberNum', corners: upperCorners },
] as const

export function loginFrequency(figures: Figures['LoginFrequency']): Chart {
  return dashAxisChart({
    ...dated(figures),
    series: frequencies.map(({ name, color, key, corners }) => {
      const members = figures.data.map((row) => row[key])
      // One shared stack name piles the four series in the order of the table, so the rounded
      // corners fit only while the first entry stays first and the last stays last.
      return { ...bar(name, color, members, corners), stack: 'one' }
    }),
  })
}

/** The axis of days or months, and a tip that begins with one: "5日". */
function dated({ type, data }: { type: 'day' | 'month'; data: { date: string }[] }) {
  const axisName = type === 'day' ? '日' : '月'
  const tip: Chart['tooltip'] = {
    formatter: (touched) => {
      // The library may pass one point or a list; from here on it is a list.
      const points = [touched].flat()
      const { name = '' } = points[0] as { name?: string }
      return lines(
        name.replace(/^0/, '') + axisName,
        ...points.map(({ seriesName, value }) => `${seriesName}: ${value}`),
      )
    },
  }
  return { categories: data.map(({ date }) => date), axisName, left: { minInterval: 1 }, tip }
}

/** How people sign in, in percent. */
export function loginWay(figures: Figures['LoginWay'], { extraParam }: BoardWidget): Chart {
  // Number 4 has no entry, and a chosen number without one is skipped below.
  const ways: Record<number, [string, number | undefined]> = {
    1: ['账号', figures.accountVisitors],
    2: ['手机', figures.mobileVisitors],
    3: ['邮箱', figures.emailVisitors],
    5: ['手机扫码', figures.qrcodeVisitors],
    6: ['人脸识别', figures.faceVisitors],
    7: ['其他', figures.otherVisitors],
  }
  // The sum takes in every count, chosen or not. Of 50, 30 and 20 with only the first two chosen,
  // the bars say 50.00 and 30.00, not shares of 80.
  const total = Object.values(figures).reduce((sum, count) => sum + count, 0)
  // Shares are cut, not rounded: 2 of 3 gives 6666 hundredths, so "66.66". A missing or zero
  // count, or a zero total, gives the number 0 and avoids a division by zero.
  const percentOf = (count = 0): string | number =>
    count && total ? (Math.trunc((count * 10_000) / total) / 100).toFixed(2) : 0
  const chosen = chosenOf(extraParam.loginType, [1, 2, 3, 5, 6, 7]).flatMap((way) =>
    ways[way] ? [ways[way]] : [],
  )
  return dashAxisChart({
    categories: chosen.map(([name]) => name),
    grid: { top: '10%' },
    left: { axisLabel: { ...smallText, formatter: '{value}%' } },
    tip: { formatter: '{b}: {c}%' },
    series: [
      {
        ...bar(
          '',
          '#9BF396',
          chosen.map(([, count]) => percentOf(count)),
        ),
        barMaxWidth: 13,
        label: {
          show: true,
          position: 'top',
          color: '#FFF',
          fontSize: 10,
          // A true zero is the number 0 and reads "0". A tiny share is the text "0.00", which is
          // truthy, and reads "0.00%", so few can be told from none.
          formatter: ({ value }) => (value ? `${value as string}%` : '0'),
        },
      },
    ],
  })
}
