/*
 * Mounts the next step of a learning path with an opener that fails, and checks that the failure
 * reaches the app's error handler instead of getting lost.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import type { Subject, SubjectChapter } from '@/api/path'
import { useSubjectStore } from '@/store/path/subject'
import NextStep from './NextStep.vue'

it('whoever taps the next step hears why it doesn’t open', async () => {
  setActivePinia(createPinia())
  const item = { id: '1', name: '消防安全入门', sectionType: 10, required: 1, progress: {} }
  // The store is filled before mounting, with only part of each type, hence the casts.
  useSubjectStore().$patch({
    subjectInfo: { name: '新员工', regions: { content: true } } as unknown as Subject,
    subjectChapters: [{ id: '1', courseChapterSections: [item] }] as unknown as SubjectChapter[],
  })
  const failure = new Error('lost')
  const errorHandler = vi.fn()
  const step = mount(NextStep, {
    props: { onOpen: () => Promise.reject(failure) },
    global: {
      config: { errorHandler },
      stubs: { CoverImage: true, VanButton: { template: '<button><slot /></button>' } },
    },
  })
  await step.get('button').trigger('click')
  // The rejection is handled in a later microtask, so the handler must not be checked before this.
  await flushPromises()
  // Vue passes further arguments to the handler; only the error is compared, and exactly one call
  // is expected.
  expect(errorHandler.mock.calls.map(([told]) => told)).toEqual([failure])
})
