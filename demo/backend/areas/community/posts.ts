import type { AskAttachment, AuditStatus, PostKind } from '@/api/community/records'
import { createCourses } from '../course/courses.ts'
import { signPicture } from '../course/covers.ts'
import { pathOf } from '../../files.ts'
import type { Demo } from '../../index.ts'
import { day, hour, minute } from '../../time.ts'
import { createNames } from '../../titles.ts'
import { createPeople } from './people.ts'
import { firstAnswers, replies, stories, type Story } from './stories.ts'

type Said = {
  id: string
  authorId: string
  /** HTML. */
  content: string
  /** The words alone. */
  words: string
  img?: string
  auditStatus: AuditStatus
  auditNote?: string
  essenceStatus: number
  topStatus: boolean
  accuseStatus: number
  /** Likes that were there before the demo began. */
  praiseNum: number
  createTime: number
  lastModifyTime: number
}

export type DemoPost = Said & {
  type: PostKind
  title: string
  status: number
  topicIds: string[]
  browseNum: number
  rewardCount: number
  shareType?: number
  shareObjectId?: string
  shareTitle?: string
  videoId?: string
  videoPath?: string
  videoCoverPath?: string
  attachments?: AskAttachment[]
  /** Only those who have subscribed to this expert can read it. */
  expertId?: string
}

export type DemoRemark = Said & {
  postId: string
  /** Of a reply: the discussion that it belongs to. */
  discussId?: string
  toMemberId: string
}

const newestPosts = 540
const goneAt = 11

/** One of each kind, by its number: each fits the post that it comes with. */
const attached: [name: string, fileId: string][] = [
  ['示范录像.mp4', 'file-low-definition'],
  ['热线录音.mp3', 'file-sound-only'],
  ['晚班搭班表.docx', 'file-guide'],
  ['接待用语.pdf', 'file-guide'],
  ['手工登记表.xlsx', 'file-guide'],
  ['巡检要点.pptx', 'file-guide'],
  ['入职故事.epub', 'file-guide'],
  ['现在的清单.txt', 'file-guide'],
  ['积分说明海报.psd', 'file-map'],
  ['记录表模板.zip', 'file-map'],
]
const shops = [
  '南京人民路店',
  '苏州中山路店',
  '青岛火车站店',
  '武汉大学城店',
  '成都解放路店',
  '广州体育中心店',
  '西安人民路店',
]

export const said = (words: string): Pick<Said, 'content' | 'words'> => ({
  words,
  content: words
    .split('\n')
    .map((line) => `<p>${line.replace(/&/g, '&amp;').replace(/</g, '&lt;')}</p>`)
    .join(''),
})

const untouched = { essenceStatus: 0, topStatus: false, accuseStatus: 0, auditStatus: 1 as const }

/** What has been written: hundreds of posts, the newest first, with what people said about them. */
export function createPosts(demo: Demo): { posts: DemoPost[]; remarks: DemoRemark[] } {
  const { authorIds } = demo.of(createPeople)
  const nameOf = demo.of(createNames)
  // Their films and documents are attached to posts, too.
  demo.of(createCourses)
  const now = Date.now()
  const pictureOf = (sign: string, at: number): string => {
    const [from, to] = [
      ['#4f7a9d', '#93bad5'],
      ['#328b75', '#7bc8ac'],
      ['#ce6f31', '#faad67'],
    ][at % 3]!
    return signPicture(demo.files, sign, from!, to!)
  }

  function post(story: Story, at: number): DemoPost {
    const { type, title, text, topics, sign, beginsWithPicture, shared } = story
    const round = Math.floor(at / stories.length)
    const shop = shops[(round + at) % shops.length]!
    const createTime = now - 20 * minute - at * 47 * minute
    const img = sign && pictureOf(sign, at)
    const { words, content } = said(round ? `${shop}：${text}` : text)
    // What a card shows is the first picture of the text.
    const picture = img ? `<p><img src="${img}"></p>` : ''
    return {
      ...untouched,
      words: beginsWithPicture ? `\n\n${words}` : words,
      content: beginsWithPicture ? picture + content : content + picture,
      img,
      id: at < 6 ? `question-${at + 1}` : `post-${at + 1}`,
      type,
      title: round ? `${title}（${shop}${round > shops.length ? `，第 ${round} 次` : ''}）` : title,
      authorId: authorIds[(at * 3 + round) % authorIds.length]!,
      status: 0,
      topicIds: topics,
      browseNum: 40 + ((at * 37) % 900),
      rewardCount: at % 9 === 0 ? 2 : 0,
      praiseNum: (at * 7) % 38,
      createTime,
      lastModifyTime: createTime,
      ...(shared && { shareType: shared[0], shareObjectId: shared[1], shareTitle: nameOf(shared[1]) }),
      // Some have been reported, and stay in the platform's feeds.
      accuseStatus: at % 31 === 17 ? 1 : 0,
      essenceStatus: at % 13 === 6 ? 1 : 0,
    }
  }
  const posts = Array.from({ length: newestPosts }, (_, at) => post(stories[at % stories.length]!, at))
  const change = (at: number, news: Partial<DemoPost>): void => void Object.assign(posts[at]!, news)

  const film = demo.files.find('file-low-definition')!
  change(9, {
    ...said(posts[9]!.words),
    videoId: film.id,
    videoPath: `{origin}/${pathOf(film)}`,
    videoCoverPath: posts[9]!.img,
    img: undefined,
  })
  change(13, { status: 1 })
  change(19, { expertId: 'expert-member-teacher', authorId: 'member-teacher' })
  // A text as editors write it, with a list and a link, too.
  change(6, {
    content: `${posts[6]!.content}<ul><li>先听完</li><li>写下来</li><li>第二天打电话</li></ul><p>表格在<a href="https://learn.example/#/study/course/detail/customer-talk">这门课</a>里也能下载。</p>`,
  })
  for (const [attachType, [name, attachmentId]] of attached.entries())
    change(attachType ? 21 + attachType : 6, {
      attachments: [{ attachmentId, attachType, name, title: name }],
    })

  /* In each state of the review, in topics that somebody keeps in order. */
  const inReview = (at: number, type: PostKind, auditStatus: AuditStatus): DemoPost => ({
    ...post({ type, title: reviewTitles[type - 1]!, text: reviewText, topics: ['topic-store'] }, at),
    id: `review-${type}-${auditStatus}`,
    authorId: auditStatus ? 'member-learner' : 'colleague-3',
    auditStatus,
    auditNote: auditStatus === 2 ? '内容与话题无关，请换一个话题再试。' : undefined,
    ...(type === 3 && { shareType: 1, shareObjectId: 'customer-talk', shareTitle: nameOf('customer-talk') }),
  })
  for (const type of [1, 2, 3] as const)
    posts.push(inReview(30 + type, type, 0), inReview(34 + type, type, 2))
  const { videoId, videoPath, videoCoverPath } = posts[9]!
  Object.assign(
    posts.find(({ id }) => id === 'review-2-0')!,
    { videoId, videoPath, videoCoverPath, img: undefined },
  )

  /* Discussions: many of the first post, and some of most others. */
  const remarks: DemoRemark[] = []
  function remark(post: DemoPost, id: string, at: number, line: string, discussion?: DemoRemark): void {
    const { authorId: toMemberId, createTime: saidAt } = discussion ?? post
    const createTime = saidAt + (at + 1) * 6 * minute
    // Nobody answers themselves.
    const others = authorIds.filter((id) => id !== toMemberId)
    remarks.push({
      ...untouched,
      ...said(line),
      id,
      postId: post.id,
      discussId: discussion?.id,
      authorId: others[(at + post.browseNum) % others.length]!,
      toMemberId,
      praiseNum: at % 5,
      createTime: Math.min(createTime, now - minute),
      lastModifyTime: createTime,
    })
  }
  for (const [at, post] of posts.slice(0, 200).entries()) {
    const lines = at === 0 ? firstAnswers : (stories[at % stories.length]!.answers ?? [])
    for (const [number, line] of lines.entries())
      remark(post, `${post.id}-discuss-${number + 1}`, number, line)
  }
  const first = remarks[0]!
  first.topStatus = true
  for (let number = 0; number < 25; number += 1)
    remark(posts[0]!, `${first.id}-reply-${number + 1}`, number, replies[number % replies.length]!, first)

  // Somebody has deleted a post since: what was said about it stays.
  posts.splice(goneAt, 1)
  return { posts, remarks }
}

const reviewTitles = ['年底盘点要不要停业半天？', '我的第一次夜间盘点', '这门课适合新同事']
const reviewText = '想先听听大家的意见，再和店长商量。'

export const today = (time: number): boolean => time > Date.now() - day + hour
