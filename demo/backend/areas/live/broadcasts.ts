import type { LiveRow } from '@/api/activity'
import type { GenseeInfo, GenseeRecord, LiveStatus } from '@/api/live'
import type { Summary } from '@/api/summaries'
import type { DemoMember } from '../../company.ts'
import type { Demo } from '../../index.ts'
import { day, minute } from '../../time.ts'
import { signPicture } from '../course/covers.ts'

export type Broadcast = Summary &
  LiveRow &
  Pick<GenseeRecord, 'genseeDesc' | 'lecturers' | 'lecturerDesc' | 'businessTopics' | 'url'> &
  Pick<GenseeInfo, 'liveType' | 'viewPerson' | 'viewPersonExternal' | 'isDisplaySystem'> & {
    startTime: number
    estimateDuration: number
    avgScore: number
    courseHour: number
    credit: number
    /** 0 the Gensee room, 1 on a computer only, 2 the RTC room. */
    supplyType: 0 | 1 | 2
    /** The member who has created it in the app. */
    releaseMemberId?: string
    /** What comes with it: type (0 exam, 1 survey, 3 course) and id. */
    resources?: [type: number, id: string][]
    /** Courses that were made of it. */
    reviews?: string[]
    recordings?: number
    /** What it was about can be looked at again on its own page. */
    hasReview?: boolean
  }

const zhou = { lecturerName: '周启明' }
const shen = { lecturerName: '沈佳怡' }

/** What each broadcast brings whoever watches it. */
export const worth = { courseHour: 1.5, credit: 2 }

/** In every state, and always one that begins in a few minutes. */
export function createBroadcasts({ files }: Demo): Broadcast[] {
  const now = Date.now()
  const firstRound = now - 20 * minute
  const round = 90
  const usual = { ...worth, liveType: 1, supplyType: 2, avgScore: 86 } as const
  return [
    {
      ...usual,
      id: 'live-service',
      subject: '门店服务直播：把投诉变成回头客',
      viewNumber: 158,
      startTime: now + 2 * minute,
      estimateDuration: 45,
      coverPath: 'app/covers/customer-talk.svg',
      genseeDesc: '<p>顾客为什么生气？怎样在三分钟里让他愿意再来一次？两位店长把真实的投诉重演一遍。</p>',
      lecturers: [shen],
      businessTopics: [{ topicId: 'topic-complaint' }],
      resources: [[3, 'customer-talk']],
    },
    {
      ...usual,
      id: 'live-windows',
      subject: '新春橱窗陈列现场讲解',
      viewNumber: 364,
      // Held again and again, so that one is always on air.
      get startTime() {
        const at = Date.now()
        return at - ((at - firstRound) % (round * minute))
      },
      estimateDuration: round,
      avgScore: 92,
      genseeDesc:
        '<p>从空橱窗到开灯，一步一步做给你看：</p><ul><li>主推商品放在哪里，路过的人才会停下来</li><li>红色用多少才喜庆、不杂乱</li><li>灯光怎样打，晚上也好看</li></ul><p>材料清单在“文件”里，看完可以马上动手。</p>',
      lecturers: [shen, zhou],
      lecturerDesc:
        '沈佳怡，上海旗舰店店长，十二年陈列经验。\n代表作：\n1. 人民路店新春橱窗\n2. 外滩店灯光改造',
      businessTopics: [{ topicId: 'topic-store' }, { topicId: 'topic-customer' }],
      resources: [
        [0, 'exam-live'],
        [3, 'customer-talk'],
      ],
      reviews: ['customer-talk'],
    },
    {
      ...usual,
      id: 'live-questions',
      subject: '会员积分答疑：你问我答',
      viewNumber: 87,
      coverPath: signPicture(files, 'gift-2', '#328b75', '#7bc8ac'),
      startTime: now - 10 * minute,
      estimateDuration: 60,
      supplyType: 0,
      genseeDesc: '<p>积分怎么算、怎么用、过期了怎么办？把顾客问倒你的问题带来。</p>',
      lecturers: [zhou],
      businessTopics: [{ topicId: 'topic-customer' }],
      resources: [[0, 'exam-live']],
    },
    {
      ...usual,
      id: 'live-leaders',
      subject: '店长夜话：怎样开好一次班前会',
      viewNumber: 0,
      coverPath: signPicture(files, 'moon', '#3f5aa6', '#8ea6e6'),
      startTime: now + day,
      estimateDuration: 60,
      supplyType: 0,
      lecturers: [zhou],
    },
    {
      ...usual,
      id: 'live-safety',
      subject: '安全培训第一课：身边的隐患',
      viewNumber: 1290,
      coverPath: signPicture(files, 'shield-check', '#ce6f31', '#faad67'),
      startTime: now - 12 * day,
      estimateDuration: 75,
      courseNumber: 0,
      supplyType: 0,
      genseeDesc: '<p>五张照片，五个隐患。先找一找，再听讲解。</p>',
      lecturers: [zhou],
      businessTopics: [{ topicId: 'topic-fire' }],
      recordings: 3,
    },
    {
      ...usual,
      id: 'live-hotline',
      subject: '热线同事的一天',
      viewNumber: 731,
      coverPath: signPicture(files, 'phone', '#9e5d85', '#d99cc2'),
      startTime: now - 30 * day,
      estimateDuration: 45,
      courseNumber: 2,
      lecturers: [shen],
      reviews: ['customer-talk', 'first-week'],
    },
    {
      ...usual,
      id: 'live-annual',
      subject: '年度培训总结会',
      viewNumber: 2210,
      startTime: now - 40 * day,
      estimateDuration: 120,
      hasReview: true,
      courseNumber: 1,
      supplyType: 0,
      liveType: 2,
      genseeDesc: '<p>这一年学了什么、改变了什么：三家门店的店长各讲十分钟。</p>',
      lecturers: [zhou, shen],
      url: '{origin}/app/pages/annual-meeting',
      reviews: ['daily-lessons'],
    },
  ]
}

/** Colleagues of `learner` share a name: what one of them has created is not held by all. */
export const isHeldBy = (
  { id, fullName }: DemoMember,
  { releaseMemberId = id, lecturers = [] }: Broadcast,
): boolean => releaseMemberId === id && lecturers.some(({ lecturerName }) => lecturerName === fullName)

/** By the platform's clock. */
export function statusOf({ startTime, estimateDuration }: Broadcast): LiveStatus {
  if (startTime > Date.now()) return 1
  return startTime + estimateDuration * minute > Date.now() ? 2 : 3
}
