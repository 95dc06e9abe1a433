import { randomUUID } from 'node:crypto'
import type { OrganizationNode } from '../../src/api/accountSetup.ts'
import type { Member, Organization } from '../../src/api/settings.ts'
import type { Role } from '@/store/centre/profile'
import { only } from './lists.ts'
import { shopsOf } from './shops.ts'
import { staff } from './staff.ts'

export type DemoMember = Member & {
  password: string
  /** Empty: the member can't be reached by SMS, or by e-mail. */
  phone: string
  email: string
  /** What they may do for others. */
  roles: Role[]
}

/** What others see of somebody beside their words and deeds. */
export type Person = Pick<Member, 'id' | 'fullName' | 'headPortraitPath' | 'organization'>

export type DemoOrganization = Organization & { code: string; parentId: string }
export type TopicType = { id: string; name: string; topics: { id: string; name: string }[] }

export type Company = {
  organization: Organization & { path: string; shortName: string }
  departments: Organization[]
  /** The whole tree, the firm itself first. */
  organizations: DemoOrganization[]
  topicTypes: TopicType[]
  /** Those who sign in, then everybody else, then whoever joins. */
  members: DemoMember[]
  /** Who bears that name, for the stories that areas tell: a name that nobody has is a mistake. */
  named: (fullName: string) => Person
  /**
   * The member of that account, phone number or e-mail address. "learner+anything" and every phone number that
   * begins with 139 is a fresh colleague of "learner": a test takes one of its own.
   */
  findMember: (account: string) => DemoMember | undefined
  addMember: (person: NewMember) => DemoMember
}

type NewMember = Pick<DemoMember, 'name' | 'fullName' | 'password'> &
  Partial<Pick<DemoMember, 'id' | 'headPortraitPath' | 'phone' | 'email' | 'initSetting' | 'roles'>> & {
    organization: Organization
  }

const root: Company['organization'] = {
  id: 'c0a80001-0000-4000-8000-000000000001',
  name: 'Orvane学堂',
  path: 'orvane',
  shortName: 'Orvane',
}

const departments: Organization[] = [
  { id: 'dept-sales', name: '华东销售部' },
  { id: 'dept-service', name: '客户服务中心' },
  { id: 'dept-safety', name: '安全生产部' },
  { id: 'dept-people', name: '人力资源部' },
]

const organizations: DemoOrganization[] = [
  { id: root.id, name: root.name, code: 'orvane', parentId: '' },
  ...departments.map((department) => ({ ...department, code: department.id, parentId: root.id })),
  { id: 'team-shanghai', name: '上海门店组', code: 'team-shanghai', parentId: 'dept-sales' },
  { id: 'team-hangzhou', name: '杭州门店组', code: 'team-hangzhou', parentId: 'dept-sales' },
  { id: 'team-hotline', name: '热线服务组', code: 'team-hotline', parentId: 'dept-service' },
  ...shopsOf(root.id),
]

const topicTypes: TopicType[] = [
  {
    id: 'topics-sales',
    name: '销售与服务',
    topics: [
      { id: 'topic-store', name: '门店销售' },
      { id: 'topic-customer', name: '客户沟通' },
      { id: 'topic-complaint', name: '投诉处理' },
    ],
  },
  {
    id: 'topics-safety',
    name: '安全生产',
    topics: [
      { id: 'topic-fire', name: '消防安全' },
      { id: 'topic-first-aid', name: '急救知识' },
    ],
  },
  {
    id: 'topics-growth',
    name: '职场成长',
    topics: [
      { id: 'topic-newcomer', name: '新员工入职' },
      { id: 'topic-lead', name: '团队管理' },
      { id: 'topic-office', name: '办公技能' },
    ],
  },
  {
    id: 'topics-life',
    name: '健康与生活',
    topics: [
      { id: 'topic-mind', name: '心理健康' },
      { id: 'topic-time', name: '时间管理' },
      { id: 'topic-green', name: '绿色办公' },
      { id: 'topic-charity', name: '公益活动' },
    ],
  },
]

/** The demo company: one story that all areas tell together. */
export function createCompany(): Company {
  const members: DemoMember[] = []

  function addMember({
    phone = '',
    email = '',
    initSetting = 1,
    roles = [],
    ...person
  }: NewMember): DemoMember {
    const member: DemoMember = {
      id: `member-${person.name}`,
      ...person,
      phone,
      email,
      initSetting,
      roles,
      rootOrganization: { id: root.id, name: root.name },
      companyOrganization: { id: root.id, name: root.name },
    }
    members.push(member)
    return member
  }

  function findMember(account: string): DemoMember | undefined {
    const known = members.find(({ name, phone, email }) => account && [name, phone, email].includes(account))
    if (known) return known
    const isPhone = /^139\d{8}$/.test(account)
    const model = isPhone ? 'learner' : /^(\w+)\+./.exec(account)?.[1]
    const pattern = members.find(({ name }) => name === model)
    if (!pattern) return undefined
    // Whose model has no phone is reached by e-mail, too.
    const email = pattern.email && !pattern.phone ? `${account}@orvane.example` : ''
    const id = `member-${account}`
    return addMember({ ...pattern, id, name: account, phone: isPhone ? account : '', email })
  }

  function named(fullName: string): Person {
    const member = members.find((member) => member.fullName === fullName)
    if (!member) throw new Error(`Nobody in the demo company is called ${fullName}.`)
    return personOf(member)
  }

  addMember({
    name: 'learner',
    password: 'learner123',
    fullName: '林晓雯',
    phone: '13800000001',
    email: 'learner@orvane.example',
    organization: departments[0]!,
  })
  // Has every role, and so every panel of the management page.
  addMember({
    name: 'teacher',
    password: 'teacher123',
    fullName: '周启明',
    phone: '13800000002',
    organization: departments[2]!,
    roles: ['lecturer', 'expert', 'supervisor', 'approver', 'headTeacher'],
  })
  addMember({
    name: 'manager',
    password: 'manager123',
    fullName: '陈若溪',
    email: 'manager@orvane.example',
    organization: departments[3]!,
    roles: ['supervisor'],
  })
  addMember({
    name: 'lecturer',
    password: 'lecturer123',
    fullName: '顾南乔',
    organization: departments[1]!,
    roles: ['lecturer'],
  })
  addMember({
    name: 'headteacher',
    password: 'headteacher123',
    fullName: '何静怡',
    organization: departments[3]!,
    roles: ['headTeacher'],
  })
  addMember({
    name: 'approver',
    password: 'approver123',
    fullName: '宋立成',
    organization: departments[0]!,
    roles: ['approver'],
  })
  // Has the password that an administrator gave, and neither phone nor e-mail.
  addMember({
    name: 'newcomer',
    password: 'newcomer123',
    fullName: '许嘉禾',
    initSetting: 0,
    organization: departments[1]!,
  })

  for (const { organizationId, ...person } of staff) {
    const { id, name } = organizations.find((organization) => organization.id === organizationId)!
    addMember({ ...person, name: person.id, password: randomUUID(), organization: { id, name } })
  }

  return { organization: root, departments, organizations, topicTypes, members, named, findMember, addMember }
}

/** What lies right below an organisation. */
export function childrenOf({ organizations }: Company, parentId = ''): OrganizationNode[] {
  return organizations
    .filter((organization) => organization.parentId === parentId)
    .map(({ id, name, code }) => ({
      id,
      name,
      code,
      isParent: organizations.some((organization) => organization.parentId === id),
    }))
}

export function personOf({ id, fullName, headPortraitPath, organization }: DemoMember): Person {
  return { id, fullName, headPortraitPath, organization }
}

/** A member as everybody may see it. */
export function publicRecord(member: DemoMember): Member {
  return {
    ...only(member, 'id', 'name', 'fullName', 'headPortraitPath', 'initSetting'),
    ...only(member, 'rootOrganization', 'organization', 'companyOrganization'),
  }
}
