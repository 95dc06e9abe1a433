/*
 * Checks the options that the chart builders make, without drawing anything. Figures go in as the
 * platform would tell them, and the tests read axes, series, legends and tooltips back out of the
 * plain objects; formatters are called by hand, as the chart library would call them. The helpers
 * at the top make a widget and look into the loosely typed options. The last tests cover the map:
 * finding cities by name and naming its bands.
 */
import { expect, it } from 'vitest'
import type { BoardWidget } from '@/api/board'
import { courseSatisfaction, loginTerminals } from './dashEchartCake'
import { coursewareForms, timeFrameRate } from './dashEchartColumn'
import { monthlyLearning } from './dashEchartLine'
import { courseQuality } from './dashEchartMatrix'
import { getCityGeo } from './getCityGeo'
import { loginWay, monthlySumLogin } from './loginCharts'
import { shortBound } from './loginMap'
import { provinces } from './map/cities.json'
import { genseeing } from './monthCharts'
import type { Chart } from './parts'

/**
 * Without `extraParam` nothing has been chosen, so builders fall back on their usual things. A
 * `moniType` of 1 makes `timeFrameRate` show percentages.
 */
const widget = (extraParam: BoardWidget['extraParam'] = {}, moniType = 1): BoardWidget => ({
  newID: '1',
  name: 'LoginWay',
  title: '',
  extraParam,
  moniType,
})

type Axis = { data: string[]; name: string }
type Series = { name: string; data: unknown[] }
type Tip = { formatter: (touched: unknown) => HTMLElement }
const axisOf = (chart: Chart) => chart.xAxis as unknown as Axis
/**
 * `series` may be one object or a list; `flat` makes a list of either.
 */
const seriesOf = (chart: Chart) => [chart.series].flat() as unknown as Series[]
const namesOf = (chart: Chart) => seriesOf(chart).map(({ name }) => name)

it.each([
  { times: ['20240305', '20240311'], categories: ['5', '11'], name: '日' },
  { times: ['2024-03', '2024-04'], categories: ['2024-03', '2024-04'], name: '月' },
])('tells $times as $categories', ({ times, categories, name }) => {
  // Eight characters mean a day, of which only the number is kept: "20240305" becomes "5".
  // "2024-03" has seven and stays as it is.
  const chart = monthlyLearning(times.map((time) => ({ time, total: 1500 })))
  expect(axisOf(chart)).toMatchObject({ data: categories, name })
})

it('counts above 999 in whole thousands, so that no two steps read the same', () => {
  const { yAxis } = monthlyLearning([{ time: '2024-03', total: 1500 }])
  const { minInterval, axisLabel } = yAxis as unknown as {
    minInterval: number
    axisLabel: { formatter: (value: number) => string }
  }
  // With steps below 1000, both 1000 and 1500 could stand at the axis as "1k".
  expect(minInterval).toBe(1000)
  expect([999, 1000, 2000].map(axisLabel.formatter)).toEqual(['999', '1k', '2k'])
})

it('lengths of courses lose their unit, and forms of courseware keep their places', () => {
  const rates = [
    { name: '0-5分钟', value: 40 },
    { name: '60分钟以上', value: 20 },
  ]
  expect(axisOf(timeFrameRate(rates, widget())).data).toEqual(['0-5', '60+'])

  const forms = (count: number) => Array.from({ length: count }, (_, at) => ({ name: `${at}`, value: 1234 }))
  // Four digits need a left margin of 30 + 6 × (4 - 2) = 42. Five bars still get slots up to 7, so
  // they don't spread over the whole width.
  expect(coursewareForms(forms(5))).toMatchObject({ xAxis: { max: 7 }, grid: { left: 42, bottom: 26 } })
  // Ten bars are more than eight, hence the higher bottom margin; the last slot is 10 - 1 = 9.
  expect(coursewareForms(forms(10))).toMatchObject({ xAxis: { max: 9 }, grid: { bottom: 44 } })
})

it.each([
  { told: 'broadcasts', figures: { genseeNum: [{ time: '03', total: 2 }] }, series: { 场数: [2] } },
  {
    told: 'their time in minutes',
    figures: { genseeTime: [{ time: '03', total: 90 }] },
    series: { 总时长: ['1.50'] },
  },
])('tells $told where only that was chosen', ({ figures, series }) => {
  const chart = genseeing(figures)
  expect(axisOf(chart).data).toEqual(['03'])
  // Compares the whole object, so a series for the figure that wasn't given would fail here. 90
  // minutes are told as 1.50 hours.
  expect(Object.fromEntries(seriesOf(chart).map(({ name, data }) => [name, data]))).toEqual(series)
})

it('shows what an administrator has chosen, and the usual things where nobody has', () => {
  const trend = { type: 'day' as const, data: [] }
  expect(namesOf(monthlySumLogin(trend, widget()))).toEqual(['人数'])
  // What was chosen may be a number or a number as text: 2 and "5" both count.
  const statIndex = { 'statIndex-1': '', 'statIndex-2': 2, 'statIndex-5': '5' }
  expect(namesOf(monthlySumLogin(trend, widget({ statIndex })))).toEqual(['人次', 'H5登录人次'])

  const terminal = { 'terminal-1': 4, 'terminal-2': 5 }
  const rose = loginTerminals({ appIosVisitors: 3 }, widget({ terminal }))
  // A chosen terminal without a figure stays, with 0, rather than dropping out.
  expect(seriesOf(rose)[0]!.data).toEqual([
    { name: 'IOS', value: 3 },
    { name: '安卓', value: 0 },
  ])
})

it.each([
  { type: 'day' as const, date: '05', told: '5日' },
  { type: 'month' as const, date: '11', told: '11月' },
])('$date of a $type trend is $told', ({ type, date, told }) => {
  // The tooltip belongs to a whole column, so its formatter gets a list of points, and it answers
  // with an element instead of HTML text.
  const { formatter } = monthlySumLogin({ type, data: [] }, widget()).tooltip as unknown as Tip
  expect(formatter([{ name: date, seriesName: '人数', value: 7 }]).textContent).toBe(`${told}\n人数: 7`)
})

it('shares add up to no more than all', () => {
  const ways = loginWay({ accountVisitors: 1, mobileVisitors: 2, emailVisitors: 0 }, widget())
  // Cut off, not rounded: 2 of 3 is 66.66. Six equal ways rounded to 16.67 would add up to 100.02.
  expect(seriesOf(ways)[0]!.data).toEqual(['33.33', '66.66', 0, 0, 0, 0])

  const { formatter } = courseSatisfaction([1, 1, 2, 0, 0].map((value, at) => ({ name: `${at}`, value })))
    .legend as unknown as { formatter: (name: string) => string }
  // Takes away the rich text marks, so that `{name|0-1星}` is compared as `0-1星`. The names come
  // from the position of each figure, and the shares from a total of 4.
  expect(['0-1星', '2-3星', '5星'].map(formatter).map((text) => text.replace(/{\w+\||}/g, ''))).toEqual([
    '0-1星  25.00%',
    '2-3星  50.00%',
    '5星  0',
  ])
})

it('the name of a course is text, whatever stands in it', () => {
  // Noon in UTC keeps the date the same in nearly every time zone. Months count from 0, so 2 is
  // March.
  const course = { studyPersonTimeCount: 3, studyCompleteRate: '-', releaseTime: Date.UTC(2024, 2, 5, 12) }
  const chart = courseQuality([{ ...course, name: '<b>A</b>门店安全生产与消防应急' }])
  const { tooltip } = seriesOf(chart)[0] as unknown as { tooltip: Tip }
  const told = tooltip.formatter({ dataIndex: 0 })
  // No child elements: the `<b>` in the name was not read as markup.
  expect(told.children).toHaveLength(0)
  expect(told.textContent).toBe(
    '<b>A</b>门店安全生产与\n消防应急\n课程点击量: 3\n平均学习时长/课程时长: 0\n发布时间: 2024-03-05',
  )
})

it('finds cities by their short names, and passes by what it does not know', () => {
  const region = (province: string, city: string, totalVisitors: number) => ({
    province,
    city,
    totalVisitors,
  })
  const found = getCityGeo(
    [
      region('广东', '广州', 5),
      region('广东省', '深圳市', 9),
      region('北京', '北京', 7),
      region('', '哈密', 2),
      region('广东', '', 100),
      region('海外', '巴黎', 100),
    ],
    provinces,
  )!
  // The third value is the number of visitors. Full names come back whatever form was given, and
  // the order is not that of the input. A row without a province is still found by its city.
  expect(found.seriesData.map(({ name, value }) => [name, value[2]])).toEqual([
    ['北京市', 7],
    ['广州市', 5],
    ['深圳市', 9],
    ['哈密市', 2],
  ])
  // The two rows with 100 visitors were not placed, so they must not stretch the scale either.
  expect(found.minMaxData).toEqual({ min: 2, max: 9 })
  expect(getCityGeo([region('海外', '巴黎', 1)], provinces)).toBeUndefined()
})

it.each([
  { bound: 2500, told: '2.5k' },
  { bound: 567, told: '560' },
  { bound: 45, told: '40' },
  { bound: 7.5, told: '7' },
])('a band of the map up to $bound is called $told', ({ bound, told }) => {
  // Bounds are cut down, never up: 567 to tens gives 560, 7.5 to a whole number gives 7. Thousands
  // keep one decimal.
  expect(shortBound(bound)).toBe(told)
})
