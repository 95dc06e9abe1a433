import type { Hit, HitKind } from '@/api/search'
import type { Demo } from '../../index.ts'
import { day, hour } from '../../time.ts'
import { createCourses } from '../course/courses.ts'
import { createExams } from '../exam/exams.ts'
import { createPortal } from '../home/portal.ts'
import { createKnowledge } from '../knowledge/items.ts'
import { createPaths } from '../path/paths.ts'
import { createSurveys } from '../survey/surveys.ts'

type Topic = { id: string; name: string }

/** Everything that can be found, as the platform's index has it: the most wanted kinds first. */
export function createIndex({ of, company }: Demo): Hit[] {
  const { courses, archive } = of(createCourses)
  const topics = company.topicTypes.flatMap((type) => type.topics)
  const labelsOf = (ids: string[] = []): Topic[] =>
    topics.filter(({ id }) => ids.includes(id)).map((topic) => ({ ...topic, group: 1 }))

  return [
    ...courses.map(({ id, name, description, coverPath, courseHour, topicIds }) => ({
      ...hit(1, id, name),
      description: description?.replace(/<[^>]+>/g, ''),
      coverPath,
      resourceHours: courseHour,
      labels: labelsOf(topicIds),
    })),
    ...of(createPaths).map(({ id, name = '', coverPath, url, subjectType }) => ({
      ...hit(2, id, name),
      coverPath,
      url,
      subjectType: subjectType ?? (url ? 4 : 1),
    })),
    ...lives,
    ...of(createKnowledge).items.map(({ id, name, type, uploadMember, createTime }) => ({
      ...hit(4, id, name),
      knowledgeType: type,
      author: uploadMember?.fullName,
      startTime: createTime,
      labels: [{ id: 'word-template', name: '模板', group: 0 }],
    })),
    ...competitions,
    ...of(createExams).map(({ id, name, startTime, endTime, topic }) => ({
      ...hit(6, id, name),
      startTime,
      endTime,
      examStatus: (startTime ?? 0) > now ? 3 : (endTime ?? now) < now ? 6 : 5,
      labels: labelsOf(topic?.map(({ topicId }) => topicId)),
    })),
    ...of(createSurveys).map(({ id, name, status }) => ({
      ...hit(7, id, name),
      startTime: now - 3 * day,
      endTime: now + 4 * day,
      researchStatus: status,
    })),
    ...classes,
    ...questions,
    ...createPortal(company).lecturers.map(({ id, lecturerName = '', lecturer }) => ({
      ...hit(10, id, lecturerName),
      author: lecturerName,
      authorId: company.members.find(({ fullName }) => fullName === lecturerName)?.id ?? id,
      description: `${lecturer?.organizationName} ${lecturer?.levelName ?? ''}`,
      labels: labelsOf(['topic-store', 'topic-customer']),
    })),
    ...topics.map(({ id, name }) => ({ ...hit(11, id, name), description: `大家都在聊的${name}` })),
    ...goods,
    ...archive.map(({ id, name, coverPath, courseHour }) => ({
      ...hit(1, id, name),
      coverPath,
      resourceHours: courseHour,
    })),
  ]
}

function hit(resourceType: HitKind, id: string, name: string): Hit {
  return { id, resourceType, name }
}

const now = Date.now()
const today = { startTime: now - hour, endTime: now + hour }
const tomorrow = { startTime: now + day, endTime: now + day + 2 * hour }
const lastWeek = { startTime: now - 7 * day, endTime: now - 7 * day + 2 * hour }

const lives: Hit[] = [
  { ...hit(3, 'live-service', '门店服务直播：把投诉变成回头客'), author: '林晓雯', liveStatus: 2, ...today },
  {
    ...hit(3, 'live-safety', '安全培训第一课：认识身边的风险'),
    author: '周启明',
    liveStatus: 1,
    ...tomorrow,
  },
  { ...hit(3, 'live-season', '春季新品发布'), author: '沈一航', liveStatus: 3, ...lastWeek },
]

const competitions: Hit[] = [
  { ...hit(5, 'match-display', '橱窗陈列大赛'), author: '华东销售部', gameStatus: 2, ...today },
  { ...hit(5, 'match-safety', '安全知识擂台赛'), author: '安全生产部', gameStatus: 1, ...tomorrow },
]

const classes: Hit[] = [
  { ...hit(8, 'class-lead', '第一次带团队（冬季班）'), author: '人力资源部', trainStatus: 5, ...today },
  { ...hit(8, 'class-first-aid', '急救员实操班'), author: '安全生产部', trainStatus: 3, ...tomorrow },
]

const questions: Hit[] = [
  '顾客说“再看看”，你会怎么接话？',
  '收银机断网时怎么登记订单？',
  '灭火器压力指针偏黄，需要报修吗？',
  '新同事第一周最需要什么帮助？',
  '安全通道 <1.2 米算合格吗？',
].map((title, index) => ({
  ...hit(9, `question-${index + 1}`, title),
  author: '许嘉禾',
  description: index === 0 ? '昨天接待了三位顾客，都说再看看就走了，想听听大家的办法。' : undefined,
  startTime: now - index * day - 2 * hour,
}))

const goods: Hit[] = [
  { ...hit(12, 'goods-cup', '学堂保温杯'), goodsIntegral: 800, description: '350 毫升，三种颜色。' },
  { ...hit(12, 'goods-kit', '家用安全急救包'), goodsIntegral: 1200 },
]
