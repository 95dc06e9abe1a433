import { expect, it } from 'vitest'
import { useDemoBackend } from '../../../tests/demoBackend'
import { useLoginStore } from '../account/login'
import { useKnowledgeMapStore } from './knowledgeMap'
import { categories, graphNode, nodeKinds, type GraphNode } from './graphNode'

const { backend } = useDemoBackend()

/** "teacher" leads people. */
function signIn(account: string): string {
  const { company, sessions } = backend().demo
  const member = company.findMember(account)!
  useLoginStore().authorization = `Bearer__${sessions.open(member)}`
  return member.id
}

const nodeOf = (kind: keyof typeof nodeKinds, id: string): GraphNode =>
  graphNode({ id, name: id }, nodeKinds[kind], categories.content)
const namesOf = (nodes: GraphNode[]): string[] => nodes.map(({ showName }) => showName)

it.each([
  {
    account: 'teacher+ring',
    ring: ['学习内容', '猜你感兴趣', '门店顾问', '员工', '下属', '群组'],
  },
  { account: 'learner+ring', ring: ['学习内容', '猜你感兴趣', '门店顾问', '员工', '群组'] },
  { account: 'newcomer', ring: ['学习内容', '猜你感兴趣'] },
])('around $account stands what they have: $ring', async ({ account, ring }) => {
  const store = useKnowledgeMapStore()
  await store.mapTemplateInit(signIn(account))
  await expect.poll(() => namesOf(store.initDataList)).toEqual(ring)
})

it('what can’t be read leaves its nodes out, and nobody sees an empty graph for a whole one', async () => {
  const store = useKnowledgeMapStore()
  const id = signIn('teacher+part')
  const { trouble } = backend().controls
  trouble({ path: 'edit-detail', status: 500 })
  trouble({ path: 'get-member-tags', status: 500 })
  await store.mapTemplateInit(id)
  await expect.poll(() => namesOf(store.initDataList)).toEqual(['学习内容', '猜你感兴趣', '下属'])
  trouble({ path: '/api/v1/', status: 500 })
  await expect(store.mapTemplateInit(id)).rejects.toThrow()
})

it('what is slow joins the ring later, and costs a course neither its list nor its place', async () => {
  const store = useKnowledgeMapStore()
  const id = signIn('teacher+slow')
  let answer = (): void => undefined
  const until = new Promise<void>((resolve) => (answer = resolve))
  for (const path of ['get-member-tags', 'get-lecturers-by-course-id'])
    backend().controls.trouble({ path, until })
  const grown: GraphNode[] = []
  await store.mapTemplateInit(id)
  const related = await store.selectNode(nodeOf('course', 'fire-safety'), (late) => grown.push(...late))
  await expect
    .poll(() => namesOf(store.initDataList))
    .toEqual(['学习内容', '猜你感兴趣', '门店顾问', '员工', '下属'])
  expect(namesOf(related)).toContain('充电区安全')
  expect([store.status, store.courseTypeInfo]).toEqual(['ready', undefined])

  answer()
  await expect.poll(() => namesOf(store.initDataList)[5]).toBe('群组')
  await expect.poll(() => namesOf(grown)[0]).toBe('周启明')
  expect(store.courseTypeInfo).not.toHaveLength(0)
})

it('each kind of node grows what belongs to it, and the sheet knows all of it', async () => {
  signIn('teacher+kinds')
  const store = useKnowledgeMapStore()
  const grow = async (kind: keyof typeof nodeKinds, id: string) =>
    namesOf(await store.selectNode(nodeOf(kind, id)))

  expect(await grow('tags', '群组')).toHaveLength(5)
  expect(store.tagsTypeList).toHaveLength(8)
  expect(await grow('subordinate', '下属')).toHaveLength(7)
  expect(await grow('person', 'colleague-41')).toEqual([])
  expect(store.subordinateTypeInfo).toMatchObject({ memberName: '高远', finishNum: 1, totalNum: 2 })
  expect(await grow('interested', '猜你感兴趣')).toHaveLength(7)
  expect(store.contentList).toHaveLength(10)

  const ofCourse = await grow('course', 'fire-safety')
  expect(ofCourse.slice(0, 2)).toEqual(['周启明', store.courseTypeInfo![1]!.lecturerName])
  expect(ofCourse).toContain('充电区安全')
  expect(await grow('subject', 'subject-safety')).toContain('消防安全入门')

  // A course of last year is gone, though the post still asks for it.
  expect((await grow('post', 'position-adviser')).slice(0, 3)).toEqual(['门店店长', '内训师', '区域督导'])
  expect(store.postTypeInfo.studyConfigs).toHaveLength(6)
  expect(store.contentList).toHaveLength(5)
  expect(await grow('group', 'group-live')).toEqual([])
  expect(store.contentList).toEqual([])

  expect(await grow('lectuer', 'member-teacher')).toEqual(['消防安全入门'])
  expect(store.lectuerTypeInfo.lectureLevelName).toBe('高级讲师')
  const asked = (): string[] =>
    backend()
      .controls.received()
      .map(({ url }) => url)
  expect(asked()).toContainEqual(expect.stringContaining('find-lecturers-by-ids?ids=member-teacher'))
  const guest = { ...nodeOf('lectuer', 'outsider-5'), lecturerType: 1 }
  await store.selectNode(guest)
  expect(asked()).toContainEqual(expect.stringContaining('find-by-member?memberId=outsider-5'))
})

it('an answer about another node comes too late, for the sheet and for the graph', async () => {
  signIn('teacher+late')
  const store = useKnowledgeMapStore()
  let answer = (): void => undefined
  const until = new Promise<void>((resolve) => (answer = resolve))
  backend().controls.trouble({ path: 'memberId=colleague-41', until })

  const late = store.selectNode(nodeOf('person', 'colleague-41'))
  await store.selectNode(nodeOf('person', 'colleague-40'))
  expect(store.subordinateTypeInfo.memberName).toBe('欧阳静怡')
  answer()
  await late
  expect(store.subordinateTypeInfo.memberName).toBe('欧阳静怡')

  // What fails leaves nothing of the last node standing.
  backend().controls.trouble({ path: 'memberId=colleague-42', status: 500 })
  await store.selectNode(nodeOf('person', 'colleague-42'))
  expect(store.subordinateTypeInfo).toEqual({})
  expect(store.status).toBe('failed')
})
