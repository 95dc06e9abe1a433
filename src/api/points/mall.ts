import { inPath } from '@/commons/address/inPath'
import type { Page, PageQuery } from '@/commons/lists/usePagedList'
import { request } from '@/commons/request'

const mall = 'api/v1/exam/mall'

const paths = {
  banner: `${mall}/banner`,
  category: `${mall}/goods-category`,
  recommendList: `${mall}/goods-front/recommend-list`,
  exchangeList: `${mall}/goods-front/exchange-list`,
  aggregateList: `${mall}/goods-front/aggregate-list`,
  goodList: `${mall}/goods-front/page`,
  goodDetail: (id: string) => `${mall}/goods-front/${inPath(id)}`,
  notice: `${mall}/announcement`,
  noticeList: `${mall}/announcement/get-page`,
  noticeDetails: (id: string) => `${mall}/announcement/${inPath(id)}`,
}

/* Goods */

/** Something that can be had for points, as lists show it. */
export type Goods = {
  id: string
  name: string
  masterImgPath?: string
  /** Points for one piece. */
  integral: number
  /** Pieces in stock. */
  inventory: number
  /** How often it has been exchanged. */
  saleCount: number
  categoryId?: string
}

export type GoodsDetail = Pick<Goods, 'id' | 'name' | 'integral' | 'inventory' | 'saleCount'> & {
  images: { path: string }[]
  categoryName?: string
  /** HTML. */
  description?: string
}

/** `categoryName` "new" and "hot" stand for what came last and what is wanted most. */
export type GoodsGroup = { categoryName: string; mallGoods: Goods[] }

export type GoodsCategory = { id: string; categoryName: string }

/** How many the home page shows of a kind. */
const size = 5

export function getCategory(): Promise<GoodsCategory[]> {
  return request.list(paths.category)
}

export async function recommendList(): Promise<Goods[]> {
  return (await request.list<Partial<Goods>>(paths.recommendList, { size })).map(goodsOf)
}

/** Those exchanged most often. */
export async function exchangeList(): Promise<Goods[]> {
  return (await request.list<Partial<Goods>>(paths.exchangeList, { size })).map(goodsOf)
}

export async function getAggregateList(): Promise<GoodsGroup[]> {
  const groups = await request.list<{ categoryName: string; mallGoods?: Partial<Goods>[] }>(
    paths.aggregateList,
    { size },
  )
  return groups.map(({ categoryName, mallGoods }) => ({
    categoryName,
    mallGoods: (mallGoods ?? []).map(goodsOf),
  }))
}

export type GoodsQuery = PageQuery & {
  /** The category. */
  id: string
  name: string
  /** 2: what came last stands first. */
  shelfTimeSort: 1 | 2
  /** Points for one piece; 0: no limit. */
  integralStart: number
  integralEnd: number
}

export function getGoodsList({ integralStart, integralEnd, ...query }: GoodsQuery): Promise<Page<Goods>> {
  const range = { integralStart: integralStart || undefined, integralEnd: integralEnd || undefined }
  return request.page(paths.goodList, { ...query, ...range }, goodsOf)
}

export async function getGoodsDetail(id: string): Promise<GoodsDetail> {
  const goods = await request.record<Partial<GoodsDetail>>(paths.goodDetail(id))
  return { ...goods, ...figuresOf(goods), images: goods.images ?? [] }
}

function goodsOf(goods: Partial<Goods>): Goods {
  return { ...goods, ...figuresOf(goods) }
}

function figuresOf(
  goods: Partial<Goods>,
): Pick<Goods, 'id' | 'name' | 'integral' | 'inventory' | 'saleCount'> {
  const { id, name, integral, inventory, saleCount } = goods
  return {
    id: id ?? '',
    name: name ?? '',
    integral: integral ?? 0,
    inventory: inventory ?? 0,
    saleCount: saleCount ?? 0,
  }
}

/* What the mall has to say */

export type MallBanner = {
  id: string
  path: string
  /** Its last two parts tell what a tap opens. */
  url?: string
}

/** Those made for phones. */
export async function getBanner(): Promise<MallBanner[]> {
  const banners = await request.list<MallBanner & { clientType: number | string }>(paths.banner)
  return banners.filter(({ clientType }) => Number(clientType) === 2)
}

export type MallNotice = {
  id: string
  title: string
  publishTime?: number | string
  /** 1: the learner has read it. */
  isRead?: 0 | 1
}

export type MallNoticeDetails = Pick<MallNotice, 'title' | 'publishTime'> & {
  publisher?: string
  summary?: string
  /** HTML. */
  content?: string
}

/** The newest, for the mall's home page. */
export function getNotice(): Promise<MallNotice[]> {
  return request.list(paths.notice)
}

export function getNoticeList(query: PageQuery): Promise<Page<MallNotice>> {
  return request.page(paths.noticeList, query)
}

export function getNoticeDetails(id: string): Promise<MallNoticeDetails> {
  return request.record(paths.noticeDetails(id))
}
