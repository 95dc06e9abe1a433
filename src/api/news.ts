import type { Page } from '@/commons/lists/usePagedList'
import { request } from '@/commons/request'

const system = 'api/v1/system'

const paths = {
  ofHome: `${system}/home-news`,
  ofBusinessHome: `${system}/home-news/business-home`,
  ofModule: `${system}/home-news/homePages`,
  list: `${system}/home-news/home-pages`,
  listOfBusinessHome: `${system}/home-news/business-home-home-pages`,
  categories: `${system}/news-category/list`,
  details: `${system}/home-news/detail`,
}

export type NewsItem = {
  id: string
  title: string
  summary?: string
  /** Milliseconds. */
  createTime: number
  visitors?: number
  /** The item has a picture, at `coverPath`. */
  cover?: string
  coverPath?: string
}

/** Whose news: an organisation's, or those of a business unit's home. */
export type NewsHome = { organizationId: string } | { homeConfigId: string }

/** The newest, for a block of the home page. */
export function fetchHomeNews(home: NewsHome, size: number): Promise<NewsItem[]> {
  const path = 'homeConfigId' in home ? paths.ofBusinessHome : paths.ofHome
  return request.list(path, { ...home, size })
}

/** All of a block. */
export function fetchMoreNews(
  moduleHomeConfigId: string,
  page: number,
  pageSize: number,
): Promise<Page<NewsItem>> {
  return request.page(paths.ofModule, { moduleHomeConfigId, page, pageSize })
}

export type NewsCategory = { id: string; name: string }

export function fetchNewsCategories(): Promise<NewsCategory[]> {
  return request.list(paths.categories)
}

/** Without a category: all of them. */
export function fetchNewsList(
  home: NewsHome,
  categoryId: string,
  page: number,
  pageSize: number,
): Promise<Page<NewsItem>> {
  const path = 'homeConfigId' in home ? paths.listOfBusinessHome : paths.list
  const params = { page, pageSize, ...home, categoryId }
  return request.page(path, params)
}

export type NewsDetails = NewsItem & {
  source?: string
  /** HTML. */
  content?: string
  /** 1: the item is only a link, to `url`. */
  addType?: number
  url?: string
}

export function fetchNewsDetails(id: string): Promise<NewsDetails> {
  return request.record(paths.details, { id })
}
