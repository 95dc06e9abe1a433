import type { Chart } from './parts'

/** Lets a chart tell its title and its figures to those who don't see it. */
export function spoken(chart: Chart, title: string): Chart {
  const words = { prefix: '', withName: '{seriesName}：', withoutName: '' }
  // On a map and among points, a second series only helps to see or to touch the first.
  const maxCount = chart.visualMap ? 1 : 10
  return {
    ...chart,
    aria: {
      enabled: true,
      label: {
        general: { withoutTitle: `${title}：` },
        series: { maxCount, single: words, multiple: { ...words, separator: { middle: '；', end: '' } } },
        data: {
          maxCount: 31,
          allData: '',
          partialData: '',
          withName: '{name} {value}',
          withoutName: '{value}',
          excludeDimensionId: placesIn(chart),
        },
      },
    },
  }
}

/** Values that only say where something stands: longitude and latitude, the number of a category, the rest of a pile. */
function placesIn({ geo, xAxis, visualMap }: Chart): number[] {
  if (geo) return [0, 1]
  return xAxis && !visualMap ? [0, 2, 3] : []
}
