import type { Company, DemoMember } from '../../company.ts'

export type City = { province: string; city: string }

/** Where the firm has people, by province. */
const provinces: Record<string, string> = {
  上海市: '上海',
  浙江省: '杭州 宁波',
  北京市: '北京',
  天津市: '天津',
  河北省: '石家庄 保定',
  山西省: '太原',
  内蒙古自治区: '呼和浩特',
  江苏省: '南京 苏州',
  安徽省: '合肥',
  山东省: '济南 青岛',
  福建省: '福州',
  江西省: '南昌',
  广东省: '广州 深圳 佛山',
  广西壮族自治区: '南宁',
  海南省: '海口',
  湖北省: '武汉 宜昌',
  湖南省: '长沙',
  河南省: '郑州 洛阳',
  四川省: '成都',
  重庆市: '重庆',
  云南省: '昆明',
  贵州省: '贵阳',
  陕西省: '西安',
  甘肃省: '兰州',
  新疆维吾尔自治区: '乌鲁木齐',
}

export const cities: City[] = Object.entries(provinces).flatMap(([province, names]) =>
  names.split(' ').map((city) => ({ province, city })),
)

/** Shops lie below their city, teams bear its name; everybody else works at the head office. */
export function cityOf({ organizations }: Company, { organization }: DemoMember): City {
  const names: string[] = []
  let id: string | undefined = organization?.id
  while (id) {
    const node = organizations.find((one) => one.id === id)
    names.push(node?.name ?? '')
    id = node?.parentId
  }
  return cities.find(({ city }) => names.some((name) => name.startsWith(city))) ?? cities[0]!
}
