/*
 * Describes the designed home of a business unit as a canvas in one language. The blocks are
 * written once with both wordings, a picker function chooses the wording, and each block is then
 * wrapped under a key made from its position.
 */
import type { CanvasBlock } from '@/api/businessHome'

/** How the shops' business unit has designed its home. What a block shows comes from modules of the firm's own home. */
const blocksIn = (say: (chinese: string, english: string) => string): CanvasBlock[] => [
  { name: 'BigBanner', extraParam: { moduleUniqeId: 'home-sales-1' } },
  {
    name: 'quickNav',
    extraParam: {
      regionCode: JSON.stringify([
        { code: 'course', name: say('课程', 'Courses') },
        { code: 'special', name: say('专题', 'Paths') },
        { code: 'news', name: say('门店快讯', 'Store news') },
        { code: 'practice', name: say('练习', 'Practice') },
      ]),
    },
  },
  {
    name: 'custom',
    extraParam: { name: say('门店必备', 'Store essentials'), appStyle: '1', moduleUniqeId: 'home-firm-3' },
  },
  {
    name: 'latestHottest',
    secondCode: 'home_app_rank_hottest',
    extraParam: { name: say('门店都在学', 'Popular in our stores'), style: '2', dataSource: 2 },
  },
  {
    name: 'rank',
    secondCode: 'home_app_rank_topic',
    extraParam: { name: say('门店话题', 'Store topics'), dataSource: 1 },
  },
  { name: 'guess', alias: say('猜你喜欢', 'You may like') },
  { name: 'news', alias: say('门店快讯', 'Store news'), extraParam: { appStyle: '3' } },
  { name: 'weather', alias: say('天气', 'Weather') },
]

/** `language` is 0 for Chinese, 1 for English. */
export function storesCanvas(language: 0 | 1) {
  // The two wordings arrive as a pair, Chinese first, so `language` serves directly as the index.
  const blocks = blocksIn((...words) => words[language])
  // The nulls come first and the block is spread over them, so every entry has all three keys:
  // 'block-0' keeps its `extraParam`, while `secondCode` and `alias` stay null.
  return {
    listApp: [
      {
        cubeLayout: {
          renderList: blocks.map((block, index) => ({
            [`block-${index}`]: { secondCode: null, alias: null, extraParam: null, ...block },
          })),
        },
      },
    ],
  }
}
