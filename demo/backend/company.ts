import type { Member, Organization } from '../../src/api/settings.ts'

export type DemoMember = Member & {
  password: string
  phone: string
  email: string
  /** Refused sign-ins since the last good one: from the third on, the captcha is asked for. */
  errorCount: number
}

export type Company = {
  organization: Organization & { path: string; shortName: string }
  departments: Organization[]
  members: DemoMember[]
  /** The member of that account or phone number. "learner+anything" is a fresh colleague of "learner". */
  findMember: (account: string) => DemoMember | undefined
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

/** The demo company: one story that all areas tell together. */
export function createCompany(): Company {
  const members = [
    person('learner', 'learner123', '林晓雯', '13800000001', departments[0]!),
    person('teacher', 'teacher123', '周启明', '13800000002', departments[2]!),
    person('manager', 'manager123', '陈若溪', '13800000003', departments[3]!),
  ]
  return {
    organization: root,
    departments,
    members,
    findMember: (account) => {
      const known = members.find((member) => member.name === account || member.phone === account)
      const [model, suffix] = account.split('+')
      const pattern = members.find((member) => member.name === model)
      if (known || !suffix || !pattern) return known
      const colleague = { ...pattern, id: `member-${account}`, name: account, phone: '', errorCount: 0 }
      members.push(colleague)
      return colleague
    },
  }
}

function person(
  name: string,
  password: string,
  fullName: string,
  phone: string,
  organization: Organization,
): DemoMember {
  return {
    id: `member-${name}`,
    name,
    fullName,
    phone,
    email: `${name}@orvane.example`,
    password,
    organization,
    rootOrganization: { id: root.id, name: root.name },
    companyOrganization: { id: root.id, name: root.name },
    initSetting: 1,
    errorCount: 0,
  }
}

/** A member as everybody may see it. */
export function publicRecord({ password: _password, errorCount: _errors, ...member }: DemoMember): Member {
  return member
}
