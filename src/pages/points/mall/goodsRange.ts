import { integralMallStrings as texts } from '../i18n/mall'

/** Points for one piece; 0 as a start leaves nothing out. */
export type GoodsRange = { integralStart: number; integralEnd: number }

export const wholeRange = { integralStart: 0, integralEnd: 0 }
const highest = 990_000

/** The range between two fields, or what is wrong with it. */
export function rangeOf(start: string, end: string): GoodsRange | string {
  const integralStart = Number(start || 0)
  const integralEnd = Number(end || highest)
  if (integralEnd > highest) return texts.RangeAction
  return integralStart > integralEnd ? texts.rightRange : { integralStart, integralEnd }
}
