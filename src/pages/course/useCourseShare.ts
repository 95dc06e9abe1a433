import { useWeChatShare } from '@/commons/phone/useWeChatShare'
import { useStudyStore } from '@/store/course/study'

/** The page's own address may name the path or class from which the learner has come. */
export function useCourseShare(
  courseOf: () => { id: string; name: string; cover?: string } | undefined,
): void {
  useWeChatShare(() => {
    const course = courseOf()
    if (!course) return undefined
    const { id, name: title, cover } = course
    return { title, cover, type: 'course', screen: `/study/course/detail/${id}` }
  })
}

/** A section is shared as its course: by itself it would arrive as a bare file, without study. */
export function useSectionShare(courseId: string | undefined, sectionName: string): void {
  const study = useStudyStore()
  useCourseShare(() => {
    if (!courseId) return undefined
    return study.courseInfo?.id === courseId ? study.courseInfo : { id: courseId, name: sectionName }
  })
}
