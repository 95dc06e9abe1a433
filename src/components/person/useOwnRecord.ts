import { fetchPerson, type Person, type PersonChange } from '@/api/person'
import type { Organization } from '@/api/settings'
import { useLoaded, type Loaded } from '@/commons/lists/useLoaded'
import { root } from '@/commons/root'

/** The learner's own record. What they have changed shows at once, before the platform tells it again. */
export function useOwnRecord(): { loaded: Loaded<Person>; show: (changed: Person) => void } {
  const loaded = useLoaded(() => root.global.currentUser?.id, fetchPerson)
  return {
    loaded,
    show(changed) {
      loaded.value.value = changed
      void loaded.reload()
    },
  }
}

/** The record with a change that the platform has taken; `chosen` is how a value that was picked from a list reads. */
export function withChange(person: Person, change: PersonChange, chosen?: string): Person {
  const { name, account, sex, phoneNumber, newEmail, organizationId, majorPositionId, jobId, ...detail } =
    change
  const named = <Now>(id: string, now: Now): Organization | Now => (chosen ? { id, name: chosen } : now)
  return {
    ...person,
    ...(name && { fullName: name }),
    ...(account && { name: account, nameUpdate: true }),
    ...(sex !== undefined && { sex }),
    ...(phoneNumber && { phoneNumber }),
    ...(newEmail && { email: newEmail, tempField: undefined }),
    ...(organizationId && { organization: named(organizationId, person.organization) }),
    ...(majorPositionId && { majorPositionId, majoyPosition: named(majorPositionId, person.majoyPosition) }),
    ...(jobId && { job: named(jobId, person.job) }),
    memberDetail: {
      ...person.memberDetail,
      ...detail,
      ...(detail.politicalizationId && chosen && { politicalizationName: chosen }),
      ...(detail.credentialType && chosen && { credentialTypeName: chosen }),
    },
  }
}
