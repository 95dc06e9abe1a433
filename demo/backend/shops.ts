/*
 * Builds the shop tree below a firm as one flat list in which each entry names its parent: regions
 * hang under the given firm, cities under regions, shops under cities. Ids are positions counted
 * from 1, so `region-1-1-1` is 人民路店 in 北京, and reordering names would move the ids that `staff.ts`
 * relies on.
 */
import type { DemoOrganization } from './company.ts'

const regions = {
  华北门店: ['北京', '天津', '石家庄', '太原', '呼和浩特', '保定'],
  华东门店: ['南京', '苏州', '宁波', '合肥', '济南', '青岛', '福州', '南昌'],
  华南门店: ['广州', '深圳', '佛山', '南宁', '海口'],
  华中门店: ['武汉', '长沙', '郑州', '洛阳', '宜昌'],
  西部门店: ['成都', '重庆', '昆明', '贵阳', '西安', '兰州', '乌鲁木齐'],
}
const shops = [
  '人民路店',
  '中山路店',
  '解放路店',
  '火车站店',
  '大学城店',
  '体育中心店',
  '滨江新区国际会展中心二期店',
]

/** The firm's shops by region and city: hundreds, as a real firm has them. */
export function shopsOf(firmId: string): DemoOrganization[] {
  return Object.entries(regions).flatMap(([name, cities], index) => {
    const region = node(`region-${index + 1}`, name, firmId)
    const inRegion = below(region, cities)
    // Parents come before their children. The 31 cities with seven shops each make 217 shops.
    return [region, ...inRegion, ...inRegion.flatMap((city) => below(city, shops))]
  })
}

function below(parent: DemoOrganization, names: string[]): DemoOrganization[] {
  return names.map((name, index) => node(`${parent.id}-${index + 1}`, name, parent.id))
}

function node(id: string, name: string, parentId: string): DemoOrganization {
  return { id, name, code: id, parentId }
}
