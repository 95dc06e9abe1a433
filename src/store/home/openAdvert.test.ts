import { beforeEach, expect, it, vi } from 'vitest'
import { entrances } from '@/api/entrances'
import type { Advert } from '@/api/home'
import { openPath, openScreen } from '@/commons/navigation/screens'
import { startPlugin } from '@/commons/plugin'
import { openItem } from '@/store/openItem'
import { openAdvert } from './openAdvert'

vi.mock('@/commons/navigation/screens')
vi.mock('@/store/openItem')
vi.mock('@/commons/plugin', async (original) => ({ ...(await original<object>()), startPlugin: vi.fn() }))
const session = vi.hoisted(() => ({ token: '' }))
vi.mock('@/commons/request', async (original) => ({
  ...(await original()),
  accessToken: () => session.token,
}))

const advertOf = (linkType: number, linkAddress?: string): Advert => ({
  id: 'advert',
  title: 'Title',
  linkType,
  linkAddress,
  businessId: 'subject',
})

beforeEach(() => {
  vi.clearAllMocks()
  session.token = 'my-token'
})

it.each([
  { advert: advertOf(1, '/study/course/detail/c1'), opens: { kind: 'course', id: 'c1', entrance: 5 } },
  { advert: advertOf(2, '/gensee/exam-detail/l1'), opens: { kind: 'live', id: 'l1' } },
  { advert: advertOf(2, '/exam/answer-paper/e1'), opens: { kind: 'exam', id: 'e1' } },
  { advert: advertOf(2, '/train/class-detail/k1'), opens: { kind: 'class', id: 'k1' } },
  { advert: advertOf(3, '/study/subject/detail/other'), opens: { kind: 'subject', id: 'subject' } },
  { advert: advertOf(9, '/lottery/w1'), opens: { kind: 'lottery', id: 'w1', moduleType: '1' } },
])(
  'an advert of type $advert.linkType for $advert.linkAddress opens $opens.kind',
  async ({ advert, opens }) => {
    await openAdvert(advert, entrances.bigBanner)
    expect(openItem).toHaveBeenCalledExactlyOnceWith(opens)
  },
)

it.each([advertOf(1), advertOf(6, '/somewhere')])(
  'an advert without a target opens nothing',
  async (advert) => {
    await openAdvert(advert, entrances.bigBanner)
    for (const open of [openItem, openPath, openScreen]) expect(open).not.toHaveBeenCalled()
  },
)

it('a visitor signs in first where the page asks who comes, and only there', async () => {
  session.token = ''
  vi.stubEnv('VITE_LIGHT_LEARNING_SITE', 'light.example')
  const open = (address: string): Promise<unknown> => openAdvert(advertOf(4, address), entrances.bigBanner)
  await open('https://partner.example/offer')
  expect(startPlugin).toHaveBeenCalledOnce()
  expect(openPath).not.toHaveBeenCalled()

  const asking = [`${location.origin}/resource-auth/third-party/h5?token={token}`, 'https://light.example/x']
  for (const address of asking) {
    vi.clearAllMocks()
    await open(address)
    expect(startPlugin).not.toHaveBeenCalled()
    expect(openPath).toHaveBeenCalledExactlyOnceWith('/login', { query: { redirect: '/home' } })
  }
  vi.unstubAllEnvs()
})

it('only the platform and its partners get the learner’s token', async () => {
  const page = 'resource-auth/third-party/h5?token='
  const opened = async (site: string, entrance: 5 | 6): Promise<unknown> => {
    await openAdvert(advertOf(4, `${site}/${page}{token}`), entrance)
    return vi.mocked(startPlugin).mock.lastCall?.[1]?.params
  }
  const own = location.origin
  expect(await opened(own, entrances.bigBanner)).toEqual([`${own}/${page}my-token`, ''])
  expect(await opened(own, entrances.smallBanner)).toEqual([`${own}/${page}{token}`, 'Title'])
  const other = 'https://other.example'
  expect(await opened(other, entrances.bigBanner)).toEqual([`${other}/${page}{token}`, ''])
})
