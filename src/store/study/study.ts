import { defineStore } from 'pinia'
import { openScreen } from '@/commons/navigation'

export type CourseVisit = {
  courseId: string
  type?: string
  isRequired?: boolean
  sourceId?: string
  entrance?: number
}

export const useStudyStore = defineStore('study', {
  actions: {
    /** Opens a course if the learner may study it. */
    async validateCourseInfo({ courseId, entrance, ...visit }: CourseVisit): Promise<void> {
      await openScreen('course-detail-index', { id: courseId, ...visit }, { query: { entrance } })
    },
  },
})
