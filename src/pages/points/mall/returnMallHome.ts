import { openScreen } from '@/commons/navigation/screens'
import { readJson } from '@/commons/storage'

/** How the learner has come into the mall for the first time: as a page, or as a tab of the home page. */
export const mallIndexKey = 'mallIndex'

const homes = ['integral-mall-index', 'home-integralMall'] as const
type Entrance = { name: (typeof homes)[number]; query?: Record<string, string> }

/** There again, in place of the present screen. */
export async function returnMallHome(): Promise<void> {
  const usual: Entrance = { name: 'integral-mall-index', query: { comefrom: 'orderResult', icon: 'true' } }
  const entered = readJson<Entrance>(mallIndexKey)
  const { name, query } = entered && homes.includes(entered.name) ? entered : usual
  await openScreen(name, {}, { query, replace: true })
}
