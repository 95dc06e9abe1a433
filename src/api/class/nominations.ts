import { JustChanged } from '@/commons/lists/justChanged'
import type { Page } from '@/commons/lists/usePagedList'
import { promised, request } from '@/commons/request'
import { inPortions } from '../inPortions'
import { withTextId } from '../withTextId'
import { classPaths as paths } from './paths'

/** A department puts colleagues forward for a class. Times are milliseconds. */
export type ClassNomination = {
  classId: string
  classInfo: {
    className: string
    implementOrganization?: { name: string }
    organization?: { name: string }
    categoryName?: string
    startTime?: number
    endTime?: number
    trainPlace?: string
  }
  /** 0 not begun, 1 under way, 2 too late. */
  status: number
  /** How many shall be put forward, and how many have been. */
  reportNum: number
  reportNumFinish: number
  endTime: number
  /** Where they come from. */
  organizationId: string
  students: NominatedMember[]
}

/** `id` is that of the entry. */
export type NominatedMember = {
  id: string
  member: { id: string; fullName: string; headPortraitPath?: string }
}

/** The platform is always given the whole list: who was just taken out would be put forward again with the next one. */
const shortened = new JustChanged<ClassNomination>()

export function getReportDetails(id: string): Promise<ClassNomination> {
  return shortened.read(id, request.record<ClassNomination>(paths.classReportDetails(id)).then(nominationOf))
}

function nominationOf(answer: ClassNomination): ClassNomination {
  const { students = [], reportNumFinish = 0 } = answer
  return { ...answer, students, reportNumFinish }
}

/** `id`: of the entry. */
export function withoutNominee(nomination: ClassNomination, id: string): ClassNomination {
  const students = nomination.students.filter((nominee) => nominee.id !== id)
  const taken = nomination.students.length - students.length
  return { ...nomination, students, reportNumFinish: nomination.reportNumFinish - taken }
}

export type Candidate = {
  id: string
  fullName: string
  /** Of the account. */
  name: string
  memberDetail?: { headPortraitPath?: string }
}

export function getReportAddPerson(query: {
  organizationId: string
  fullName: string
  page: number
  pageSize: number
}): Promise<Page<Candidate>> {
  return request.page(paths.classReportAddPerson, query)
}

/** Saves the whole list. The answer names those who are members of the class already, and so were left out. */
export async function putReportAddperson(id: string, memberIds: string[]): Promise<string[]> {
  const body = { id, memberIds: JSON.stringify(memberIds) }
  const refused = await request.put<{ member: { fullName: string } }[]>(paths.classReportDetails(id), body)
  return (refused ?? []).map(({ member }) => member.fullName)
}

export async function deletePersonDatas(id: string, studentId: string): Promise<void> {
  const address = `${paths.classReportDeletePerson(id)}?${new URLSearchParams({ id, studentId })}`
  await promised(request.delete(address, undefined, { text: true }))
  shortened.note(id, (nomination) => withoutNominee(nomination, studentId))
}

/** A smaller `level` is higher up. */
export type OrganizationNode = { id: string; name: string; level: number }

/** The organisation, and those below it. */
export async function getOrganizationList(
  rootId: string,
  organizationId: string,
): Promise<OrganizationNode[]> {
  const nodes = await request.list<OrganizationNode>(paths.organizationList, { rootId, organizationId })
  return nodes.map(withTextId)
}

/** The main position of each member, in the order asked for. */
export function getPosition(memberIds: string[]): Promise<{ name: string; job: string }[]> {
  type Answer = { majoyPosition?: { name?: string; job?: { name?: string } } } | null
  return inPortions(memberIds, async (ids) => {
    const query = { memberIds: JSON.stringify(ids) }
    // An empty entry keeps its place: without it, people would be given the positions of others.
    const answer = await request.get<Answer[]>(paths.personPositionUrl, query, { telling: ['items'] })
    return ids.map((_, at) => {
      const position = answer?.[at]?.majoyPosition
      return { name: position?.name ?? '', job: position?.job?.name ?? '' }
    })
  })
}
