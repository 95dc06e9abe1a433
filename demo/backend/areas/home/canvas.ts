import type { CanvasBlock } from '@/api/businessHome'

/** How the shops' business unit has designed its home. What a block shows comes from modules of the firm's own home. */
const blocks: CanvasBlock[] = [
  { name: 'BigBanner', extraParam: { moduleUniqeId: 'home-sales-1' } },
  {
    name: 'quickNav',
    extraParam: {
      regionCode: JSON.stringify([
        { code: 'course', name: '课程' },
        { code: 'special', name: '专题' },
        { code: 'news', name: '门店快讯' },
        { code: 'practice', name: '练习' },
      ]),
    },
  },
  { name: 'custom', extraParam: { name: '门店必备', appStyle: '1', moduleUniqeId: 'home-firm-3' } },
  {
    name: 'latestHottest',
    secondCode: 'home_app_rank_hottest',
    extraParam: { name: '门店都在学', style: '2', dataSource: 2 },
  },
  { name: 'rank', secondCode: 'home_app_rank_topic', extraParam: { name: '门店话题', dataSource: 1 } },
  { name: 'news', alias: '门店快讯', extraParam: { appStyle: '3' } },
  { name: 'weather', alias: '天气' },
]

export const storesCanvas = {
  listApp: [{ cubeLayout: { renderList: blocks.map((block, index) => ({ [`block-${index}`]: block })) } }],
}
