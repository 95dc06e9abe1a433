import type { HomeModule } from '@/api/home'
import { openScreen } from '@/commons/navigation/screens'
import { rankingOf } from '@/store/home/blockItems'
import { shownOrganization } from '@/store/home/businessHome'

/** The full list behind a block of the newest (0) or the hottest (1), ranked as the block itself. */
export function openRanking(block: HomeModule, orderBy: 0 | 1): Promise<unknown> {
  const { organizationId, type, dataRange = 0 } = rankingOf(block, shownOrganization())
  return openScreen(
    'newAndHotList',
    {},
    {
      query: {
        title: block.name,
        type,
        organization: organizationId,
        orderBy,
        dataRange: orderBy === 1 ? dataRange : undefined,
      },
    },
  )
}
