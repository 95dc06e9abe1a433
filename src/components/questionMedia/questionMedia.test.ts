import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { fetchFile, type CourseFile } from '@/api/files'
import { showToast } from '@/commons/toast'
import QuestionMedia from './QuestionMedia.vue'

vi.mock('@/api/files', () => ({ fetchFile: vi.fn() }))
vi.mock('@/commons/toast', () => ({ showToast: vi.fn() }))

it.each([
  { type: 'mp3', next: '1', told: 1 },
  { type: 'mp4', next: '1', told: 1 },
  { type: 'mp3', next: '', told: 0 },
  { type: 'mp4', next: '', told: 0 },
])('a lost $type is told $told times to whoever is at "$next" by then', async ({ type, next, told }) => {
  vi.spyOn(console, 'error').mockImplementation(() => undefined)
  vi.mocked(showToast).mockClear()
  let lose = (): void => undefined
  const file = new Promise<never>((_, reject) => (lose = () => reject(new Error('lost'))))
  vi.mocked(fetchFile).mockReturnValue(file)
  const follow = (playing: string): void => void media.setProps({ playing })
  const media = mount(QuestionMedia, {
    props: { id: '1', type, resourceId: 'file', playing: '', 'onUpdate:playing': follow },
  })
  await media.get('button').trigger('click')
  await media.setProps({ playing: next })
  lose()
  await file.catch(() => undefined)
  await Promise.resolve()
  expect(showToast).toHaveBeenCalledTimes(told)
})

it('a sound that was tapped twice while it came is fetched once, and plays', async () => {
  let give = (): void => undefined
  const file = new Promise<CourseFile>((resolve) => (give = () => resolve({ path: 'a.mp3' } as CourseFile)))
  vi.mocked(fetchFile).mockClear().mockReturnValue(file)
  const play = vi.spyOn(HTMLMediaElement.prototype, 'play').mockResolvedValue()
  const pause = vi.spyOn(HTMLMediaElement.prototype, 'pause')
  const media = mount(QuestionMedia, { props: { id: '1', type: 'mp3', resourceId: 'file', playing: '1' } })
  await media.get('button').trigger('click')
  await media.get('button').trigger('click')
  give()
  await flushPromises()
  expect(fetchFile).toHaveBeenCalledOnce()
  expect(play).toHaveBeenCalledOnce()
  expect(pause).not.toHaveBeenCalled()
})
