import { inPath } from '@/commons/address/inPath'
import { platformJson } from '@/commons/platformJson'
import { request } from '@/commons/request'

const paths = {
  config: (id: string) => `api/v1/system/business-home-config/${inPath(id)}`,
  translations: 'api/v1/system/home-config/findByParentId',
  canvas: (id: string) => `api/v1/canvas/canvas/${inPath(id)}`,
}

/** The home of a business unit in English: a home of its own. Missing where there is none. */
export async function fetchEnglishHomeId(homeConfigId: string): Promise<string | undefined> {
  const translations = await request.list<{ id: string }>(paths.translations, { homeConfigId })
  return translations[0]?.id
}

/** A block as the platform's page designer keeps it. */
export type CanvasBlock = {
  /** "quickNav", "BigBanner", "smallBanner", "custom", "guess", "rank", "lecturer", "news" or "latestHottest". */
  name: string
  /** What a ranking ranks: "home_app_rank_topic", say. */
  secondCode?: string
  alias?: string
  extraParam?: CanvasSettings
}

export type CanvasSettings = {
  name?: string
  /** The module that holds the block's content. */
  moduleUniqeId?: string
  regionCode?: string
  appStyle?: string | number
  style?: string | number
  type?: string | number
  dataRange?: number
  dataSource?: number
  linkState?: string | number
  linkAddress?: string
}

/** Its blocks in their order; none where nothing was designed. Rejects when the design can't be read. */
export async function fetchCanvas(homeConfigId: string): Promise<CanvasBlock[]> {
  const config = await request.get<{ pcCanvasJson?: string }>(paths.config(homeConfigId))
  if (!config?.pcCanvasJson) return []
  const canvas = await request.get<{ containers?: string }>(paths.canvas(config.pcCanvasJson))
  const design = platformJson<{
    listApp?: { cubeLayout?: { renderList?: Record<string, CanvasBlock>[] } }[]
  }>(canvas?.containers ?? '{}')
  return (design.listApp?.[0]?.cubeLayout?.renderList ?? []).flatMap((entry) => Object.values(entry))
}
