import { reactive } from 'vue'
import { readJson, writeJson } from '@/commons/storage'

const key = 'app.common.bannerHeights'
const usual = 45
/** In percent of their width, by the place where they stand. */
const heights = reactive(readJson<Record<string, number>>(key) ?? {})

/** A place keeps the height that its last banners had: what lies below doesn't move when they come. */
export function bannerHeight(place: string): Record<string, string> {
  return { '--banner-height': `${heights[place] ?? usual}%` }
}

/** Banners of a place are as high as this picture: nothing at its edge is cut. */
export function takeBannerHeight(place: string, { naturalWidth, naturalHeight }: HTMLImageElement): void {
  if (!naturalWidth) return
  const height = Math.min(60, Math.max(30, (naturalHeight / naturalWidth) * 100))
  if (heights[place] === height) return
  heights[place] = height
  writeJson(key, heights)
}
