import type { Hit, HitKind } from '@/api/search'
import { coverOfKnowledge, type CoverType } from '@/commons/look/covers'
import { defineTexts } from '@/commons/texts'

const names = defineTexts({
  zh: {
    course: '课程',
    special: '专题',
    gensee: '直播',
    knowledge: '知识',
    competition: '赛事',
    exam: '考试',
    activity: '调研',
    class: '班级',
    question: 'Murmel',
    expert: '专家',
    topic: '话题',
    shop: '商品',
  },
  en: {
    course: 'Course',
    special: 'Learning path',
    gensee: 'Live',
    knowledge: 'Knowledge',
    competition: 'Match',
    exam: 'Exam',
    activity: 'Survey',
    class: 'Class',
    question: 'Murmelly',
    expert: 'Expert',
    topic: 'Topic',
    shop: 'Goods',
  },
})

/** What a part of the search is called in an address. */
export type Scope = keyof typeof names

/** Everything that can be found: its scope, and what is drawn where it has no picture. */
export const kinds: Record<HitKind, { scope: Scope; cover: CoverType }> = {
  1: { scope: 'course', cover: 'course' },
  2: { scope: 'special', cover: 'subject' },
  3: { scope: 'gensee', cover: 'gensee' },
  4: { scope: 'knowledge', cover: 'knowledge' },
  5: { scope: 'competition', cover: 'match' },
  6: { scope: 'exam', cover: 'subExam' },
  7: { scope: 'activity', cover: 'activity' },
  8: { scope: 'class', cover: 'class' },
  9: { scope: 'question', cover: 'bigBanner' },
  10: { scope: 'expert', cover: 'user' },
  11: { scope: 'topic', cover: 'topic' },
  12: { scope: 'shop', cover: 'gradeImg' },
}

export function nameOfKind(kind: HitKind): string {
  return names[kinds[kind].scope]
}

export function coverOf({
  resourceType,
  knowledgeType,
}: Pick<Hit, 'resourceType' | 'knowledgeType'>): CoverType {
  return resourceType === 4 ? coverOfKnowledge(knowledgeType) : kinds[resourceType].cover
}
