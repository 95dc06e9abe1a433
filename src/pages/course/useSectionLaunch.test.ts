import { mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { ownId } from '@/commons/root'
import { askInMessageBox, type BoxAnswer } from '@/commons/messageBox'
import { showToast } from '@/commons/toast'
import { beforeEach, expect, it, vi } from 'vitest'
import { defineComponent, ref } from 'vue'
import type { Chapter } from '@/api/course'
import { keepCommit } from '@/dao/studyCommits'
import { useStudyStore } from '@/store/course/study'
import { useSectionLaunch, type SectionLaunch } from './useSectionLaunch'

vi.mock('@/commons/toast', () => ({ showToast: vi.fn() }))
vi.mock('@/commons/messageBox', () => ({ askInMessageBox: vi.fn() }))
vi.mock('@/commons/navigation/stillHere', () => ({ stillHere: () => () => true }))

const section = (id: string) => ({ id, resourceId: `file-${id}`, sectionType: 6, name: id, required: 1 })

beforeEach(() => {
  vi.clearAllMocks()
  localStorage.clear()
  setActivePinia(createPinia())
  const study = useStudyStore()
  study.courseInfo = { id: 'course', learnSequence: 0, addType: 1 } as never
  study.courseChapters = [
    { id: 'free', name: '', learnSequence: 0, courseChapterSections: [section('a'), section('b')] },
    { id: 'ordered', name: '', learnSequence: 1, courseChapterSections: [section('c'), section('d')] },
  ] as Chapter[]
})

function launch(): SectionLaunch {
  let launched!: SectionLaunch
  mount(
    defineComponent({
      setup: () => {
        launched = useSectionLaunch(ref(null), 'learner', { stop: () => undefined })
        return () => null
      },
    }),
  )
  return launched
}

it('a download that is studied on its course page is marked as what it is, once', async () => {
  const study = useStudyStore()
  study.coursePosId = 'b'
  const { running, resume } = launch()
  await resume()
  expect(running.value?.section.id).toBe('b')
  expect(study).toMatchObject({ activeSection: 'file-b', currentSection: 'b', coursePosId: '' })
})

it('a download whose turn has not come stays closed', async () => {
  const study = useStudyStore()
  study.coursePosId = 'd'
  const { running, resume } = launch()
  await resume()
  expect(running.value).toBeUndefined()
  expect(study.currentSection).toBe('')
  expect(showToast).toHaveBeenCalledOnce()
})

it.each<{ answer: BoxAnswer; opens: string; launches: number }>([
  { answer: 'confirm', opens: 'a', launches: 2 },
  { answer: 'cancel', opens: 'b', launches: 2 },
  { answer: 'closed', opens: 'a', launches: 1 },
])('a film that ended too early, and "$answer": $opens', async ({ answer, opens, launches }) => {
  vi.mocked(askInMessageBox).mockResolvedValue(answer)
  useStudyStore().coursePosId = 'a'
  const { running, resume, goOn } = launch()
  await resume()
  await goOn()
  expect(running.value).toMatchObject({ section: { id: opens }, launch: launches })
})

it.each([
  { ended: 'a', thenOpen: 'b' },
  { ended: 'c', thenOpen: 'c' },
])('$ended ends in a lift: nobody is asked or told to watch it again', async ({ ended, thenOpen }) => {
  useStudyStore().coursePosId = ended
  const { running, resume, goOn } = launch()
  await resume()
  const commit = { logId: 'log', studyTime: 20, lessonLocation: 20, accessWay: 1 as const }
  const unsent = { userId: ownId(), courseId: 'course', resourceId: `file-${ended}`, kind: 'video' as const }
  keepCommit({ ...unsent, commit, placesBefore: [] })
  await goOn()
  expect(running.value?.section.id).toBe(thenOpen)
  expect(askInMessageBox).not.toHaveBeenCalled()
  expect(showToast).not.toHaveBeenCalled()
})
