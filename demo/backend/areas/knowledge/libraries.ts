/*
 * Makes the demo data that the library pages list and filter: category trees, documents, teachers,
 * suppliers and projects. Documents, teachers and projects each take their category from a
 * catalogue through subjectOf, which goes round the subjects by index. Most other values are
 * computed from the same index, so ids and names come out alike for the same company and classes,
 * while the dates made here count from the moment of the call. The functions keep no state between
 * calls; whoever calls them holds the arrays.
 */
import type { Category } from '@/api/categories'
import { knowledgeTypes, type KnowledgeType } from '@/api/knowledge'
import type { CompanyOrg, ProjectRow, TeachableCourse, Teacher, TeacherRow, WaresRow } from '@/api/library'
import type { Company } from '../../company.ts'
import { day } from '../../time.ts'
import type { DemoClass } from '../class/classes.ts'
import type { DemoKnowledge } from './items.ts'

/** The firm itself, what lies right below it, and so on. */
export function organizationsOf({ organizations }: Company): CompanyOrg[] {
  // Holds the depth of each unit already passed, so a parent has to stand before its children in
  // the list. The firm gets 1, a department right below it 2, a unit below that 3. A parent not
  // passed yet counts as 0, which puts its child at depth 1.
  const depths = new Map([['', 0]])
  return organizations.map(({ id, name, parentId }) => {
    const depth = (depths.get(parentId) ?? 0) + 1
    depths.set(id, depth)
    return { id, name, depth }
  })
}

/* Catalogues: a few groups, each with its subjects */

type Groups = Record<string, string[]>

/**
 * Names turn into ids, so within one catalogue no name may occur twice, be it a group or a
 * subject. Different catalogues may share a name, as three of them do with 急救.
 */
const groups: Partial<Record<string, Groups>> = {
  lib_information_category: { 门店: ['新店开业', '促销档期', '价格调整'], 总部: ['物流时效', '人事政策'] },
  lib_knowledge_category: { 卖场: ['退换货', '会员服务', '橱窗陈列'], 后场: ['库存盘点', '排班'] },
  lib_case_category: { 服务: ['投诉变回头客', '差评挽回', '雨天客流'], 销售: ['断码不断单', '团购订单'] },
  lib_courseware_category: { 安全: ['消防安全', '急救'], 技能: ['接待顾客', '羊绒洗护', '收银对账'] },
  lib_lecturer_category: { 销售与服务: ['接待顾客', '陈列'], 安全生产: ['消防', '急救'], 管理: ['带团队'] },
  lib_project_category: { 管理: ['新任组长', '店长'], 专业: ['急救', '办公技能'] },
}

/**
 * The catalogue in front keeps equal names apart: lib_project_category-急救 is not
 * lib_lecturer_category-急救.
 */
const idOf = (catalogue: string, name: string): string => `${catalogue}-${name}`

export function catalogueOf(name: string): Category[] {
  // The tree is flattened: a group comes right before its subjects, and only subjects carry a
  // parentId. A name without an entry gives an empty list, not an error.
  return Object.entries(groups[name] ?? {}).flatMap(([group, subjects]) => [
    { id: idOf(name, group), name: group },
    ...subjects.map((subject) => ({
      id: idOf(name, subject),
      name: subject,
      parentId: idOf(name, group),
    })),
  ])
}

/** The categories at the ends of a catalogue, in turn. */
function subjectOf(catalogue: string, index: number): Category {
  // Groups have no parentId and drop out here, so nothing is ever filed under a group itself.
  const subjects = catalogueOf(catalogue).filter(({ parentId }) => parentId)
  // The index wraps round: with five subjects, index 7 gives the third one. A catalogue without
  // subjects would give undefined in spite of the type, so each one used here needs at least one.
  return subjects[index % subjects.length]!
}

/* Documents: each subject in five forms */

const { doc, excel, pdf, ppt, mp3, mp4 } = knowledgeTypes
type Form = [ending: string, type: KnowledgeType]

/**
 * The keys are tied to the catalogue names: library.ts turns library_case into lib_case_category
 * by replacing text, so a new library has to follow that pattern. Each library also needs five
 * forms, because waresOf counts on 25 documents, five to a form.
 */
const libraries: Record<string, { catalogue: string; forms: Form[] }> = {
  library_information: {
    catalogue: 'lib_information_category',
    forms: [
      ['通知.pdf', pdf],
      ['常见问题.docx', doc],
      ['附表.xlsx', excel],
      ['宣讲.pptx', ppt],
      ['解读录音.mp3', mp3],
    ],
  },
  library_knowledge: {
    catalogue: 'lib_knowledge_category',
    forms: [
      ['操作步骤.docx', doc],
      ['检查表.xlsx', excel],
      ['图解.pdf', pdf],
      ['示范.mp4', mp4],
      ['培训材料.pptx', ppt],
    ],
  },
  library_case: {
    catalogue: 'lib_case_category',
    forms: [
      ['：案例全文.pdf', pdf],
      ['：复盘.pptx', ppt],
      ['：对话录音.mp3', mp3],
      ['：现场视频.mp4', mp4],
      ['：讨论题.docx', doc],
    ],
  },
  library_courseware: {
    catalogue: 'lib_courseware_category',
    forms: [
      ['课件.pptx', ppt],
      ['讲师手册：教学目标、时间安排、课堂练习与常见提问的回答.pdf', pdf],
      ['示范.mp4', mp4],
      ['课后练习.docx', doc],
      ['评分表.xlsx', excel],
    ],
  },
}

/**
 * libraryType and organizationId are there for the filters of the document list, which compares
 * them with what the request asks for.
 */
export type DemoWares = DemoKnowledge & WaresRow & { libraryType: string; organizationId: string }

/** `knowledge` has a file of every kind. */
export function waresOf({ departments, named }: Company, knowledge: DemoKnowledge[]): DemoWares[] {
  const people = ['陈若溪', '沈一航', '顾南乔', '周启明'].map(named)
  return Object.entries(libraries).flatMap(([libraryType, { catalogue, forms }]) =>
    Array.from({ length: 25 }, (_, index): DemoWares => {
      // Subject and form move at different speeds, so the 25 documents pair each of five subjects
      // with each of five forms once. In library_information, index 7 gives subject 2 and form 1,
      // hence 价格调整常见问题.docx with the id library_information-8.
      const subject = subjectOf(catalogue, index)
      const [ending, type] = forms[Math.floor(index / 5)]!
      const department = departments[index % departments.length]!
      // The documents are five days apart, from 5 to 125 days old, so each library is already
      // ordered from newest to oldest. The list relies on this when no other order is asked for.
      const createTime = Date.now() - (index + 1) * 5 * day
      // The resource is borrowed from the first knowledge item of the same type; if a type had
      // none, building the list would throw. The file type is whatever follows the last dot of the
      // ending, so an ending needs its extension.
      return {
        id: `${libraryType}-${index + 1}`,
        name: subject.name + ending,
        type,
        fileType: ending.slice(ending.lastIndexOf('.') + 1),
        resourceId: knowledge.find((item) => item.type === type)!.resourceId,
        libraryType,
        categoryId: subject.id,
        organizationId: department.id,
        organizationName: department.name,
        uploadMember: people[index % people.length]!,
        auditStatus: 1,
        collectionMemberCount: 0,
        browseCount: (index * 173) % 700,
        downloadMemberCount: (index * 37) % 90,
        createTime,
        releaseTime: createTime,
      }
    }),
  )
}

/* Teachers */

export const teacherLevels: Category[] = [
  { id: 'level-senior', name: '高级讲师' },
  { id: 'level-senior-lead', name: '首席', parentId: 'level-senior' },
  { id: 'level-senior-guest', name: '特聘', parentId: 'level-senior' },
  { id: 'level-middle', name: '中级讲师' },
  { id: 'level-junior', name: '初级讲师' },
]

/**
 * The fields added here serve the filters of the teacher list, apart from courses, which a
 * teacher's own page shows. An outsider has no lecturerlevel.
 */
export type DemoTeacher = TeacherRow &
  Teacher & {
    joinLibraryType: '1' | '2'
    organizationId: string
    lecturerCategoryId: string
    lecturerlevel?: string
    courses: Omit<TeachableCourse, 'id'>[]
  }

/**
 * Picked by position, so each surname has to be a single character. 25 surnames and seven given
 * names have no common factor, so a pair comes back only after 175 steps, far beyond the 45
 * teachers.
 */
const families = '李王张刘杨赵黄吴徐孙胡朱高林何郭马罗梁宋郑谢韩唐冯'
const givenNames = ['文博', '若兰', '建平', '思齐', '雅宁', '志远', '晓东']

/** Colleagues from the departments, and every fifth from outside. */
export function teachersOf({ departments, members, named, organization }: Company): DemoTeacher[] {
  const known = ['周启明', '顾南乔', '陈若溪']
  const fromDepartments = members.filter(
    // Nobody teaches on their first day.
    ({ initSetting, organization }) => initSetting && departments.some(({ id }) => id === organization.id),
  )
  // The known names go first and the Set keeps that order, which isKnown below depends on. It also
  // drops a known name that turns up again among the departments, and leaves one entry where
  // colleagues share a name.
  const insiders = [...new Set([...known, ...fromDepartments.map(({ fullName }) => fullName)])].map(named)
  return Array.from({ length: 45 }, (_, index): DemoTeacher => {
    // Subtracting the outsiders passed so far leaves no gap among the insiders: index 3 takes
    // insider 3, index 4 is an outsider, index 5 takes insider 4. The 45 places use up to 36
    // insiders; if there are fewer, the remaining places go to outsiders too.
    const insider = index % 5 === 4 ? undefined : insiders[index - Math.floor(index / 5)]
    const department = insider?.organization ?? departments[(index + 2) % departments.length]!
    const level = insider && teacherLevels[index % teacherLevels.length]
    const subject = subjectOf('lib_lecturer_category', index)
    // Indexes 0 to 2 are insiders, so they match the three known names exactly. Only these get an
    // introduction and courses.
    const isKnown = index < known.length
    return {
      id: insider?.id ?? `outsider-${index + 1}`,
      lecturerName:
        insider?.fullName ?? families[index % families.length]! + givenNames[index % givenNames.length]!,
      headPortraitPath: insider?.headPortraitPath,
      lecturerType: insider ? 0 : 1,
      teacherOrg: department.name,
      levelName: level?.name,
      joinLibraryType: index < 25 ? '2' : '1',
      organizationId: department.id,
      lecturerCategoryId: subject.id,
      lecturerlevel: level?.id,
      jobName: insider ? '培训主管' : '',
      companyName: organization.name,
      content: isKnown ? `${index + 6} 年门店经验，擅长把规定讲成故事，课后还能用得上。` : '',
      contentRich: isKnown
        ? `<p>${index + 6} 年门店经验，擅长把规定讲成<strong>故事</strong>。</p>
          <ul><li>每年授课约 30 场</li><li>学员满意度 9.4 分</li></ul>
          <p>课前会先到门店走一圈，用学员自己的例子上课。</p>`
        : '',
      courses: isKnown
        ? [`${subject.name}：从规定到习惯`, `${subject.name}现场演练`].map((name) => ({
            name,
            libraryCategory: { name: subject.name },
            libraryLecturerScopeNames: '华东各门店、总部',
            contentRich: '<p>半天，二十人以内。需要一间可以走动的教室。</p>',
          }))
        : [],
    }
  })
}

/* Projects: classes of today, and earlier ones that can be held again */

export const suppliers: Category[] = ['Tavello 培训', 'Kirune 咨询', 'Somaro 教育'].map((name, index) => ({
  id: `supplier-${index + 1}`,
  name,
}))

export type DemoProject = ProjectRow & { categoryId: string; implementDept: string; supplierIds: string }

/**
 * Both library.ts and projects.ts call this and keep their own arrays. They can look up each
 * other's ids because an id comes from the class or from the index alone.
 */
export function projectsOf({ departments }: Company, classes: DemoClass[]): DemoProject[] {
  const rounds = ['春季班', '夏季班', '秋季班', '冬季班']
  return Array.from({ length: 25 }, (_, index): DemoProject => {
    // The first projects are the demo's classes; once those run out, earlier ones are made up.
    // Where no class has index 6, the project is class-earlier-6, which began 180 days ago and
    // lasted three days. Category, department and supplier come from the index in both cases, not
    // from the class.
    const known = classes[index]
    const subject = subjectOf('lib_project_category', index)
    const department = departments[index % departments.length]!
    const supplier = suppliers[index % suppliers.length]!
    const startTime = known?.startTime ?? Date.now() - index * 30 * day
    const id = known?.id ?? `class-earlier-${index}`
    return {
      id,
      classId: id,
      className: known?.className ?? `${subject.name}训练营（${rounds[index % rounds.length]}）`,
      coverPath: known?.coverPath,
      startTime,
      endTime: known?.endTime ?? startTime + 3 * day,
      implementOrganization: { name: department.name },
      supplierName: supplier.name,
      categoryId: subject.id,
      implementDept: department.id,
      supplierIds: supplier.id,
    }
  })
}
