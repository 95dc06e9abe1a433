import { beforeEach, expect, it, vi } from 'vitest'
import { joinGensee, liveRtcInfo, type GenseeAccess, type GenseeSimple } from '@/api/live'
import { showMessageBox } from '@/commons/messageBox'
import { openScreen } from '@/commons/navigation/screens'
import { useDemoBackend } from '../../../tests/demoBackend'
import { minGanCi } from './cleanWords'
import { useLoginStore } from '../account/login'
import { readBroadcast, useGenseeStore } from './gensee'
import { getGenseeJoinId } from './invitation'

vi.mock('@/commons/navigation/screens', async (load) => ({
  ...(await load<object>()),
  openScreen: vi.fn(() => Promise.resolve()),
}))
let isHere: boolean
vi.mock('@/commons/navigation/stillHere', () => ({ stillHere: () => () => isHere }))
vi.mock('@/commons/messageBox', () => ({ showMessageBox: vi.fn(() => Promise.resolve(true)) }))

const { backend, signInColleague } = useDemoBackend()
beforeEach(() => {
  vi.clearAllMocks()
  signInColleague()
})

/** What the platform answers to the two questions of the entry check. */
function answer(room: GenseeSimple | number, access: GenseeAccess | number = {}): void {
  const answerOf = (given: object | number): object =>
    typeof given === 'number' ? { status: 400, errorCode: given } : { body: JSON.stringify(given) }
  backend().controls.trouble({ path: 'simple-detail', ...answerOf(room) })
  backend().controls.trouble({ path: 'student/access', ...answerOf(access) })
}

const rtcQuery = { uid: 'u1', playTerminal: 0, isLecturer: 'true', shareFrom: '' }
const room = { genseeStatus: 3 }
const access = { uid: 'u1', isLecturer: true }

it.each<{
  room: GenseeSimple | number
  access?: GenseeAccess | number
  entry?: object
  opens?: [string, object]
  says?: string
  isRefused?: boolean
  hasLeft?: boolean
}>([
  { room, access, opens: ['activity-gensee', {}] },
  { room, access: { ...access, supplyType: 2 }, opens: ['activity-genseeQN', { query: rtcQuery }] },
  {
    room,
    access: { ...access, supplyType: 2 },
    entry: { spectatorUId: 'u2', isLecturer: false, isReplace: true },
    opens: ['activity-genseeQN', { query: { ...rtcQuery, uid: 'u2', isLecturer: 'false' }, replace: true }],
  },
  // Watched on another site, it needs no room.
  { room: { genseeStatus: 0, liveType: 2 }, access, opens: ['activity-gensee', {}] },
  { room, access: { ...access, supplyType: 1 }, says: '请在学习平台的电脑版网站打开' },
  { room, access: { ...access, supplyType: 3 } },
  { room, access, entry: { inRoom: 0 } },
  { room: { genseeStatus: 1 }, says: '直播创建中', isRefused: true },
  { room: { genseeStatus: 4 }, says: '直播创建失败', isRefused: true },
  { room: { genseeStatus: 9 }, says: '直播暂时无法进入，请稍后再试', isRefused: true },
  { room: 30117, says: '直播不存在或已被删除', isRefused: true },
  { room: 30117, isRefused: true, hasLeft: true },
  { room: 30117, entry: { tellsItself: true }, isRefused: true },
  { room, access, hasLeft: true },
  { room, access: 80100, says: '您没有权限查看该内容，如需查看请联系管理员', isRefused: true },
])('room $room, access $access, $entry: opens $opens, says $says, left: $hasLeft', async (row) => {
  isHere = !row.hasLeft
  answer(row.room, row.access)
  const check = useGenseeStore().goGenseeInspect({ id: 'live', ...row.entry })
  await (row.isRefused ? expect(check).rejects.toThrow() : expect(check).resolves.toMatchObject(access))
  const [name, way] = row.opens ?? []
  expect(vi.mocked(openScreen).mock.calls).toEqual(name ? [[name, { id: 'live' }, way]] : [])
  expect(vi.mocked(showMessageBox).mock.calls.map(([box]) => box.message)).toEqual(row.says ? [row.says] : [])
})

it('who taps another broadcast that does not open stays who they are in this one', async () => {
  const store = useGenseeStore()
  isHere = true
  answer(room, { uid: 'u1', isLecturer: true })
  await store.goGenseeInspect({ id: 'live' })
  backend().controls.calm()
  answer(room, { uid: 'u2', supplyType: 1 })
  await store.goGenseeInspect({ id: 'other' })
  backend().controls.calm()
  isHere = false
  answer(room, { uid: 'u3' })
  await store.goGenseeInspect({ id: 'other' })
  expect(store).toMatchObject({ genseeId: 'live', genseeUid: 'u1', isLecturer: true })
})

it('the room in the page shows what has come with the entry check', async () => {
  isHere = true
  answer(room, access)
  await useGenseeStore().goGenseeInspect({ id: 'live-windows' })
  expect(await readBroadcast('live-windows')).toMatchObject({ id: 'live-windows' })
  const asked = backend().controls.received()
  expect(asked.filter(({ url }) => url.includes('/detail/live-windows'))).toHaveLength(1)
})

it.each([
  { words: [], text: 'abc', clean: 'abc' },
  { words: ['b'], text: 'abcb', clean: 'a*c*' },
  { words: ['b', 'cd'], text: 'abcd', clean: 'a***' },
])('of "$text", with $words forbidden, "$clean" is said', async ({ words, text, clean }) => {
  backend().controls.trouble({ path: 'judge-str', body: JSON.stringify(words) })
  expect(await minGanCi(text)).toBe(clean)
})

it('an invitation leads colleagues to the broadcast, and others with its key', async () => {
  localStorage.setItem('APP_CONFIG_INFO', '{"companyId":"c 1"}')
  const { insiderUrl, outsideUrl, attendeeToken } = await getGenseeJoinId('live-windows')
  expect(insiderUrl).toMatch(/#\/activity\/gensee-share\/live-windows\?genseeflag=1&company_id=c%201$/)
  expect(outsideUrl).toBe(`${insiderUrl}&shareFrom=outside&joinId=cast-live-windows`)
  expect(attendeeToken).toBe('8888')
})

it('a value from a link stays one part of the path', async () => {
  await liveRtcInfo('../../human?x=1').catch(() => undefined)
  const [asked] = backend().controls.received()
  expect(asked!.url).toBe('/api/v1/live/rtc/..%2F..%2Fhuman%3Fx%3D1')
})

it('nobody joins a room as somebody else', async () => {
  const colleague = { userId: `room-${signInColleague().id}`, nickname: '领导' }
  const learner = signInColleague()
  expect((await joinGensee('cast-live-windows', colleague)).userId).toBe(`room-${learner.id}`)
  useLoginStore().authorization = ''
  expect((await joinGensee('cast-live-windows', colleague)).userId).not.toBe(colleague.userId)
})
