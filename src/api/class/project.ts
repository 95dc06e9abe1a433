import { inPath } from '@/commons/address/inPath'
import { request } from '@/commons/request'
import type { SectionType } from '../sectionTypes'
import type { ClassInfo } from './classInfo'
import type { Classmate } from './people'
import { activityOf, type ClassActivity, type ClassStage } from './tasks'

/* A class as others can look at it who think of holding it again: a project of the firm's library. */

const root = 'api/v1'

export const projectPaths = {
  projectDetailData: (id: string): string =>
    `${root}/training/test-student/class-info/front/basic/${inPath(id)}`,
  classStudent: `${root}/training/student/class-student/front`,
  classDatas: (id: string): string => `${root}/training/class-info/business-attachments/${inPath(id)}`,
  supplierData: `${root}/custom/library-project/get-suppliers-datas`,
  chapterList: `${root}/training/student/class-info/chapter`,
  chapterActiveList: `${root}/training/student/class-info/chapter-activity-list`,
}

/** All at once. */
const everyOne = { page: 1, pageSize: 10_000 }

export type ProjectStaff = { member?: { fullName?: string; headPortraitPath?: string } }

export type Project = Pick<
  ClassInfo,
  'id' | 'className' | 'coverPath' | 'courseHour' | 'credit' | 'startTime' | 'registerEndTime' | 'endTime'
> & {
  /* HTML */
  trainTargetText?: string
  trainContentText?: string
  teacherList: ProjectStaff[]
}

export async function getProjectDetailData(id: string): Promise<Project> {
  const project = await request.record<Omit<Project, 'id'>>(projectPaths.projectDetailData(id))
  return { ...project, id, teacherList: project.teacherList ?? [] }
}

export function getChapterList(classId: string): Promise<ClassStage[]> {
  return request.list(projectPaths.chapterList, { classId })
}

export async function getChapterActiveList(classId: string, chapterId: string): Promise<ClassActivity[]> {
  const query = { classId, chapterId, ...everyOne }
  return (await request.page(projectPaths.chapterActiveList, query, activityOf)).items
}

export type ProjectFile = {
  /** Of the stored file. */
  attachmentId: string
  /** With its extension. */
  name: string
  /** What the class desk calls it. */
  attachName?: string
  attachType: SectionType
}

/** What the class itself has brought. */
export function getClassDatas(classId: string): Promise<ProjectFile[]> {
  return request.list(projectPaths.classDatas(classId))
}

export type ProjectSuppliers = {
  /** `score`: up to ten. */
  suppliers: { supplierName?: string; score?: number }[]
  libraryDatas: ProjectFile[]
}

/** Who has held the class, and what they have brought. */
export async function getSupplierData(classId: string): Promise<ProjectSuppliers> {
  const answer = await request.get<Partial<ProjectSuppliers>>(projectPaths.supplierData, { classId })
  return { suppliers: answer?.suppliers ?? [], libraryDatas: answer?.libraryDatas ?? [] }
}

export async function getClassStudent(classId: string): Promise<Classmate[]> {
  return (await request.page<Classmate>(projectPaths.classStudent, { ...everyOne, classId })).items
}
