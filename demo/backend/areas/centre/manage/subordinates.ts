import type { DemoMember } from '../../../company.ts'
import type { Demo } from '../../../index.ts'

/** Who reports to a member: whoever leads somebody leads the customer service. */
export function createSubordinates({ company }: Demo): (member: DemoMember) => DemoMember[] {
  const people = company.members.filter(
    ({ organization, roles }) => /service|hotline/.test(organization.id) && !roles.length,
  )
  return ({ roles }) => (roles.includes('supervisor') ? people : [])
}
