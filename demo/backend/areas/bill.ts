/*
 * Answers the study bill with fixed figures; only the member's name and the root organization's
 * name come from the session. It also sets the rule for the bill's style when the area is
 * registered, before any request is served.
 */
import type { SentBill } from '@/api/record/bill'
import { bannerPath } from '../banners.ts'
import type { Area } from '../index.ts'

/** The study bill: what a member has done in a year. */
export const area: Area = (app, { sessions, rules }) => {
  // Rule values are text, so the number is given as a string.
  rules.set('STUDY_BILL_STYLE', '0')

  app.get('/api/v1/profile/studyBill', (request): SentBill => {
    const member = sessions.memberOf(request)
    // Several series travel as JSON text inside the JSON answer and have to be parsed a second
    // time. The figures agree with each other and should be changed together: the twelve months
    // add up to the 38.5 of studyTotalTime, 38.5 / 52 gives the 0.74 of avgStudyTime, and
    // longestStudyTime equals maxStudyTime. Both courseHourJSON lists hold 24 values, one for each
    // hour.
    return {
      personInfo: {
        memberName: member.fullName,
        firstLoginDate: '2021-3-8',
        companyName: member.rootOrganization.name,
        thumbnail: `{origin}/${bannerPath('bill', false)}`,
        backgroupMusic: '',
      },
      totaLearningTime: { studyTotalTime: 38.5, beatRate: 86 },
      learningRadar: { courseScore: 82, subjectScore: 46, examScore: 91, socialScore: 35, trainScore: 58 },
      learningTrajectory: {
        courseTotal: 46,
        courseDoneTotal: 41,
        avgStudyTime: 0.74,
        longestStudyTime: 3.2,
        continueStudyDay: 9,
        studyMonthJson: JSON.stringify([2.1, 1.4, 4.6, 3.8, 2.2, 3.1, 1.2, 2.8, 5.6, 4.4, 3.9, 3.4]),
      },
      interestPreference: JSON.stringify([
        '门店销售',
        '消防安全',
        '客户沟通',
        '新员工入职',
        '投诉处理',
        '急救知识',
        '团队管理',
        '办公技能',
        '时间管理',
        '绿色办公',
      ]),
      learningPeriod: {
        courseHourJSON: JSON.stringify({
          pc: [
            0, 0, 0, 0, 0, 0, 0, 0.2, 1.5, 2.8, 2.2, 1.1, 0.4, 0.9, 2.1, 1.8, 1.4, 0.8, 0.2, 0, 0, 0, 0, 0,
          ],
          app: [
            0.1, 0, 0, 0, 0, 0, 0.4, 1.9, 1.2, 0.3, 0.2, 0.3, 2.4, 1.3, 0.2, 0.2, 0.3, 0.9, 1.6, 2.2, 2.9,
            2.4, 1.1, 0.3,
          ],
        }),
      },
      learningTags: {
        weeklyStudyTime: 0.7,
        neglectSleepMeals: 86,
        maxStudyDate: '2025-09-13',
        maxStudyTime: 3.2,
        singleDayBullying: 3,
        straightAStudent: 84,
        equipmentType: 1,
        debrisManiac: 61,
        taskNum: 12,
        fedexExpress: 12,
        everyExamPass: 100,
        videoMan: 74,
        liveBroadcastMustBe: 83,
      },
    }
  })
}
