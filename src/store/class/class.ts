import { defineStore } from 'pinia'
import {
  enrolled,
  frontCheck,
  headTeacherIds,
  lecturerIds,
  standingOf,
  studentPlusCheck,
  type ClassEntry,
} from '@/api/class/classInfo'
import { showFailure } from '@/commons/failure'
import { masked } from '@/commons/loadingMask'
import { showMessageBox } from '@/commons/messageBox'
import { openScreen } from '@/commons/navigation/screens'
import { stillWanted } from '@/commons/navigation/stillWanted'
import { ownId } from '@/commons/root'
import { readJson, writeJson, writeText } from '@/commons/storage'
import { showToast } from '@/commons/toast'
import { classTexts } from './classTexts'

/** In session storage, for pages that are opened by links: the learner is a member of the class entered last. */
const isStudentKey = 'IS_CLASS_STUDENT'

export type ClassVisit = {
  id: string
  /** From the list of classes that the member heads, or gives lessons in. */
  isTeacher?: boolean
  isLecturer?: boolean
}

/** A class that is looked at by somebody who teaches there: nothing in it can be taken part in. */
type Desk = {
  is_lecturer: boolean
  is_c_teacher: boolean
  /** Which of the two a refusal names. */
  is_lecturer_role: boolean
  is_c_teacher_role: boolean
}

/** In session storage: a page that begins anew knows who teaches. */
const desksKey = 'CLASS_DESKS'

/** Colleagues share phones. */
const deskOf = (classId: string): string => `${ownId()} ${classId}`

type ClassState = {
  /** By person and class. */
  desks: Partial<Record<string, Desk>>
  /** The learner is a member of this class, as its entry check has found. */
  memberOf: string
}

/** The way into classes. What it refuses it tells by itself. */
export const useClassStore = defineStore('class_store', {
  state: (): ClassState => ({
    desks: readJson<ClassState['desks']>(desksKey, 'sessionStorage') ?? {},
    memberOf: '',
  }),
  getters: {
    isAtDesk:
      (state) =>
      (classId: string): boolean =>
        !!state.desks[deskOf(classId)],
  },
  actions: {
    /** Leads members to the class, and others to its enrolment. */
    async before_goto_class(visit: ClassVisit): Promise<void> {
      writeIsStudent(false)
      try {
        await masked(() => this.enter(visit))
      } catch (failure) {
        showFailure(failure)
      }
    },

    async enter({ id, isTeacher = false, isLecturer = false }: ClassVisit): Promise<void> {
      const isWanted = stillWanted()
      const member = await studentPlusCheck(id)
      if (!isWanted()) return
      if (member?.status === enrolled) {
        writeIsStudent(true)
        // Lists may have numbered it.
        this.memberOf = String(id)
        this.leaveDesk(id)
        return void (await openScreen('classDetails', { id }))
      }
      const [headTeachers, lecturers, entry] = await Promise.all([
        headTeacherIds(id),
        lecturerIds(id),
        isTeacher || isLecturer ? undefined : frontCheck(id),
      ])
      if (!isWanted()) return
      const memberId = String(ownId())
      if (isTeacher || isLecturer) {
        this.takeDesk(id, {
          is_c_teacher: isTeacher,
          is_lecturer: isLecturer,
          is_c_teacher_role: isTeacher || (headTeachers.includes(memberId) && !isLecturer),
          is_lecturer_role: isLecturer || (lecturers.includes(memberId) && !isTeacher),
        })
      } else this.leaveDesk(id)
      if (entry) await openEntry(id, entry)
      else await openScreen('classDetails', { id })
    },

    takeDesk(classId: string, desk?: Desk): void {
      this.desks = { ...this.desks, [deskOf(classId)]: desk }
      writeJson(desksKey, this.desks, 'sessionStorage')
    },

    /** In a class of their own, somebody who teaches elsewhere is a learner. */
    leaveDesk(classId: string): void {
      if (this.isAtDesk(classId)) this.takeDesk(classId)
    },

    /** Whichever way they came. In a class where they are enrolled, they are a learner. */
    async teaches(classId: string): Promise<boolean> {
      if (this.memberOf === classId) return false
      const member = await studentPlusCheck(classId)
      if (member?.status === enrolled) {
        this.memberOf = classId
        return false
      }
      const staff = await Promise.all([headTeacherIds(classId), lecturerIds(classId)])
      return staff.flat().includes(String(ownId()))
    },

    /** Says so, where somebody who teaches the class wants to take part in it. */
    refusesTeacher(classId: string): boolean {
      const desk = this.desks[deskOf(classId)]
      if (!desk) return false
      const role = desk.is_lecturer_role ? classTexts.lecturer : classTexts.teacher
      showToast(classTexts.isLecturer(role))
      return true
    },
  },
})

function writeIsStudent(isStudent: boolean): void {
  writeText(isStudentKey, String(isStudent), 'sessionStorage')
}

async function openEntry(id: string, entry: ClassEntry): Promise<void> {
  const standing = standingOf(entry)
  if (standing === 'enrolled') await openScreen('classDetails', { id })
  else if (standing === 'open') await openScreen('signup', { id })
  else {
    // Not awaited: the page behind it is free again.
    void showMessageBox({
      message: classTexts.signupTimeNotStart,
      confirmText: classTexts.sureText,
    })
  }
}
