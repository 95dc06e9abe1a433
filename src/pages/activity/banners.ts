/*
 * Loads the activity banners and opens what they lead to. The banners and the study configuration
 * are fetched side by side; then the things behind the banners are looked up by kind, and what is
 * found in time overrides the banner's own cover and address. `gotoBanner` takes such a finished
 * banner and turns its numeric type into the kind that `openItem` expects.
 */
import { fetchActivityBanners, type ActivityBanner, type BannerType } from '@/api/activity'
import { fetchSummaries, type Summary, type SummaryKind } from '@/api/summaries'
import { atMost } from '@/commons/time/wait'
import { openItem } from '@/store/openItem'
import { studyConfigSoon } from './studyConfig'

/** Their pictures stand with the things they lead to. Nobody waits long for one: its drawing serves, too. */
const coverMilliseconds = 1000

export async function getActivityBannerAction(): Promise<ActivityBanner[]> {
  const [banners, { platform }] = await Promise.all([fetchActivityBanners(), studyConfigSoon()])
  const found = new Map<string, Summary>()
  // The type belongs to the key, as things of different kinds might share an id: a broadcast gets
  // "2 live-service".
  const keyOf = (type: BannerType, id: string): string => `${type} ${id}`

  async function lookUp(type: BannerType, kind: SummaryKind): Promise<void> {
    const ids = banners.filter((banner) => banner.type === type).map(({ targetId }) => targetId)
    if (!ids.length) return
    for (const record of await fetchSummaries(kind, ids)) found.set(keyOf(type, record.id), record)
  }
  const lookUps = [lookUp(1, 'class'), lookUp(2, 'live'), ...(platform === '1' ? [] : [lookUp(6, 'outside')])]
  // Each look-up fills `found` by itself and `allSettled` swallows failures, so one that fails or
  // is late doesn't cost the others their pictures. Records that arrive after the wait are not
  // used, as the map has been read by then.
  await atMost(coverMilliseconds, Promise.allSettled(lookUps))
  return banners.map((banner) => {
    const record = found.get(keyOf(banner.type, banner.targetId))
    return { ...banner, coverId: record?.coverPath ?? banner.coverId, url: record?.url ?? banner.url }
  })
}

/**
 * A type without a line here, such as 5, opens nothing and raises no error.
 */
export async function gotoBanner({ type, targetId: id, url = '' }: ActivityBanner): Promise<void> {
  if (type === 1) await openItem({ kind: 'class', id })
  if (type === 2) await openItem({ kind: 'live', id })
  if (type === 3) await openItem({ kind: 'exam', id })
  if (type === 4) await openItem({ kind: 'research', id })
  if (type === 6) await openItem({ kind: 'outsideActivity', id, url, getsSession: true })
}
