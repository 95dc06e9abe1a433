/*
 * Makes a fixed list of short lessons whose dates are counted back from the moment of the call, so
 * they keep looking recent.
 */
import type { LightLesson } from '@/api/record/lightLearning'
import { day } from '../../time.ts'

const names = [
  '三分钟学会微笑服务',
  '一张图看懂退换货',
  '听客户把话说完',
  '收银台前的十秒钟',
  '怎样记住顾客的名字',
  '雨天的门口',
  '试衣间里的三句话',
  '把抱怨写成一张便签',
  '一件衬衫叠几下',
  '早会五分钟',
  '灯光朝哪里照',
  '库存表从哪一列看起',
  '电话响了几声',
  '说“不行”之前',
  '下班前的最后一圈',
  '会员卡怎么开口',
  '孩子在店里跑',
  '排队的人看什么',
  '颜色的三种搭法',
  '尺码问两遍',
  '新同事的第一天',
  '包装纸怎么裁',
  '一句话的收尾',
]

/** What old hands have learned on the light-learning site, the latest first. */
export function createLightLessons(): (LightLesson & { startTime: number })[] {
  // Everything follows from the index. The first lesson lies 6 days back, the second 12. Indexes
  // 0, 4, 8 and so on are unfinished, at 40 percent and without credit; the others are complete.
  return names.map((name, index) => ({
    id: `light-${index + 1}`,
    name,
    linkUrl: `{origin}/demo-backend/light-learning/x/lesson?id=${index + 1}`,
    type: index % 2 ? 1 : 2,
    startTime: Date.now() - (index + 1) * 6 * day,
    totalStudyTime: 190 - index * 5,
    finishStatus: index % 4 ? 1 : 0,
    progress: index % 4 ? 100 : 40,
    courseHours: 0.1,
    credit: index % 4 ? 0.5 : 0,
  }))
}
