/** Something that is sold for points. */
export type DemoGoods = { id: string; name: string; integral: number; description?: string }

export const createGoods = (): DemoGoods[] => [
  { id: 'goods-cup', name: '学堂保温杯', integral: 800, description: '350 毫升，三种颜色。' },
  { id: 'goods-kit', name: '家用安全急救包', integral: 1200 },
]
