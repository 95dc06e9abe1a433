/*
 * Builds a fixed list of people from one string of names and deals them out to the teams in turn,
 * the fifth person starting over with the first team.
 */
import type { Subordinate } from '@/api/centre/subordinates'

const names =
  '许嘉禾 沈一鸣 欧阳静怡 高远 唐小满 罗文博 张雨桐 张伟 陆子昂 夏知秋 方晓 蒋天佑 温书禾 程一诺 邱悦 石磊 白露 江映雪 司徒慧敏 韩冬 傅承宇 孟庭 叶舟 汤圆圆 褚明哲'

const teams = ['上海门店组', '杭州门店组', '热线服务组', '安全生产部']

/** Who reports to a member that leads people. */
export const subordinates: Subordinate[] = names.split(' ').map((memberName, index) => ({
  id: `subordinate-${index + 1}`,
  memberName,
  organizationName: teams[index % teams.length],
}))
