import type { Region } from '@/api/boardFigures'

export type Province = { name: string; children: { name: string; log: number; lat: number }[] }

/** A city's name with its longitude, latitude and visitors. */
export type CityPoint = { name: string; value: [number, number, number] }
type CityGeo = {
  seriesData: CityPoint[]
  /** The fewest and the most visitors of a city. */
  minMaxData: { min: number; max: number }
}

/** Where visitors have come from, on the map. Undefined: from no place that the map knows. */
export function getCityGeo(regions: Region[], provinces: Province[]): CityGeo | undefined {
  const seriesData = provinces.flatMap(({ name, children }) =>
    regions
      .filter(({ province }) => name.includes(province ?? ''))
      .flatMap(({ city, totalVisitors }): CityPoint[] => {
        const place = city && children.find((child) => child.name.includes(city))
        return place ? [{ name: place.name, value: [place.log, place.lat, totalVisitors] }] : []
      }),
  )
  if (!seriesData.length) return undefined
  const visitors = seriesData.map(({ value }) => value[2])
  return { seriesData, minMaxData: { min: Math.min(...visitors), max: Math.max(...visitors) } }
}
