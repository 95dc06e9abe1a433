import type { Category } from '@/api/categories'
import type { Company } from '../../company.ts'

/** By name; a list holds names that have nothing below them. */
type Branch = { [name: string]: Branch | string[] }

const catalogue: Branch = {
  产品知识: {
    新品手册: ['春夏系列', '秋冬系列'],
    面料与洗护: ['棉麻', '羊毛羊绒', '真丝', '羽绒', '皮革', '功能面料', '洗护标签'],
    尺码与搭配: ['女装', '男装', '童装'],
  },
  销售与服务: {
    接待顾客: ['话术', '会员', '投诉处理'],
    陈列: ['橱窗', '货架'],
    收银: ['退换货', '盘点'],
  },
  安全生产: {
    消防: ['器材', '疏散'],
    急救: [],
  },
  制度与办公: {
    人事制度: { 假期: ['年假', '病假', '婚产假'], 考勤: ['排班', '加班'] },
    办公模板: ['会议', '周报'],
  },
}

const shopFolders = ['陈列', '库存', '排班', '巡店', '活动', '设备', '消防', '合同', '照片']

/** What knowledge items are sorted by: four levels, and thousands of entries where every shop has its own. */
export function createKnowledgeCategories({ company }: { company: Company }): Category[] {
  return [...categoriesOf(catalogue), ...shopCategories(company), { id: 'k-daily', name: '门店日报' }]
}

/** Ids are the way there: "k-销售与服务-陈列". */
function categoriesOf(branch: Branch | string[], parentId?: string): Category[] {
  const names = Array.isArray(branch) ? branch : Object.keys(branch)
  return names.flatMap((name) => {
    const id = `${parentId ?? 'k'}-${name}`
    return [{ id, name, parentId }, ...categoriesOf(Array.isArray(branch) ? [] : branch[name]!, id)]
  })
}

function shopCategories({ organizations, organization }: Company): Category[] {
  const parentId = 'k-shops'
  const regions = organizations.filter((one) => one.parentId === organization.id && /^region/.test(one.id))
  const below = (id: string): { id: string; name: string }[] =>
    organizations.filter((one) => one.parentId === id)
  const cities = regions.flatMap(({ id }) => below(id))
  return [
    { id: parentId, name: '各地门店' },
    ...cities.flatMap((city) => [
      { id: `k-${city.id}`, name: city.name, parentId },
      ...below(city.id).flatMap((shop) => [
        { id: `k-${shop.id}`, name: shop.name, parentId: `k-${city.id}` },
        ...shopFolders.map((name, at) => ({ id: `k-${shop.id}-${at}`, name, parentId: `k-${shop.id}` })),
      ]),
    ]),
  ]
}

/** A category with all those below it. */
export function withThoseBelow(categories: readonly Category[], id: string): Set<string> {
  const found = new Set([id])
  // Those above stand before those below.
  for (const category of categories) if (found.has(category.parentId ?? '')) found.add(category.id)
  return found
}
