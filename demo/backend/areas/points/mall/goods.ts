import type { Goods, GoodsCategory } from '@/api/points/mall'
import { day } from '../../../time.ts'
import { drawGoods, type Colour, type ThingDrawn } from './drawings.ts'

/** Something that is sold for points. */
export type DemoGoods = Goods & {
  description?: string
  /** When it came into the mall. */
  shelfTime: number
  thing: ThingDrawn
  colour: Colour
  /** Taken off the shelf, though lists may still name it. */
  isGone?: boolean
}

type Line = [name: string, integral: number, thing: ThingDrawn, colour: Colour, more?: Partial<DemoGoods>]

/** The first of each stand on the home page, and the first of all came last. */
const shelves: Record<string, Line[]> = {
  居家生活: [
    [
      '学堂保温杯',
      800,
      'tumbler',
      0,
      {
        id: 'goods-cup',
        inventory: 60,
        saleCount: 326,
        description:
          '<p>350 毫升，三种颜色。</p><p>316 不锈钢内胆，早上的热茶下午还是热的。杯盖可以拆开清洗。</p>',
      },
    ],
    ['慢慢喝陶瓷马克杯', 260, 'mug', 1],
    ['小熊加厚珊瑚绒毛毯', 680, 'blanket', 3],
    ['静音学习闹钟', 320, 'alarm', 6],
    ['护眼阅读台灯', 960, 'lamp', 4],
    ['桌面多肉盆栽', 120, 'plant', 5],
    ['三折晴雨伞', 280, 'umbrella', 7, { inventory: 0, saleCount: 512 }],
    ['新疆长绒棉毛巾三条装', 180, 'towel', 2],
    ['办公室午睡抱枕', 240, 'cushion', 8],
    ['轻声细雨香薰蜡烛', 220, 'candle', 3],
    ['玻璃吸管杯', 90, 'glass', 2],
    ['免打孔浴室置物篮', 160, 'storage', 1],
    ['云朵软底居家拖鞋', 200, 'slippers', 6],
    ['柔护声波电动牙刷', 720, 'brush', 0],
    ['柚子味泡沫洗手液', 80, 'pump', 5],
    ['加厚分格饭盒', 300, 'lunchbox', 2],
    ['北欧风花瓶', 260, 'vase', 4],
    ['不怕忘浇水的仙人掌', 60, 'cactus', 1],
    ['家庭合照相框', 110, 'frame', 5],
    ['体脂电子秤', 540, 'scale', 8],
    ['抽纸一箱（24 包）', 350, 'tissues', 3],
    ['不粘小煎锅', 460, 'pan', 6],
    ['婴儿辅食也能用的抗菌砧板', 270, 'board', 5],
    ['紫砂小茶壶', 880, 'teapot', 7],
    ['日式拉面碗两只装', 190, 'bowl', 1],
    ['不锈钢餐具随身盒', 130, 'cutlery', 4],
    ['大容量烧水壶', 520, 'kettle', 0],
    ['精梳棉船袜五双装', 150, 'socks', 2],
    ['出差旅行收纳箱', 330, 'storage', 8],
    ['樱粉保温杯', 800, 'tumbler', 3],
    ['奶白手冲马克杯', 240, 'mug', 5],
    ['雾蓝法兰绒毛毯', 680, 'blanket', 0],
    ['日落色床头灯', 620, 'lamp', 1],
    ['龟背竹小绿植', 180, 'plant', 2],
    ['抗风长柄雨伞', 360, 'umbrella', 8],
    ['加大加厚浴巾', 260, 'towel', 7],
    ['慢回弹腰靠', 310, 'cushion', 1],
    ['茉莉香薰蜡烛', 220, 'candle', 2],
    ['双层隔热果汁杯', 140, 'glass', 6],
    ['防滑浴室拖鞋', 160, 'slippers', 4],
    ['儿童电动牙刷', 480, 'brush', 3],
    ['免洗抑菌洗手液', 70, 'pump', 6],
    ['保鲜便当盒两层装', 280, 'lunchbox', 7],
    ['手工粗陶花瓶', 340, 'vase', 1],
    ['会开花的仙人球', 90, 'cactus', 3],
    ['毕业证书相框', 150, 'frame', 8],
    ['厨房电子秤', 210, 'scale', 6],
    ['竹浆本色抽纸', 300, 'tissues', 2],
    ['麦饭石平底锅', 690, 'pan', 7],
    ['整竹砧板', 190, 'board', 1],
    ['粉彩下午茶壶', 760, 'teapot', 3],
    ['青花大汤碗', 170, 'bowl', 0],
    ['儿童餐具两件套', 110, 'cutlery', 5],
    ['便携折叠烧水壶', 430, 'kettle', 6],
    ['冬季加厚毛圈袜', 130, 'socks', 7],
    ['玩具收纳筐', 220, 'storage', 3],
    ['车载保温杯', 860, 'tumbler', 2],
    ['情侣对杯', 420, 'mug', 4],
    ['空调毯', 390, 'blanket', 6],
    ['学生宿舍闹钟', 150, 'alarm', 7],
    ['可折叠充电台灯', 580, 'lamp', 5],
    ['晴空三折伞', 300, 'umbrella', 0],
    ['沙发靠枕套两只装', 140, 'cushion', 6],
    ['亲子泡泡洗手液', 60, 'pump', 3],
    ['去年款保温杯', 200, 'tumbler', 8, { id: 'goods-gone', isGone: true }],
  ],
  数码办公: [
    ['降噪头戴耳机', 2600, 'headphones', 4],
    ['一万毫安快充充电宝', 980, 'powerbank', 2],
    ['静音无线鼠标', 420, 'mouse', 0],
    ['机械键盘（87 键）', 1580, 'keyboard', 8],
    ['桌面蓝牙音箱', 1260, 'speaker', 7],
    ['可调节手机支架', 120, 'stand', 6],
    ['通勤双肩电脑包', 1350, 'backpack', 8],
    ['柠檬黄无线鼠标', 420, 'mouse', 5],
    ['迷你口红充电宝', 660, 'powerbank', 3],
    ['追剧平板支架', 180, 'stand', 4],
  ],
  图书文具: [
    ['学堂年度笔记本', 160, 'notebook', 0],
    ['速干中性笔十二支装', 90, 'pen', 2],
    ['《第一次带团队》签名版', 380, 'book', 1],
    ['《听懂顾客的话》', 260, 'book', 4],
    ['会议记录本', 120, 'notebook', 7],
    ['商务签字笔礼盒', 520, 'pen', 8],
    ['《急救，每个人都能学会》', 220, 'book', 7],
  ],
  运动户外: [
    ['加宽防滑瑜伽垫', 560, 'mat', 4],
    ['轻盈跑鞋', 2380, 'shoes', 2],
    ['碳素羽毛球拍', 980, 'racket', 5],
    ['室内外通用篮球', 640, 'ball', 1],
    ['浸塑哑铃一对', 720, 'dumbbell', 7],
    ['周末公园帐篷', 1880, 'tent', 3],
    ['大口径运动水壶', 260, 'bottle', 6],
    ['透气运动帽', 190, 'cap', 0],
    ['学堂马拉松纪念 T 恤', 350, 'shirt', 2],
    ['环保帆布袋', 50, 'tote', 6],
  ],
  茶饮零食: [
    ['云南冰岛古树茶', 1180, 'tin', 2],
    ['中度烘焙咖啡豆', 430, 'coffee', 1],
    ['椴树原蜜', 290, 'jar', 5],
    ['海盐黑巧克力', 130, 'chocolate', 4],
    ['每日坚果礼盒', 560, 'giftbox', 7],
    ['茉莉花茶', 240, 'tin', 0],
  ],
  安心防护: [
    [
      '家用安全急救包',
      1200,
      'firstaid',
      7,
      {
        id: 'goods-kit',
        inventory: 18,
        saleCount: 74,
        description:
          '<p>按急救课的内容配齐，放在玄关或车里都合适。</p><table><tr><td>三角巾</td><td>2 条</td></tr><tr><td>弹性绷带</td><td>3 卷</td></tr><tr><td>人工呼吸面膜</td><td>5 片</td></tr></table>',
      },
    ],
    ['家用小型灭火器', 680, 'extinguisher', 7],
    ['应急强光手电筒', 240, 'torch', 8],
    ['轻便骑行头盔', 460, 'helmet', 0],
    ['防滑劳保手套五双', 80, 'gloves', 1],
  ],
  福利卡券: [
    ['周末电影票一张', 380, 'ticket', 4],
    ['下午茶蛋糕券', 260, 'cake', 6],
    ['一百元超市购物卡', 1000, 'card', 5],
    ['咖啡店五十元卡', 500, 'card', 2],
    ['话剧体验票', 880, 'ticket', 3],
  ],
}

export const createCategories = (): GoodsCategory[] =>
  Object.keys(shelves).map((categoryName, place) => ({ id: `shelf-${place + 1}`, categoryName }))

export const goodsPicture = (id: string): string => `app/goods/${id}.svg`

export function createGoods(): DemoGoods[] {
  return Object.values(shelves).flatMap((lines, shelf) =>
    lines.map(([name, integral, thing, colour, more], place) => {
      const id = more?.id ?? `goods-${shelf + 1}-${place + 1}`
      return {
        id,
        name,
        integral,
        thing,
        colour,
        masterImgPath: goodsPicture(id),
        inventory: 8 + ((place * 37 + shelf * 11) % 90),
        saleCount: 3 + ((place * 53 + shelf * 29) % 190),
        categoryId: `shelf-${shelf + 1}`,
        shelfTime: Date.now() - (place * 3 + shelf + 1) * day,
        ...more,
      }
    }),
  )
}

export function drawPictureOf({ thing, colour }: DemoGoods, isDetail: boolean): string {
  // Another picture of the same thing shows it in the next colour.
  return drawGoods(thing, isDetail ? (((colour + 2) % 9) as Colour) : colour)
}
