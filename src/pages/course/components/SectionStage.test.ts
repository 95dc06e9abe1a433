import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { defineComponent, h, KeepAlive, onBeforeUnmount, shallowRef, type Component } from 'vue'
import type { Section } from '@/api/course'
import { noteArrival } from '@/commons/arrivals'
import { showMessageBox } from '@/commons/messageBox'
import { root } from '@/commons/root'
import type { Audience } from '../audience'
import SectionStage from './SectionStage.vue'

const told = vi.hoisted(() => [] as string[])
/** The platform's answer to the last commit. */
const answer = vi.hoisted(() => ({ comes: Promise.resolve() }))
vi.mock('@/commons/messageBox', () => ({ showMessageBox: vi.fn() }))
vi.mock('@/commons/navigation/stillHere', () => ({ stillHere: () => () => true }))
vi.mock('@/store/course/studyRecorder', () => ({
  StudyRecorder: class {
    playing = (): unknown => told.push('playing')
    finished = async (): Promise<void> => {
      told.push('finished')
      await answer.comes
    }
    end = async (): Promise<unknown> => told.push('end')
    paused = (): unknown => told.push('paused')
    moved = (second: number): unknown => told.push(`moved ${second}`)
  },
}))

const section = { id: 's1', resourceId: 'r1', sectionType: 6, name: '灭火器的使用', required: 1 } as Section
const idle = { start: vi.fn(), touched: vi.fn(), rest: vi.fn(), stop: vi.fn() }
const appears = vi.fn()
const Player = defineComponent({
  name: 'TestPlayer',
  props: { autoplay: Boolean, start: Number },
  emits: ['playing', 'moved', 'paused', 'ended'],
  setup: (_, { emit, expose }) => {
    appears()
    // As a browser's film does that is taken away.
    onBeforeUnmount(() => emit('paused'))
    expose({ play: () => told.push('play'), pause: () => told.push('pause') })
    return () => h('i')
  },
})

async function stageWith(
  load = async (): Promise<unknown> => 'film.mp4',
  audience: Audience = 'learner',
  autoplay = false,
) {
  const opener = { load, player: async () => ({ default: Player as never }) }
  const onEnded = vi.fn(async () => false)
  const props = { section, opener, cover: '', autoplay, audience, idle, onEnded }
  const stage = mount(SectionStage, { props })
  await flushPromises()
  return { stage, onEnded, player: () => stage.findComponent(Player) }
}

beforeEach(() => {
  told.length = 0
  setActivePinia(createPinia())
})

it('asks a learner who has not moved, and plays on with the answer', async () => {
  let answer!: (isConfirmed: boolean) => void
  vi.mocked(showMessageBox).mockReturnValue(new Promise((resolve) => (answer = resolve)))
  const { stage, player } = await stageWith()
  player().vm.$emit('playing')
  void stage.vm.askWhetherThere()
  expect(told).toEqual(['playing', 'pause'])
  answer(true)
  await flushPromises()
  expect(told).toEqual(['playing', 'pause', 'play'])
})

it('the next section follows when the platform knows that this one is over', async () => {
  const { stage, onEnded, player } = await stageWith()
  player().vm.$emit('ended')
  expect(stage.emitted('ending')).toHaveLength(1)
  expect(onEnded).not.toHaveBeenCalled()
  await flushPromises()
  expect(told).toEqual(['finished'])
  expect(onEnded).toHaveBeenCalledOnce()
})

it('a slow answer holds nothing up for long; what has to wait for it follows later, unless the learner plays on', async () => {
  vi.useFakeTimers()
  let hear!: () => void
  answer.comes = new Promise((resolve) => (hear = resolve))
  const { stage, onEnded, player } = await stageWith()
  const end = async (): Promise<void> => {
    player().vm.$emit('ended')
    await vi.advanceTimersByTimeAsync(3000)
  }
  const arrive = async (): Promise<void> => {
    noteArrival()
    await flushPromises()
  }
  const sign = () => stage.find('[role=status]')
  await end()
  expect(onEnded).toHaveBeenCalledExactlyOnceWith(false)
  await arrive()
  expect(onEnded).toHaveBeenCalledOnce()

  onEnded.mockResolvedValue(true)
  await end()
  expect(sign().text()).toBe('正在保存学习进度…')
  await arrive()
  expect(onEnded).toHaveBeenCalledTimes(3)
  player().vm.$emit('playing')
  await arrive()
  expect(sign().exists()).toBe(false)
  expect(onEnded).toHaveBeenCalledTimes(3)

  await end()
  await vi.advanceTimersByTimeAsync(600_000)
  await arrive()
  expect(sign().exists()).toBe(false)
  expect(onEnded).toHaveBeenCalledTimes(4)

  await end()
  hear()
  await flushPromises()
  expect(onEnded).toHaveBeenCalledTimes(6)
  expect(onEnded).toHaveBeenLastCalledWith(true)
  answer.comes = Promise.resolve()
  vi.useRealTimers()
})

it('a file that comes after the section was left opens no log; a preview opens none at all', async () => {
  let arrive!: (file: string) => void
  const { stage } = await stageWith(() => new Promise((resolve) => (arrive = resolve)))
  stage.unmount()
  arrive('film.mp4')
  await flushPromises()
  const { stage: preview, player } = await stageWith(undefined, 'reviewer')
  player().vm.$emit('playing')
  preview.unmount()
  expect(told).toEqual([])
})

it('a film that comes while another page lies above waits for the learner’s return, and for their tap', async () => {
  let arrive!: (file: string) => void
  const slowly = (): Promise<unknown> => new Promise((resolve) => (arrive = resolve))
  const load = vi.fn().mockImplementationOnce(slowly).mockResolvedValue('film.mp4')
  const opener = { load, player: async () => ({ default: Player as never }) }
  const props = { section, opener, cover: '', autoplay: true, audience: 'learner' as const, idle }
  const page = shallowRef<Component>({ render: () => h(SectionStage, props) })
  const app = mount({ render: () => h(KeepAlive, () => h(page.value)) })
  const coursePage = page.value
  page.value = { render: () => h('p') }
  await flushPromises()
  appears.mockClear()
  arrive('film.mp4')
  await flushPromises()
  expect(appears).not.toHaveBeenCalled()

  page.value = coursePage
  await flushPromises()
  expect(app.findComponent(Player).props('autoplay')).toBe(false)
})

it('a film that stands or has just begun goes on where another device has come to, and plays if it did', async () => {
  vi.useFakeTimers()
  const { stage, player } = await stageWith(undefined, undefined, true)
  const placeKnown = async (lessonLocation: number): Promise<number> => {
    await stage.setProps({ section: { ...section, lessonLocation } })
    await flushPromises()
    return player().props('start')!
  }
  player().vm.$emit('playing')
  expect(await placeKnown(20)).toBe(20)
  expect(player().props('autoplay')).toBe(true)
  player().vm.$emit('playing')
  vi.advanceTimersByTime(11_000)
  player().vm.$emit('moved', 50.4, 600)
  expect(await placeKnown(30)).toBe(20)
  player().vm.$emit('paused')
  expect(await placeKnown(50)).toBe(20)
  expect(await placeKnown(90)).toBe(90)
  expect(player().props('autoplay')).toBe(false)
  expect(told.filter((each) => each.startsWith('moved'))).toEqual(['moved 20', 'moved 50.4', 'moved 90'])
  vi.useRealTimers()
})

it('a section that was opened without a network comes with the network', async () => {
  root.isConnectNetwork = false
  const load = vi.fn().mockRejectedValueOnce(new TypeError('Failed to fetch')).mockResolvedValue('film.mp4')
  const { stage, player } = await stageWith(load)
  expect(stage.get('[role=alert]').text()).toContain('网络连接失败')
  root.isConnectNetwork = true
  await flushPromises()
  expect(player().exists()).toBe(true)
})
