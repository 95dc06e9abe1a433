import type { Region } from '@/api/boardFigures'
import { getCityGeo, type CityPoint, type Province } from './getCityGeo'
import { lines, tip, type Chart } from './parts'

/** China with a point for every city that people have signed in from. */
export function loginMap(regions: Region[], provinces: Province[]): Chart {
  const { seriesData, minMaxData } = getCityGeo(regions, provinces) ?? {
    seriesData: [],
    minMaxData: { min: 0, max: 1000 },
  }
  const points = {
    type: 'scatter' as const,
    coordinateSystem: 'geo' as const,
    // On a sheet of their own: while they grow, the map needn't be drawn again.
    zlevel: 1,
    // The busiest lie on top.
    data: [...seriesData].sort((one, other) => one.value[2] - other.value[2]),
  }
  return {
    animationDuration: 1000,
    animationEasing: 'cubicInOut',
    animationDurationUpdate: 1000,
    animationEasingUpdate: 'cubicInOut',
    geo: {
      map: 'china',
      left: '5%',
      right: '5%',
      top: '5%',
      bottom: '12%',
      // Two fingers make it larger; one scrolls the page.
      roam: 'scale',
      scaleLimit: { min: 1, max: 8 },
      label: { show: false },
      // Only cities tell something. Without any words, the last one's go.
      tooltip: { formatter: () => '' },
      itemStyle: { areaColor: '#0040b6', borderColor: '#84a3dd', borderWidth: 1 },
      emphasis: { label: { show: false }, itemStyle: { areaColor: '#034fdb' } },
    },
    visualMap: {
      type: 'piecewise',
      seriesIndex: 0,
      ...minMaxData,
      // A single city is the most, not the least.
      ...(minMaxData.min === minMaxData.max && { min: 0 }),
      inRange: { color: ['#50a3ba', '#eac736', '#d94e5d'] },
      orient: 'horizontal',
      left: 'center',
      bottom: 5,
      itemWidth: 8,
      itemHeight: 8,
      textGap: 5,
      // Five bands of a million and more would be wider than the map.
      ...(minMaxData.max < 1_000_000
        ? { textStyle: { color: '#fff', fontSize: 12 } }
        : { textStyle: { color: '#fff', fontSize: 10 }, itemGap: 4 }),
      formatter: (_from, to) => shortBound(Number(to)),
    },
    tooltip: tip,
    series: [
      {
        ...points,
        name: '访问次数',
        symbolSize: 5,
        // Blue on blue would be lost.
        itemStyle: { borderColor: '#fff', borderWidth: 0.5 },
        silent: true,
      },
      // The points are too small for a finger: it finds these around them.
      {
        ...points,
        animation: false,
        symbolSize: 28,
        itemStyle: { color: 'transparent' },
        tooltip: {
          formatter: (touched) => {
            const { name, value } = touched as unknown as CityPoint
            return lines(`${name}:${value[2]}`)
          },
        },
        emphasis: { label: { show: true, position: 'right', distance: -4, formatter: '{b}', color: '#fff' } },
      },
    ],
  }
}

/** The upper end of a band of the colour scale, short enough for five in a row. */
export function shortBound(bound: number): string {
  if (bound > 999) return `${(bound / 1000).toFixed(1)}k`
  return String(bound < 10 ? Math.trunc(bound) : Math.trunc(bound / 10) * 10)
}
