/*
 * Serves the detail page of a library project: its summary, stages, activities, supplier, files
 * and participants. The project gives name, dates, department and supplier, while the content
 * comes from a classroom opened through roomOf for the member who asks. A project without a class
 * of its own borrows the classroom of class-autumn. The stage list comes before the activities,
 * since its ids are what the activity request sends back as chapterId.
 */
import { projectPaths, type Project, type ProjectFile, type ProjectSuppliers } from '@/api/class/project'
import type { ClassStage, SentActivity } from '@/api/class/tasks'
import { sectionTypes } from '@/api/sectionTypes'
import type { DemoMember } from '../../company.ts'
import type { Area } from '../../index.ts'
import { eachAs, itemsOf, oneOf, only, pageOf, type ById, type Paged } from '../../lists.ts'
import { day } from '../../time.ts'
import { createClasses } from '../class/classes.ts'
import { createClassrooms, type Classroom } from '../class/classrooms.ts'
import { at, path } from '../class/routes.ts'
import { projectsOf } from './libraries.ts'

type OfClass = { Querystring: { classId: string } }

const { pdf, mp4, scorm } = sectionTypes
const ownFiles: ProjectFile[] = [
  { attachmentId: 'file-guide', name: '学员手册.pdf', attachType: pdf },
  { attachmentId: 'file-low-definition', name: '班前会示范.mp4', attachType: mp4 },
]
/**
 * Sent with the supplier of every project, whichever it is. The attachment file-guide also stands
 * in ownFiles under another name, so a change to that attachment shows in both places.
 */
const suppliersFiles: ProjectFile[] = [
  {
    attachmentId: 'file-guide',
    name: '课程方案与报价说明.pdf',
    attachName: '供应商课程方案',
    attachType: pdf,
  },
  { attachmentId: 'file-templates', name: '课堂互动包.zip', attachType: scorm },
]

/** What stands behind the projects of the library. */
export const area: Area = (app, { company, of, sessions }) => {
  const classes = of(createClasses)
  const rooms = of(createClassrooms)
  // Built from the same classes as the list in library.ts, so an id from a row there is found
  // here.
  const projects = projectsOf(company, classes)

  /** Earlier classes went as the one of last autumn. */
  const roomOf = (member: DemoMember, classId: string): Classroom =>
    rooms.open(member, classes.some(({ id }) => id === classId) ? classId : 'class-autumn')

  app.get<ById>(at(projectPaths.projectDetailData), (request): Omit<Project, 'id'> => {
    // For class-earlier-6, name and dates come from the project, but cover, hours, credit and the
    // texts come from class-autumn. Whatever is taken from info therefore describes the borrowed
    // class.
    const { classId, className, startTime, endTime } = oneOf(projects, request.params.id)
    const { info } = roomOf(sessions.memberOf(request), classId)
    return {
      ...only(info, 'coverPath', 'courseHour', 'credit'),
      className,
      startTime,
      endTime,
      // Latecomers find their way in on the first days.
      registerEndTime: startTime && startTime + 3 * day,
      trainTargetText: info.trainTarget,
      trainContentText: info.trainContent,
      teacherList: ['周启明', '何静怡'].map((fullName) => ({ member: { fullName } })),
    }
  })
  app.get<OfClass>(path(projectPaths.chapterList), (request): ClassStage[] => {
    const { info, stages } = roomOf(sessions.memberOf(request), request.query.classId)
    // With status 7 all stages count as passed, otherwise just the first. Four stages then give 1,
    // 0, 0, 0.
    const passed = info.status === 7 ? stages.length : 1
    return stages.map(({ id, name }, index) => ({ id, name, studentAssessment: index < passed ? 1 : 0 }))
  })
  app.get<{ Querystring: { classId: string; chapterId: string } } & Paged>(
    path(projectPaths.chapterActiveList),
    (request) => {
      const { classId, chapterId } = request.query
      const { activities } = roomOf(sessions.memberOf(request), classId)
      // Narrowed before paging, so pages are counted within one stage.
      const ofStage = activities.filter(({ stageId }) => stageId === chapterId)
      // stageId is named only to keep it out of the answer, and classroom moves into
      // classroomInfo. An activity counts as finished once its end time has passed, whatever the
      // member did; before that no progress is sent.
      return eachAs(
        pageOf(ofStage, request.query),
        ({ stageId: _stage, classroom, ...activity }): SentActivity => ({
          ...activity,
          classroomInfo: { classroomName: classroom },
          classStudentActivityProgress: activity.endTime < Date.now() ? { finishStatus: 1 } : undefined,
        }),
      )
    },
  )

  app.get<OfClass>(path(projectPaths.supplierData), (request): ProjectSuppliers => {
    // A project's id and classId are the same, so the classId of the request finds the project
    // directly.
    const { supplierName } = oneOf(projects, request.query.classId)
    return { suppliers: [{ supplierName, score: 7 }], libraryDatas: suppliersFiles }
  })
  /** Classes of the safety department leave the files to their suppliers. */
  app.get<ById>(at(projectPaths.classDatas), (request) =>
    oneOf(projects, request.params.id).implementDept === 'dept-safety' ? [] : ownFiles,
  )
  app.get<OfClass & Paged>(path(projectPaths.classStudent), (request) => {
    const { students } = roomOf(sessions.memberOf(request), request.query.classId)
    // Only students with status 2 are listed, and they are picked before paging so that no page
    // has gaps. Of each member just the full name and the organization's name are passed on.
    const members = students
      .filter(({ status }) => status === 2)
      .map(({ member: { fullName, organization } }) => ({
        member: { fullName, organization: only(organization, 'name') },
      }))
    return itemsOf(members, request.query)
  })
}
