import { shallowRef } from 'vue'
import type { SignSession } from '@/api/class/attendance'
import { attendanceStates, isThere } from '@/api/class/attendanceStates'
import { platformNow } from '@/commons/time/platformClock'
import { scanAttendance } from '@/store/class/attendance'

type SigningIn = {
  /** Opens the scanner. With a session, only its own code counts. */
  scan: (signId?: string) => void
  /** The session with what was recorded a moment ago. */
  withNews: (session: SignSession) => SignSession
}

/** At the door, a screen says at once what the platform has recorded, and reads it anew after that. */
export function useSigningIn(classId: () => string, lookAgain: () => unknown): SigningIn {
  const signedNow = shallowRef<Record<string, number>>({})

  function recorded(signId?: string): void {
    if (signId) signedNow.value = { ...signedNow.value, [signId]: platformNow() }
    void lookAgain()
  }

  return {
    scan: (signId) => void scanAttendance({ classId: classId(), signId, recorded }),
    withNews(session) {
      const signTime = signedNow.value[session.id]
      if (!signTime || isThere(session.classSignDetail ?? {})) return session
      const { present: status } = attendanceStates
      return { ...session, classSignDetail: { id: '', ...session.classSignDetail, signTime, status } }
    },
  }
}
