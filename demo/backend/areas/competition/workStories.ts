/*
 * Holds the works of four competitions and turns them into two lookups: the stories by the
 * competition's id, and each work's scene by its own id. Everything is built once, when the module
 * loads, so the lists have to stand above the exports. A work's place in its list counts: place
 * plus one is the seed kept with its scene, and createWorks draws with the same number. Moving a
 * story therefore changes its seed, its hand-in time and its view and praise counts.
 */
import type { ProcessWorks } from '@/api/competition/works'
import type { WorkFileType } from '@/api/files'
import type { Colour, ThingDrawn } from '../points/mall/drawings.ts'
import type { Moment, Scene } from './pictures.ts'

/** What the demo tells of a work. */
type WorkStory = {
  /**
   * Has to be unique over all four lists, since scenesOfWorks keeps one scene for an id and the
   * last one would win. createWorks also builds the file's id, the cover's path and the entries'
   * ids from it, and finds the text of a printed paper under it.
   */
  id: string
  /**
   * Becomes the file name with .svg when no `file` is given, and the title of a printed paper,
   * where it breaks after twelve signs. Its length also goes into the view and praise counts, so a
   * new name changes those.
   */
  name: string
  /**
   * createWorks asks the company for the member of this name, so it has to be written as it is
   * there. One name may stand in several lists.
   */
  author: string
  /** Of the competition's categories, from 1. */
  type: number
  /**
   * The work's picture, and the handed-in file as well when `file` is missing: then createWorks
   * draws it and stores it as an SVG.
   */
  scene: Scene
  says?: string
  /** Without one, the picture itself was handed in. `like`: the demo file that it shows; papers are printed. */
  file?: [type: WorkFileType, like: string, name: string]
  isRecommended?: boolean
  /** Where it ended: out after the first stage, or with a prize. */
  isOut?: boolean
  /**
   * One of the prize ids of the same competition. It shows only in an entry whose stage is both
   * over and the last one; an id that isn't among the prizes leaves that entry without one.
   */
  prizeId?: string
  /**
   * Counts as 1 when left out. With another value the work stays in the first stage and gets no
   * total score, and its result is 2 once that stage is over, unless it is also the last one.
   */
  review?: ProcessWorks['review']
  /**
   * Copied with the review into each entry of the work.
   */
  note?: string
}

/**
 * Each thing is a pair of a drawing and its colour, as in paper below. All but the last are handed
 * in as the drawn picture; the last one names a film and keeps its scene as the picture. Places
 * count from 0, so the first story has seed 1 and comes five hours after the start, the second has
 * seed 2 and comes after sixteen, provided the competition began long enough ago.
 */
const windows: WorkStory[] = [
  {
    id: 'works-autumn',
    name: '一片叶子掉进店里',
    author: '苏曼',
    type: 1,
    isRecommended: true,
    says: '<p>叶子是孩子们在公园捡的，压平以后用鱼线挂起来，花费 0 元。</p><p>主角只有一个：中间那条毯子。</p><p>上周六下午，我站在对面数了二十分钟：37 个人停下来，11 个人进了店。</p>',
    scene: {
      kind: 'window',
      shape: 'upright',
      wall: ['#f7d9a8', '#e99a5b'],
      motif: 'leaves',
      things: [
        ['cushion', 5],
        ['blanket', 1],
        ['candle', 2],
      ],
    },
  },
  {
    id: 'works-lanterns',
    name: '月亮出来之前',
    author: '杜若飞',
    type: 2,
    says: '<p>中秋橱窗。灯笼是真的会亮，六点以后最好看。</p>',
    scene: {
      kind: 'window',
      shape: 'wide',
      wall: ['#3b2350', '#a9403f'],
      motif: 'lanterns',
      things: [
        ['tin', 5],
        ['teapot', 7],
        ['giftbox', 1],
        ['glass', 6],
      ],
      words: '团 圆',
    },
  },
  {
    id: 'works-rain',
    name: '下雨天也想出门',
    author: '郑一诺',
    type: 1,
    scene: {
      kind: 'window',
      shape: 'square',
      wall: ['#8fc4e8', '#dff2fb'],
      motif: 'clouds',
      things: [
        ['umbrella', 5],
        ['shoes', 7],
        ['tote', 0],
      ],
    },
  },
  {
    id: 'works-kids',
    name: '小朋友的高度',
    author: '任可心',
    type: 3,
    isRecommended: true,
    says: '<p>我蹲下来布置的。所有东西都在一米以下，家长拍照的时候也会蹲下来。</p>',
    scene: {
      kind: 'window',
      shape: 'wide',
      wall: ['#ffe08a', '#ffb36b'],
      motif: 'flags',
      things: [
        ['backpack', 3],
        ['ball', 7],
        ['cap', 0],
        ['socks', 2],
        ['cake', 3],
      ],
    },
  },
  {
    id: 'works-snow',
    name: '第一场雪提前到店',
    author: '姚振东',
    type: 2,
    scene: {
      kind: 'window',
      shape: 'upright',
      wall: ['#32598f', '#a8cdea'],
      motif: 'snow',
      things: [
        ['gloves', 7],
        ['mug', 7],
      ],
      words: '暖一下',
    },
  },
  {
    id: 'works-library',
    name: '把橱窗变成书房',
    author: '陶子谦',
    type: 1,
    scene: {
      kind: 'window',
      shape: 'wide',
      wall: ['#f1dfc4', '#c79b70'],
      motif: 'books',
      things: [
        ['lamp', 5],
        ['book', 7],
        ['cushion', 2],
      ],
    },
  },
  {
    id: 'works-green',
    name: '七盆绿植，一件衬衫',
    author: '金晓彤',
    type: 1,
    scene: {
      kind: 'window',
      shape: 'square',
      wall: ['#cfe8c4', '#7fb58a'],
      motif: 'arch',
      things: [
        ['plant', 2],
        ['shirt', 0],
        ['cactus', 2],
      ],
    },
  },
  {
    id: 'works-camp',
    name: '周末去露营',
    author: '严子涵',
    type: 1,
    scene: {
      kind: 'window',
      shape: 'wide',
      wall: ['#2f6f67', '#9ed0a4'],
      motif: 'sun',
      things: [
        ['torch', 5],
        ['tent', 1],
        ['pan', 8],
      ],
    },
  },
  {
    id: 'works-stripes',
    name: '海边的颜色，只用了蓝和白，加上一点点太阳晒过的黄（南京东路店，七月）',
    author: '欧阳慧敏妮',
    type: 1,
    scene: {
      kind: 'window',
      shape: 'wide',
      wall: ['#5fb3e4', '#d8f0fb'],
      motif: 'stripes',
      things: [
        ['slippers', 5],
        ['towel', 0],
        ['bottle', 6],
      ],
    },
  },
  {
    id: 'works-sport',
    name: '六点下班，六点半开跑',
    author: '魏来',
    type: 1,
    scene: {
      kind: 'window',
      shape: 'upright',
      wall: ['#f2564a', '#ffb199'],
      motif: 'stripes',
      things: [
        ['shoes', 0],
        ['bottle', 5],
      ],
      words: 'RUN',
    },
  },
  {
    id: 'works-valentine',
    name: '送给没有时间过节的人',
    author: '黎诗雅',
    type: 2,
    scene: {
      kind: 'window',
      shape: 'square',
      wall: ['#ffc6d5', '#f4698f'],
      motif: 'arch',
      things: [
        ['chocolate', 7],
        ['vase', 3],
        ['card', 3],
      ],
    },
  },
  {
    id: 'works-film-window',
    name: '十二分钟换橱窗（快放）',
    author: '尹浩然',
    type: 2,
    file: [6, 'works-window.mp4', '换橱窗.mp4'],
    scene: {
      kind: 'window',
      shape: 'wide',
      wall: ['#7666b2', '#d6c9f3'],
      motif: 'flags',
      things: [
        ['speaker', 4],
        ['headphones', 7],
        ['powerbank', 2],
      ],
    },
  },
]

/**
 * The second entry of `file` chooses the bytes and the third only the name that is shown, so three
 * works can share one voice recording. An empty second entry means a paper: its text has to be in
 * writtenPapers under the work's id, or createWorks puts the drawn scene in under the PDF's name.
 * Two stories are out after the first stage; the last one is held there by its review of 2, and
 * its note says why.
 */
const lessons: WorkStory[] = [
  {
    id: 'works-returns',
    name: '一分钟讲清退换货',
    author: '林晓雯',
    type: 1,
    isRecommended: true,
    says: '<p>顾客问得最多的三句话：能退吗？没小票怎么办？赠品要还吗？</p><p>一分钟，一句一句说清楚。</p>',
    file: [4, 'works-returns.mp4', '一分钟讲清退换货.mp4'],
    scene: {
      kind: 'talk',
      ground: ['#3f8cff', '#9cc7ff'],
      thing: ['giftbox', 1],
      words: '没有小票，能退吗？',
      look: 1,
    },
  },
  {
    id: 'works-fold',
    name: '一件衬衫叠三折',
    author: '何俊杰',
    type: 1,
    file: [4, 'works-fold.mp4', '叠衬衫.mp4'],
    scene: {
      kind: 'talk',
      ground: ['#2fbf8a', '#b6ead3'],
      thing: ['shirt', 0],
      words: '先折袖子，再折身子',
      look: 0,
    },
  },
  {
    id: 'works-cold-call',
    name: '电话里的微笑听得见',
    author: '欧阳静怡',
    type: 2,
    isRecommended: true,
    says: '<p>同一句话，我录了两遍：一遍没笑，一遍在笑。你听得出来吗？</p>',
    file: [3, 'service-voice.mp3', '电话里的微笑.mp3'],
    scene: {
      kind: 'talk',
      ground: ['#f4698f', '#ffd0dd'],
      thing: ['headphones', 4],
      words: '你听，我在笑',
      look: 3,
    },
  },
  {
    id: 'works-labels',
    name: '看懂洗标的五个符号',
    author: '沈一航',
    type: 3,
    says: '<p>打印出来贴在收银台旁边，顾客也会看。</p>',
    file: [1, '', '看懂洗标.pdf'],
    scene: { kind: 'paper', ground: ['#ffd9a0', '#f0a35e'], words: '看懂洗标', thing: ['socks', 0] },
  },
  {
    id: 'works-storybook',
    name: '退货先生的一天（绘本）',
    author: '罗文博',
    type: 3,
    file: [5, 'safety-guide.pdf', '退货先生的一天.epub'],
    scene: { kind: 'paper', ground: ['#bfe3f2', '#6fb0d0'], words: '退货先生的一天', thing: ['storage', 1] },
  },
  {
    id: 'works-kit',
    name: '盘点练习包：表格、题目和答案',
    author: '余承泽',
    type: 3,
    file: [0, 'safety-guide.pdf', '盘点练习包.zip'],
    scene: { kind: 'paper', ground: ['#d8cff5', '#9283cf'], words: '盘点练习包', thing: ['notebook', 4] },
  },
  {
    id: 'works-first-aid',
    name: '烫伤了，先冲十五分钟',
    author: '洪丽萍',
    type: 1,
    file: [4, 'works-aid.mp4', '烫伤处理.mp4'],
    scene: {
      kind: 'talk',
      ground: ['#ef5f54', '#ffc4b8'],
      thing: ['firstaid', 7],
      words: '凉水，不是冰水',
      look: 4,
    },
  },
  {
    id: 'works-morning',
    name: '晨会只讲一件事',
    author: '冯志远',
    type: 2,
    file: [3, 'service-voice.mp3', '晨会.mp3'],
    scene: {
      kind: 'talk',
      ground: ['#f7bb2f', '#fff0c8'],
      thing: ['alarm', 7],
      words: '一天只讲一件事',
      look: 2,
    },
  },
  {
    id: 'works-sign',
    name: '七句手语，接待听障顾客',
    author: '夏知秋',
    type: 1,
    isRecommended: true,
    file: [6, 'works-sign.mp4', '七句手语.mp4'],
    scene: {
      kind: 'talk',
      ground: ['#1fb5c4', '#b8eef2'],
      thing: ['gloves', 5],
      words: '您好，请慢慢看',
      look: 5,
    },
  },
  {
    id: 'works-price',
    name: '价签为什么要放在右下角',
    author: '孙悦',
    type: 2,
    isOut: true,
    file: [3, 'service-voice.mp3', '价签.mp3'],
    scene: {
      kind: 'talk',
      ground: ['#4a6fa5', '#c3d3e8'],
      thing: ['ticket', 1],
      words: '眼睛最后停在右下角',
      look: 1,
    },
  },
  {
    id: 'works-pack',
    name: '礼盒包装：一张纸，不用胶带',
    author: '戚雨薇',
    type: 1,
    isOut: true,
    file: [4, 'works-pack.mp4', '礼盒包装.mp4'],
    scene: {
      kind: 'talk',
      ground: ['#d38a0a', '#ffe3a3'],
      thing: ['giftbox', 3],
      words: '斜着放，一次包好',
      look: 3,
    },
  },
  {
    id: 'works-returns-notes',
    name: '退换货一页纸',
    author: '林晓雯',
    type: 3,
    review: 2,
    note: '第三条和现行规定不一致：赠品遗失可以折价，不必一定退回。改好以后欢迎再交一次。',
    file: [1, '', '退换货一页纸.pdf'],
    scene: { kind: 'paper', ground: ['#cfe6d5', '#7db38d'], words: '退换货一页纸', thing: ['pen', 2] },
  },
]

/**
 * Short rows, because the rest is the same for all: workStories puts `works-story-` before the id
 * and makes the file's name from the work's name and .pdf. So umbrella becomes
 * works-story-umbrella, and that full id is the key to its text in writtenPapers. The words on the
 * picture are given separately and don't follow when a name changes.
 */
const papers: [id: string, name: string, author: string, type: number, scene: Scene][] = [
  ['umbrella', '一把没有还回来的伞', '张雨桐', 2, paper('没有还回来的伞', 'umbrella', 0)],
  ['night-call', '凌晨一点的电话', '高远', 1, paper('凌晨一点的电话', 'lamp', 5)],
  ['slippers', '她给婆婆买了三次拖鞋', '潘丽华', 2, paper('三次拖鞋', 'slippers', 3)],
  ['silence', '他沉默了四十秒', '程一诺', 1, paper('四十秒', 'alarm', 8)],
  ['buttons', '第七颗纽扣', '崔明月', 2, paper('第七颗纽扣', 'shirt', 4)],
  ['dialect', '听不懂的方言', '温书禾', 1, paper('听不懂的方言', 'headphones', 6)],
  ['cake', '蛋糕写错了名字', '邹婷', 2, paper('写错了名字', 'cake', 3)],
  ['thanks', '投诉信的最后一句', '石磊', 1, paper('最后一句', 'pen', 7)],
  ['wedding', '明天就要穿的西装', '常青', 2, paper('明天就要穿', 'tote', 8)],
  ['number', '背下来的会员号', '白露', 1, paper('会员号', 'card', 2)],
  ['gloves', '一只手套', '林晓雯', 2, paper('一只手套', 'gloves', 1)],
  ['map', '给迷路的人画地图', '韩冬', 1, paper('画地图', 'notebook', 6)],
  ['tea', '等雨停的那杯茶', '毛小雨', 2, paper('那杯茶', 'glass', 1)],
  ['twins', '双胞胎来换货', '傅承宇', 1, paper('双胞胎', 'socks', 5)],
]

/**
 * A function declaration, since papers above calls it while the module loads; a const arrow down
 * here would not be ready by then. The one colour number serves twice: it chooses the ground and
 * goes on as the thing's colour. With 5, the second paper gets the ground from #fff0c8 to #e5b34c
 * and a lamp in colour 5.
 */
function paper(words: string, thing: ThingDrawn, colour: Colour): Scene {
  // Stands inside the function for the same reason: a module const below papers would not be
  // initialised when the first row is built. The nine pairs answer to the colours 0 to 8, so
  // changing their order changes the rows above.
  const grounds: [string, string][] = [
    ['#cfe0f5', '#7fa3d1'],
    ['#ffe0cc', '#eba072'],
    ['#d3f0e2', '#77bd9c'],
    ['#ffdce6', '#e58aa6'],
    ['#dfd9fa', '#9a8bdc'],
    ['#fff0c8', '#e5b34c'],
    ['#cdeef1', '#68b4be'],
    ['#ffd9d5', '#dc7c73'],
    ['#dbe3ee', '#8296b5'],
  ]
  // The `!` only quiets the compiler. A colour without a pair above would give a scene without a
  // ground, so a new colour needs a new pair.
  return { kind: 'paper', ground: grounds[colour]!, words, thing: [thing, colour] }
}

/**
 * Unlike paper, this is a const, so it has to stand above photos, which calls it while the module
 * loads.
 */
const moment = (shape: Moment['shape'], light: Moment['light'], sight: Moment['sight']): Scene => ({
  kind: 'moment',
  shape,
  light,
  sight,
})

/**
 * No story here has a `file`, so each is handed in as its own drawing, named after the work with
 * .svg. createWorks looks prizes up by id, so three works can point to the same silver one. The
 * last two are out and get a single entry.
 */
const photos: WorkStory[] = [
  {
    id: 'works-first-light',
    name: '第一盏灯',
    author: '卢佩珊',
    type: 1,
    isRecommended: true,
    prizeId: 'photos-gold',
    says: '<p>早上六点四十，整条街只有我们亮着。</p>',
    scene: moment('upright', 'dawn', 'street'),
  },
  {
    id: 'works-umbrellas',
    name: '开门前十分钟，雨',
    author: '林晓雯',
    type: 1,
    prizeId: 'photos-silver',
    scene: moment('wide', 'rain', 'umbrellas'),
  },
  {
    id: 'works-stairs',
    name: '电梯坏了的那个早晨',
    author: '范伟杰',
    type: 2,
    prizeId: 'photos-silver',
    scene: moment('upright', 'day', 'stairs'),
  },
  {
    id: 'works-tea',
    name: '三点一刻',
    author: '阿依古丽·买买提',
    type: 2,
    prizeId: 'photos-public',
    says: '<p>每天三点一刻，仓库的阿姨会泡一壶茶，谁都可以来喝。</p>',
    scene: moment('square', 'dusk', 'tea'),
  },
  {
    id: 'works-boxes',
    name: '到货',
    author: '龚建国',
    type: 2,
    prizeId: 'photos-silver',
    scene: moment('wide', 'day', 'boxes'),
  },
  {
    id: 'works-last',
    name: '最后一个走的人',
    author: '顾安然',
    type: 3,
    scene: moment('upright', 'night', 'door'),
  },
  {
    id: 'works-hill',
    name: '仓库后面的山',
    author: '向阳',
    type: 2,
    scene: moment('wide', 'dusk', 'hill'),
  },
  {
    id: 'works-night',
    name: '十点半的街',
    author: '沈佳怡',
    type: 3,
    scene: moment('wide', 'night', 'street'),
  },
  {
    id: 'works-moon',
    name: '月亮和夜班',
    author: '叶舟',
    type: 3,
    scene: moment('square', 'night', 'hill'),
    isOut: true,
  },
  {
    id: 'works-queue',
    name: '排队',
    author: '贺天宇',
    type: 2,
    scene: moment('upright', 'rain', 'umbrellas'),
    isOut: true,
  },
]

/** By the competition's id. */
export const workStories: Record<string, WorkStory[]> = {
  'contest-lessons': lessons,
  'contest-window': windows,
  'contest-photos': photos,
  'contest-stories': papers.map(([id, name, author, type, scene]) => ({
    id: `works-story-${id}`,
    name,
    author,
    type,
    scene,
    file: [1, '', `${name}.pdf`],
  })),
}

/** The pictures of works, by their ids. */
export const scenesOfWorks: ReadonlyMap<string, [scene: Scene, seed: number]> = new Map(
  Object.values(workStories).flatMap((works) =>
    works.map(({ id, scene }, index): [string, [Scene, number]] => [id, [scene, index + 1]]),
  ),
)
