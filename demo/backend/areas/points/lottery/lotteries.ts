/*
 * Makes up three lotteries with the same twelve cells: one that is open, one that is over and one
 * that is still to begin. Their dates are counted from the moment of creation, so this holds
 * whenever the demo starts. Each `Row` becomes a prize whose cell number is its place in the list,
 * counted from 1.
 */
import type { LotteryInfo, Prize, PrizeType } from '@/api/points/lottery'
import { day, hour } from '../../../time.ts'
import { prizePath } from './prizes.ts'

export type DemoPrize = Prize & {
  id: string
  /** Missing: nothing is won. */
  prizeType?: PrizeType
  integral?: number
  /** How often it is drawn. */
  weight: number
}

export type DemoLottery = Pick<
  LotteryInfo,
  'id' | 'name' | 'integral' | 'lotteryTactic' | 'beginTime' | 'endTime'
> & { prizes: DemoPrize[]; /** How often each member draws for nothing. */ free: number; notice: string }

/**
 * `won` is a number of points or 'goods' for a thing; without it the cell is a blank.
 */
type Row = [picture: string, name: string, weight: number, won?: number | 'goods']

/**
 * Stands in three cells, so 3 * 14 = 42 of the total weight of 96 are blanks.
 */
const nothing: Row = ['clover', '谢谢参与', 14]
const points = (count: number, weight: number): Row => [`points-${count}`, `${count}积分`, weight, count]

/** By their cells, clockwise from the upper left. */
const prizes: Row[] = [
  points(10, 14),
  ['cup', '学堂保温杯', 2, 'goods'],
  nothing,
  points(20, 10),
  ['umbrella', '晴雨两用伞', 3, 'goods'],
  points(50, 5),
  nothing,
  ['headphones', '降噪蓝牙耳机', 1, 'goods'],
  points(10, 14),
  ['bag', '学堂帆布包', 4, 'goods'],
  nothing,
  points(200, 1),
]

export function createLotteries(): DemoLottery[] {
  const now = Date.now()
  // `from` and `to` are offsets from now. For a blank, `won` is `undefined` and spreading it adds
  // nothing, so `prizeType` stays missing, which is how the draw knows a blank.
  const lottery = (id: string, name: string, from: number, to: number): DemoLottery => ({
    id: `lottery-${id}`,
    name,
    beginTime: now + from,
    endTime: now + to,
    integral: 50,
    lotteryTactic: 1,
    free: 1,
    notice: notice(name),
    prizes: prizes.map(([picture, name, weight, won], at) => ({
      id: `prize-${id}-${at + 1}`,
      order: at + 1,
      name,
      imgPath: prizePath(picture),
      weight,
      ...(won === 'goods' ? { prizeType: 1 } : won && { prizeType: 0, integral: won }),
    })),
  })
  // The order matters: the past wins of members are taken from the second one by its index.
  return [
    lottery('spring', '新春学习抽奖', -3 * day, 30 * day),
    lottery('autumn', '秋季学习抽奖', -90 * day, -30 * day),
    lottery('soon', '服务之星抽奖', 6 * hour, 7 * day),
  ]
}

/**
 * The one free draw and the 50 points are written out in the text and must be changed together
 * with `free` and `integral` above.
 */
const notice = (name: string): string => `<h3>${name}怎么玩</h3>
<p>每人有一次免费抽奖机会，用完后每次消耗<strong>50积分</strong>。学完一门课程就能再得积分。</p>
<ol><li>点击中间的按钮开始抽奖，灯停在哪一格，就得到哪一格的奖品。</li>
<li>抽中的积分，点“立即兑换”后马上到账。</li>
<li>抽中的实物，请填写收货地址，人力资源部审核后三个工作日内寄出。</li>
<li>活动结束后三十天内没有兑换的奖品视为放弃。</li></ol>
<p>奖品以实物为准，不折换现金。有疑问请联系人力资源部。</p>`
