/*
 * Builds the stock of the knowledge base: a few dozen hand-written items and a thousand daily
 * reports, each pointing to a file registered with the demo's file store. A story names only what
 * is special about an item; `createKnowledge` fills in the rest with numbers derived from its
 * position, so they are the same at each start. `rowOf` and `recordOf` then cut an item down to
 * what a list or its own page may show.
 */
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { knowledgeTypes, type Knowledge, type KnowledgeRow, type KnowledgeType } from '@/api/knowledge'
import type { Person } from '../../company.ts'
import type { Demo } from '../../index.ts'
import { only } from '../../lists.ts'
import { day } from '../../time.ts'

/**
 * Adds what the server needs for sorting, filtering and dating; `rowOf` and `recordOf` pick fields
 * by name, so a field added here does not go out by itself.
 */
export type DemoKnowledge = Knowledge & {
  uploadMember: Person
  categoryId: string
  collectionMemberCount: number
  createTime: number
  /** The platform has withdrawn it since the list was made. */
  isGone?: boolean
}

const { mp4, mp3, doc, pdf, excel, ppt, epub, txt, other, zip } = knowledgeTypes

/**
 * `category` is the path of names without the leading 'k-', and must match a category's id once
 * that is added. `publisher` is a full name that the company has to know.
 */
type Story = [
  id: string,
  name: string,
  type: KnowledgeType,
  category: string,
  publisher: string,
  /** `like`: the demo file that it shows. */
  more?: Partial<DemoKnowledge> & { like?: string },
]

/** What colleagues have shared, the newest first. */
const stories: Story[] = [
  ['welcome', '新同事第一周指南.pdf', pdf, '制度与办公-办公模板', '陈若溪'],
  [
    'phrases',
    '门店常用话术.pdf',
    pdf,
    '销售与服务-接待顾客-话术',
    '顾南乔',
    { browseCount: 940, downloadMemberCount: 210, avgScore: 9.2, like: 'phrases.pdf' },
  ],
  [
    'display',
    '橱窗陈列图集.pptx',
    ppt,
    '销售与服务-陈列-橱窗',
    '沈一航',
    { browseCount: 655, downloadMemberCount: 180, integral: 20, avgScore: 8.6, like: 'display.pdf' },
  ],
  [
    'claims',
    '退换货流程表.xlsx',
    excel,
    '销售与服务-收银-退换货',
    '顾南乔',
    { browseCount: 512, downloadMemberCount: 133 },
  ],
  [
    'extinguisher',
    '三十秒学会用灭火器.mp4',
    mp4,
    '安全生产-消防-器材',
    '周启明',
    {
      browseCount: 488,
      downloadMemberCount: 96,
      avgScore: 9.6,
      like: 'extinguisher.mp4',
      description:
        '提、拔、握、压，四个动作三十秒。\n看完走到门口找一找：离你最近的灭火器在哪里？压力指针在绿区吗？',
    },
  ],
  [
    'voice',
    '热线录音：安抚顾客.mp3',
    mp3,
    '销售与服务-接待顾客-投诉处理',
    '顾南乔',
    { browseCount: 367, downloadMemberCount: 58, integral: 5, like: 'service-voice.mp3' },
  ],
  [
    'safety',
    '门店安全检查表.pdf',
    pdf,
    '安全生产-消防',
    '周启明',
    { browseCount: 342, downloadMemberCount: 120, avgScore: 8.1, like: 'handbook.pdf' },
  ],
  [
    'wool',
    '羊绒衫怎么洗、怎么晾、怎么收：写给顾客，也写给我们自己的十二条建议.docx',
    doc,
    '产品知识-面料与洗护-羊毛羊绒',
    '沈一航',
    { avgScore: 8.9 },
  ],
  [
    'fire-quiz',
    '灭火器选择小测验',
    zip,
    '安全生产-消防-器材',
    '周启明',
    { resourceId: 'fire-quiz', fileType: 'zip' },
  ],
  [
    'listening',
    '倾听的力量.epub',
    epub,
    '销售与服务-接待顾客',
    '陈若溪',
    {
      integral: 10,
      browseCount: 204,
      avgScore: 9.4,
      description:
        '为什么顾客说了三遍，我们还是没听见？八个门店里的真实对话，每章后面有一个当天就能练的小动作。',
    },
  ],
  [
    'season',
    '秋冬系列搭配手册.pdf',
    pdf,
    '产品知识-新品手册-秋冬系列',
    '沈一航',
    { integral: 1000, browseCount: 1280 },
  ],
  ['leave', '年假怎么算.txt', txt, '制度与办公-人事制度-假期-年假', '陈若溪', { allowDown: 1 }],
  ['old-prices', '春季价目表（旧）.xlsx', excel, '产品知识-新品手册-春夏系列', '沈一航', { isGone: true }],
  ['campaign', '会员日互动页.zip', zip, '销售与服务-接待顾客-会员', '沈一航'],
  ['logo', '门店标识素材.ai', other, '制度与办公-办公模板', '陈若溪'],
  ['stock', '盘点十步.docx', doc, '销售与服务-收银-盘点', '顾南乔', { integral: 5 }],
  ['escape', '疏散演练实录.mp4', mp4, '安全生产-消防-疏散', '周启明', { like: 'escape.mp4' }],
  ['members', '会员日活动复盘.pptx', ppt, '销售与服务-接待顾客-会员', '沈一航'],
  ['down-jackets', '羽绒服填充物图解.pdf', pdf, '产品知识-面料与洗护-羽绒', '沈一航', { avgScore: 7.8 }],
  ['meeting', '会议纪要模板.docx', doc, '制度与办公-办公模板-会议', '陈若溪'],
  ['shift', '排班表模板.xlsx', excel, '制度与办公-人事制度-考勤-排班', '陈若溪'],
  ['sizes', '童装尺码对照.pdf', pdf, '产品知识-尺码与搭配-童装', '林晓雯'],
  ['complaints', '投诉升级流程.pdf', pdf, '销售与服务-接待顾客-投诉处理', '顾南乔'],
  ['silk', '真丝洗护录音课.mp3', mp3, '产品知识-面料与洗护-真丝', '沈一航', { like: 'service-voice.mp3' }],
  // One waits for its review, one was refused: only who has published them sees these.
  ['fitting-room', '试衣间整理清单.docx', doc, '销售与服务-接待顾客', '林晓雯', unseen(0, 1)],
  ['flyer', '去年的促销海报.pdf', pdf, '制度与办公-办公模板', '林晓雯', unseen(2, 8)],
]

/**
 * `days` tells how long ago the item was sent in. The time is worked out when the module loads, as
 * `stories` is a constant; other items are dated when `createKnowledge` runs.
 */
function unseen(auditStatus: number, days: number): Partial<DemoKnowledge> {
  return { auditStatus, browseCount: 0, downloadMemberCount: 0, createTime: Date.now() - days * day }
}

/**
 * Kinds that are missing here are served as 'application/pdf', because their items show a PDF
 * whatever their name says.
 */
const contentTypes: Partial<Record<KnowledgeType, string>> = { [mp4]: 'video/mp4', [mp3]: 'audio/mpeg' }

/** Items of every kind, free and for points. The reports of a thousand days show only in their own category. */
export function createKnowledge({ company, files }: Demo): {
  items: DemoKnowledge[]
  daily: DemoKnowledge[]
} {
  // Resolved from this module's own folder, so the directory in which the server is started does
  // not matter.
  const folder = join(import.meta.dirname, '../../files')
  // Registers one file under the item's name and returns its id. Several items may show the same
  // demo file, yet each has an entry of its own. Spreadsheets also get the address of a page that
  // displays them.
  const upload = (id: string, name: string, type: KnowledgeType, like: string): string => {
    const bytes = readFileSync(join(folder, like))
    const viewer = type === excel ? '{origin}/app/pages/claims-table' : undefined
    return files.add({ id, name, type: contentTypes[type] ?? 'application/pdf', bytes, viewer }).id
  }

  // `like` is taken out so that it does not end up in the item, and `more` is spread last so that
  // a story's own values win. 'wool' at position 7 sets only its average, so it gets 30 + 259 %
  // 160 = 129 views, 4 + 91 % 40 = 15 downloads, 35 % 17 = 1 collection and an age of 21 days.
  const items = stories.map(
    ([id, name, type, category, publisher, { like = 'safety-guide.pdf', ...more } = {}], at) => ({
      id: `knowledge-${id}`,
      name,
      type,
      fileType: name.slice(name.lastIndexOf('.') + 1),
      resourceId: upload(`file-knowledge-${id}`, name, type, like),
      categoryId: `k-${category}`,
      uploadMember: company.named(publisher),
      auditStatus: 1,
      collectionMemberCount: (at * 5) % 17,
      browseCount: 30 + ((at * 37) % 160),
      downloadMemberCount: 4 + ((at * 13) % 40),
      createTime: Date.now() - at * 3 * day,
      ...more,
    }),
  )
  // Uploaded once and shared by all the reports, which spares a thousand copies of the same bytes.
  const report = upload('file-knowledge-report', '门店日报.pdf', pdf, 'safety-guide.pdf')
  const reporter = company.named('林晓雯')
  // One report per day going back from now, so 'knowledge-daily-1' is today's and the newest comes
  // first.
  const daily = Array.from({ length: 1000 }, (_, at) => {
    const createTime = Date.now() - at * day
    // The date in the name is the UTC day, which can differ from the local one around midnight.
    const date = new Date(createTime).toISOString().slice(0, 10)
    return {
      id: `knowledge-daily-${at + 1}`,
      name: `${date} 门店日报.pdf`,
      type: pdf,
      fileType: 'pdf',
      resourceId: report,
      categoryId: 'k-daily',
      uploadMember: reporter,
      auditStatus: 1,
      collectionMemberCount: 0,
      browseCount: (at * 7) % 90,
      createTime,
    }
  })
  return { items, daily }
}

/**
 * `as const` keeps the literal names, so that `only` can be typed by these fields. A number added
 * here shows in lists and on the item's page, as `recordOf` builds on `rowOf`.
 */
const counted = ['downloadMemberCount', 'browseCount', 'avgScore', 'integral'] as const

/**
 * The publisher is cut to the full name, so no other detail of the person reaches a list.
 */
export function rowOf(item: DemoKnowledge): KnowledgeRow {
  return {
    ...only(item, 'id', 'name', 'type', ...counted),
    uploadMember: only(item.uploadMember, 'fullName'),
  }
}

/** On its own page. The ending of its file is told where the type alone would say something else. */
export function recordOf(item: DemoKnowledge): Knowledge {
  // `rowOf` has dropped the publisher's id, so it is added here as a field of its own.
  return {
    ...rowOf(item),
    ...only(item, 'description', 'resourceId', 'cover', 'auditStatus', 'allowDown', 'collectionMemberCount'),
    uploadMemberId: item.uploadMember.id,
    fileType: item.fileType === 'epub' ? 'epub' : undefined,
  }
}
