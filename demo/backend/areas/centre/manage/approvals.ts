import type { Approval, ApprovalKind, ApprovalNode, ApprovalRecord } from '@/api/centre/approvals'
import type { DemoMember, Person } from '../../../company.ts'
import type { Demo } from '../../../index.ts'
import { oneOf } from '../../../lists.ts'
import { refuse } from '../../../refusal.ts'
import { day, hour } from '../../../time.ts'

type DemoRequest = ApprovalRecord & {
  id: string
  applicantId: string
  /** Who has had a say, by their member id. */
  decidedBy: string[]
}

export type Approvals = {
  listOf: (member: DemoMember, kind: ApprovalKind) => Approval[]
  find: (member: DemoMember, id: string) => ApprovalRecord
  isWaitingFor: (member: DemoMember, id: string) => boolean
  decide: (member: DemoMember, id: string, agrees: boolean, opinion: string) => void
  withdraw: (member: DemoMember, businessId: string) => void
  ask: (applicant: DemoMember, courseId: string) => void
}

const refused = 0
const agreed = 1
const withdrawn = 2
const pending = 3
const underWay = 4

/**
 * Requests for courses. What `learner` asks for goes through the hands of `teacher` and then of `approver`; the
 * requests of `learner+anna` go to `teacher+anna` and `approver+anna`: each three work undisturbed.
 */
export function createApprovals({ company }: Demo): Approvals {
  const offices = new Map<string, DemoRequest[]>()

  function officeOf({ name }: DemoMember): DemoRequest[] {
    const ending = name.replace(/^\w+/, '')
    if (!offices.has(ending)) {
      offices.set(ending, [])
      openOffice(ending)
    }
    return offices.get(ending)!
  }

  const memberOf = (role: string, ending: string): DemoMember => company.findMember(role + ending)!

  /** What lies there already. */
  function openOffice(ending: string): void {
    const teacher = memberOf('teacher', ending)
    const approver = memberOf('approver', ending)
    const newcomer = company.named('许嘉禾')
    const colleague = company.named('沈一鸣')

    add(ending, 'process-1', 'fire-safety', newcomer, hour)
    const halfway = add(ending, 'process-2', 'customer-talk', colleague, 2 * day)
    say(halfway, teacher, agreed, '下周的接待需要他，请优先安排。', day)
    add(ending, 'process-3', 'partner-lecture', approver, 20 * hour)
    const early = add(ending, 'process-4', 'finance-system', approver, 30 * day)
    say(early, teacher, refused, '请先学完《新员工入职第一周》，再来申请。', 28 * day)
    const passed = add(ending, 'approval-finance', 'finance-system', colleague, 8 * day)
    say(passed, teacher, agreed, '', 7 * day)
    say(passed, approver, agreed, '同意，请在月底前学完。', 6 * day)
  }

  function add(ending: string, id: string, courseId: string, applicant: Person, ago = 0): DemoRequest {
    const approver = memberOf('approver', ending)
    const request: DemoRequest = {
      id,
      status: underWay,
      bussineId: `${courseId}_1`,
      startUser: applicant.fullName,
      startUserDepartmentName: applicant.organization.name,
      applicantId: applicant.id,
      startTime: Date.now() - ago,
      nodes: [
        nodeFor('课程负责人', memberOf('teacher', ending)),
        // Nobody decides for themselves.
        nodeFor('部门主管', applicant.id === approver.id ? memberOf('manager', ending) : approver),
        { type: 2, name: '结束', candidateList: [], userLists: [] },
      ],
      decidedBy: [],
    }
    reach(request.nodes[0]!)
    offices.get(ending)!.push(request)
    return request
  }

  const find = (member: DemoMember, id: string): DemoRequest => oneOf(officeOf(member), id)
  const isWaiting = (request: DemoRequest, { id }: DemoMember): boolean =>
    !!nodeInHand(request)?.candidateList.some(({ userId }) => userId === id)
  const belongs: Record<ApprovalKind, (request: DemoRequest, member: DemoMember) => boolean> = {
    unApproved: isWaiting,
    approved: ({ decidedBy }, { id }) => decidedBy.includes(id),
    orginal: ({ applicantId }, { id }) => applicantId === id,
  }

  return {
    find,
    listOf: (member, kind) =>
      officeOf(member)
        .filter((request) => belongs[kind](request, member))
        .sort((one, other) => other.startTime - one.startTime)
        .map(({ id, bussineId, status, startUser, startTime }) => ({
          processInstanceId: id,
          businessId: bussineId,
          status,
          originator: startUser,
          startTime,
          createTime: startTime,
        })),
    isWaitingFor: (member, id) => {
      const request = officeOf(member).find((request) => request.id === id)
      return !!request && isWaiting(request, member)
    },
    decide: (member, id, agrees, opinion) => {
      const request = find(member, id)
      if (!isWaiting(request, member)) refuse(3, 403)
      say(request, member, agrees ? agreed : refused, opinion)
    },
    withdraw: (member, businessId) => {
      const request = officeOf(member).find(
        ({ applicantId, bussineId, status }) =>
          applicantId === member.id && bussineId === businessId && status === underWay,
      )
      if (!request) return refuse(3)
      request.status = withdrawn
    },
    ask: (applicant, courseId) => {
      const ending = applicant.name.replace(/^\w+/, '')
      add(ending, `process-${officeOf(applicant).length + 1}`, courseId, applicant)
    },
  }
}

function nodeFor(name: string, { id, fullName, organization }: DemoMember): ApprovalNode {
  return {
    type: 0,
    name,
    nodeOrganizationName: organization.name,
    candidateList: [{ userId: id, userName: fullName }],
    userLists: [],
  }
}

/** From now on it waits for these people. */
function reach(node: ApprovalNode): void {
  node.taskId = `task-${node.name}`
  node.userLists = node.candidateList.map(({ userName }) => ({ userName, confirmResult: pending }))
}

function nodeInHand({ status, nodes }: DemoRequest): ApprovalNode | undefined {
  if (status !== underWay) return undefined
  return nodes.find(({ userLists }) => userLists.some(({ confirmResult }) => confirmResult === pending))
}

function say(request: DemoRequest, member: DemoMember, verdict: 0 | 1, comment: string, ago = 0): void {
  const node = nodeInHand(request)!
  node.userLists = [
    {
      userName: member.fullName,
      organizationName: member.organization.name,
      confirmResult: verdict,
      confirmTime: Date.now() - ago,
      comment,
    },
  ]
  request.decidedBy.push(member.id)
  const next = request.nodes[request.nodes.indexOf(node) + 1]
  if (verdict === refused) request.status = refused
  else if (next?.candidateList.length) reach(next)
  else request.status = agreed
}
