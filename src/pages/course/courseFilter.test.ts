import { expect, it } from 'vitest'
import { filterOf, filterTabs, noChoices, type CourseChoices } from './courseFilter'

const lumera = { id: 'lumera', name: 'Lumera商贸有限公司', shortName: 'Lumera商贸' }
const fire = { id: 'fire', name: '消防' }
const basics = { id: 'basics', name: '消防基础' }
const sales = { id: 'sales', name: '销售与服务' }

it.each<{ chosen: Partial<CourseChoices>; asks: object; tab: number; says: string }>([
  { chosen: {}, asks: { companyType: '', companyId: '', categoryId: '' }, tab: 0, says: '课程归属' },
  { chosen: { owner: '0' }, asks: { companyType: '0' }, tab: 0, says: '课程归属' },
  { chosen: { owner: '2' }, asks: { companyType: '2' }, tab: 0, says: '本公司' },
  { chosen: { company: lumera }, asks: { companyId: 'lumera', categoryId: '' }, tab: 1, says: 'Lumera商贸' },
  {
    chosen: { company: { id: 'other', name: 'otherCourse' } },
    asks: { companyId: 'other', categoryId: undefined },
    tab: 1,
    says: '其他课程',
  },
  {
    chosen: { company: lumera, category: fire },
    asks: { companyId: 'lumera', categoryId: 'fire' },
    tab: 1,
    says: '消防',
  },
  {
    chosen: { company: lumera, category: fire, lastCategory: basics },
    asks: { companyId: '', categoryId: 'basics' },
    tab: 1,
    says: '消防基础',
  },
  { chosen: { order: 1 }, asks: { orderBy: 1 }, tab: 2, says: '最热' },
  { chosen: { topicType: sales }, asks: { topicTypeId: 'sales', topicId: '' }, tab: 3, says: '销售与服务' },
])('a list of $says asks for $asks', ({ chosen, asks, tab, says }) => {
  const choices = { ...noChoices(), ...chosen }
  expect(filterOf(choices)).toMatchObject(asks)
  expect(filterTabs(choices)[tab]?.label).toBe(says)
})
