import { expect, it } from 'vitest'
import { useDemoBackend } from '../../../tests/demoBackend'
import { activeExpert, expertList, getGroomExpertNumberUrl, getMySubscribe } from './experts'

const { backend, signInColleague } = useDemoBackend()

it.each([
  { path: 'active-experts', list: () => activeExpert(10) },
  { path: 'expert/recommends', list: () => getGroomExpertNumberUrl(9) },
  {
    path: 'expert-page-merge',
    list: async () => (await expertList({ page: 1, pageSize: 10, topicTypeId: '' })).items,
  },
  { path: 'my-subscription', list: async () => (await getMySubscribe({ page: 1, pageSize: 10 })).items },
])('$path leaves out experts who have left the firm', async ({ path, list }) => {
  signInColleague()
  const experts = [
    { id: 'gone', member: null },
    { id: 'here', member: { id: 'colleague-1', fullName: '吴海峰' } },
  ]
  const isPage = !/active|recommends/.test(path)
  backend().controls.trouble({
    path,
    body: JSON.stringify(isPage ? { items: experts, recordCount: 2 } : experts),
  })
  expect((await list()).map(({ id }) => id)).toEqual(['here'])
})
