import { isMedia, sectionTypes, traitsOf, type Chapter, type Section } from '@/api/course'
import { useStudyStore } from '@/store/course/study'
import { useDownloadStore } from '@/store/download/download'
import { ownKey, type NewDownload } from '@/store/download/downloadRecord'
import { documentToKeep, fileToKeep, type FileToKeep } from '@/store/download/fileToKeep'

/** The chapters with something to keep, each with only that. */
export function chaptersToKeep(chapters: readonly Chapter[]): { chapter: Chapter; sections: Section[] }[] {
  return chapters
    .map((chapter) => ({
      chapter,
      sections: chapter.courseChapterSections.filter((section) => traitsOf(section).isKept),
    }))
    .filter(({ sections }) => sections.length)
}

/** What the download list says of a section. */
export function downloadOf(
  course: { id: string; name: string; cover: string },
  section: Section,
): Omit<NewDownload, keyof FileToKeep> {
  return {
    type: 'course',
    itemId: course.id,
    parentName: course.name,
    cover: course.cover,
    childId: section.id,
    childName: section.name,
    resourceId: section.resourceId,
    index: useStudyStore().courseSections.findIndex(({ id }) => id === section.id),
    place: isMedia(section) ? Number(section.lessonLocation) || undefined : undefined,
  }
}

export function fileOf({ resourceId, sectionType, isCloud }: Section): Promise<FileToKeep> {
  if (sectionType === sectionTypes.pdf) return documentToKeep(resourceId)
  return fileToKeep(resourceId, sectionType === sectionTypes.epub ? undefined : isCloud)
}

/** Where the phone has a section; null where it doesn't. */
export async function localCopyOf({ id }: Section): Promise<string | null> {
  const itemId = useStudyStore().courseInfo?.id ?? ''
  return useDownloadStore().findFile(ownKey({ type: 'course', itemId, childId: id }))
}
