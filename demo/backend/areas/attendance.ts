/*
 * Answers a class sign-in and a class report for a signed-in member, judging ids by their prefix
 * alone and storing nothing.
 */
import type { SignDetail } from '../../../src/api/classSign.ts'
import type { Area } from '../index.ts'
import { refuse } from '../refusal.ts'

const unknownCode = 900005

/** Takes the attendance in classes. A code that is older than ten minutes no longer counts. */
export const attendance: Area = (app, { sessions }) => {
  const root = '/api/v1/training/student/class-sign'
  const codeLife = 10 * 60_000

  app.post<{ Params: { signId: string }; Body: { timeStamp?: string } }>(
    `${root}/sign-in/:signId`,
    (request): SignDetail => {
      const { id } = sessions.memberOf(request)
      const { signId } = request.params
      const now = Date.now()
      // The prefix is checked before the age, so a foreign id is refused even when its time stamp
      // is old.
      if (!signId.startsWith('sign-')) refuse(unknownCode)
      // An expired code is not refused: the answer holds just signId, without id and classSign,
      // and that absence marks it. At 600000 ms exactly the code still counts.
      if (now - Number(request.body.timeStamp) > codeLife) return { signId }
      return {
        id: `${signId}-${id}`,
        signId,
        classSign: { startTime: now - codeLife, endTime: now + codeLife },
      }
    },
  )
  app.post<{ Body: { classId: string } }>(`${root}/report`, (request) => {
    sessions.memberOf(request)
    // Answers the bare number 1 for an id that begins with 'class-'.
    return request.body.classId.startsWith('class-') ? 1 : refuse(unknownCode)
  })
}
