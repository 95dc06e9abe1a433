/*
 * Builds the mall's 25 notices, the first three from written texts and the rest from one template.
 * Their times are counted back from the moment of the call, so the newest is four hours old
 * whenever the list is built.
 */
import type { MallNoticeDetails } from '@/api/points/mall'
import { bannerPath } from '../../../banners.ts'
import { day, hour } from '../../../time.ts'

const told: [title: string, summary: string, content: string][] = [
  [
    '新年兑换周：全场多送一件',
    '1 月 4 日至 10 日，兑换任意两件商品，随单附赠一份茶饮。',
    `<p>活动期间，兑换<strong>任意两件</strong>商品，我们会在包裹里放一份茉莉花茶。</p><p><img src="${bannerPath('season', false)}" width="960"></p><p>赠品数量有限，送完为止。商品请到<a href="/app/#/integral-mall/detail/goods-cup">积分商城</a>挑选。</p>`,
  ],
  ['上海前台自提点时间调整', '', '<p>即日起，上海前台的取货时间为工作日 9:00 至 18:30。</p>'],
  ['春节期间发货安排', '除夕前三天停止发货，初七恢复。', '<p>节前的订单会在 1 月 25 日前全部寄出。</p>'],
]

/** What the mall has to say, the newest first. */
export function createMallNotices(): (MallNoticeDetails & { id: string })[] {
  return Array.from({ length: 25 }, (_, place) => {
    // Places 0 to 2 have a text of their own; from place 3 on the number counts down from 22 to 1.
    const [title, summary, content] = told[place] ?? [
      `第 ${25 - place} 期上新预告`,
      '',
      '<p>本周五上午十点上架，先到先得。</p>',
    ]
    return {
      id: `mall-notice-${place + 1}`,
      title,
      summary,
      content,
      publisher: '行政部 · 积分商城',
      publishTime: Date.now() - place * 6 * day - 4 * hour,
    }
  })
}
