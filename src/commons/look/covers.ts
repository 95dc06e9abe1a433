/**
 * Pictures for what has none of its own: one drawing a kind. What stands in mixed lists (courses, exams, classes ...)
 * has a colour of its own there, in every skin; the others take the skin's. Several kinds may share one.
 *
 * Messengers show no SVG: for what is shared, `public/static/covers` holds each drawing as a PNG of 480 x 270. Posts keep
 * the address, so these names stay.
 */
export const drawingOf = {
  course: 'course',
  courseOther: 'course',
  subject: 'subject',
  spceial: 'subject',
  news: 'news',
  match: 'match',
  trophy: 'trophy',
  job: 'job',
  research: 'survey',
  activity: 'survey',
  subResearch: 'survey',
  assess: 'assess',
  url: 'link',
  person: 'person',
  user: 'person',
  userPC: 'person',
  class: 'class',
  topic: 'topic',
  banner: 'banner',
  bigBanner: 'community',
  smallBanner: 'community',
  kenBanner: 'banner-study',
  lerBanner: 'banner-together',
  navigation: 'album',
  gradeImg: 'medal',
  gensee: 'live',
  exam: 'exam',
  subExam: 'exam',
  gameList: 'game',
  goods: 'goods',
  face: 'face',
  voice: 'voice',
  cover_external: 'outside',
  default_watermark: 'image',

  knowledge: 'document',
  'knowledge-Default': 'album',
  'knowledge-Doc': 'document',
  'knowledge-Mp4': 'video',
  'knowledge-Mp3': 'audio',
  'knowledge-Pdf': 'pdf',
  'knowledge-Xls': 'sheet',
  'knowledge-Ppt': 'slides',
  'knowledge-Epub': 'book',
  'knowledge-Txt': 'text',

  cover_epub: 'book',
  cover_mp3: 'audio',
  cover_mp4: 'video',
  cover_wps: 'document',
  cover_img: 'image',
  cover_pdf: 'pdf',
  cover_excel: 'sheet',
  cover_txt: 'text',
  cover_ppt: 'slides',
  cover_word: 'document',

  voice_mp4: 'video',
  voice_mp3: 'audio',
  voice_word: 'document',
  voice_pdf: 'pdf',
  voice_excel: 'sheet',
  voice_ppt: 'slides',
  voice_epub: 'book',
  voice_txt: 'text',
  voice_zip: 'archive',
} as const

export type CoverType = keyof typeof drawingOf

/** One of six tones, always the same for a name. */
export function toneOf(name: string): number {
  let sum = 0
  for (const sign of name) sum = (sum * 31 + sign.codePointAt(0)!) % 9973
  return sum % 6
}

/** The files behind knowledge items, by the number that the platform gives them. */
const filesOfKnowledge: Partial<Record<string, CoverType>> = {
  0: 'knowledge-Mp4',
  1: 'knowledge-Mp3',
  2: 'knowledge-Doc',
  3: 'knowledge-Pdf',
  4: 'knowledge-Xls',
  5: 'knowledge-Ppt',
  6: 'knowledge-Epub',
  7: 'knowledge-Txt',
}

export function coverOfKnowledge(type: number | string | undefined): CoverType {
  return filesOfKnowledge[type ?? ''] ?? 'knowledge'
}

const addresses = import.meta.glob<string>('/src/assets/covers/*.svg', {
  eager: true,
  import: 'default',
  query: '?url&no-inline',
})

/** Address of a kind's default picture. Pictures of their own have a path, never an id. */
export function getCoverUrl(id: string | null | undefined, type: CoverType): string {
  if (id) throw new Error('禁止通过id访问封面图；请使用coverPath方式！')
  const address = addresses[`/src/assets/covers/${drawingOf[type]}.svg`]
  if (!address) throw new Error(`[${type}],the bussiness is not default coverImage`)
  return address
}
