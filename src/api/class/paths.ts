/*
 * Gathers the addresses that the class functions hand to `request`, built from a few shared
 * beginnings. An entry is either a finished string, whose ids travel in the query or the body, or
 * a function that puts one id at the end of the address. The HTTP method isn't part of an entry:
 * `signs` serves both changing and deleting a session, and `classReportDetails` both reading and
 * saving a list of nominees. Nothing is requested here; the table is built once, when the module
 * loads.
 */
import { inPath } from '@/commons/address/inPath'

/** Where the platform answers for classes: to those who learn there, and to those who teach. */

const student = 'api/v1/training/student'
/**
 * This and the six beginnings down to `signs` hang on `student`, so a change there moves all of
 * them, and with them the `classStudent` entries that use it directly.
 */
const info = `${student}/class-info`
const tasks = `${student}/class-task`
const assessment = `${student}/class-assessment`
const notices = `${student}/class-notice`
const files = `${student}/class-attachment`
const members = `${student}/class-member`
const signs = `${student}/class-sign`
/**
 * These last three stand on their own: a change to `student` leaves them where they are.
 */
const nominations = 'api/v1/training/class-source'
const teaching = 'api/v1/training/head-teacher'
/**
 * Not every vote entry starts here: `submitVote` and `summaryDetail` are written out in full, as
 * they lie beside this address and not below it.
 */
const votes = 'api/v1/exam/vote/front'

/**
 * Works in two steps: the path is fixed when the table is built, the id comes with each call.
 * `withId(files)` gives a function, and calling that with an id gives the files address, a slash
 * and the id. The id goes through `inPath` first, so callers pass it raw; one prepared beforehand
 * would be treated twice.
 */
const withId =
  (path: string) =>
  (id: string): string =>
    `${path}/${inPath(id)}`

/**
 * Entries made by `withId` have to be called, the others are passed as they are:
 * `paths.classFiles(id)`, but `paths.filesType`. Turning one kind into the other means changing
 * its callers as well. Some addresses lie beneath another entry's, as `batchNotice` does beneath
 * `classNotice`, so both follow when the shared beginning changes.
 */
export const classPaths = {
  /* The class itself, and the way in */
  basic: withId(`${info}/basic`),
  studentPlusCheck: withId(`${info}/student-check`),
  frontCheck: withId(`${info}/front-check`),
  classInfoOutside: withId(`${info}/outside`),
  getSignUpInfo: withId(`${info}/sign-up`),
  classStudent: `${student}/class-student`,
  classStudentOutside: withId(`${student}/class-student/outside`),
  teachList: withId(`${members}/lecturer-ids`),
  isBanzhuren: withId(`${members}/head-teacher-ids`),

  /* What there is to do */
  businessList: `${info}/business-list`,
  activityForecast: `${info}/activity-forecast`,
  getClassTimeById: withId(`${info}/activity-days`),
  classNotFinishNum: withId(`${tasks}/not-finish-num`),
  classMyTasks: withId(`${tasks}/activities`),
  classMySectionTasks: withId(`${tasks}/sections`),
  classCheck: `${tasks}/check`,
  /** What a survey of a class says before it begins. */
  beforeResearch: withId(`${info}/survey`),
  classAssessment: `${assessment}/overall`,
  classStepAssessment: `${assessment}/stages-progress`,
  classStepAssessmentList: `${assessment}/stages`,
  classStepChapterActivitys: `${assessment}/stage-activities`,

  /* Notices, files, people */
  classNotice: notices,
  batchNotice: `${notices}/batch-read`,
  activityNoticeHint: `${notices}/hint`,
  classFiles: withId(files),
  filesType: `${files}/types`,
  trainfileUrl: `${files}/access`,
  classPhotos: `${files}/photos`,
  classTeacher: `${members}/teachers`,
  classBook: `${members}/grouped`,
  classBookUngroup: `${members}/ungrouped`,
  classBookGroup: `${members}/groups`,
  rankList: `${members}/ranking`,

  /* Attendance, as the learner has it */
  signIn: withId(`${signs}/sign-in`),
  report: `${signs}/report`,
  studentSignupStatus: `${signs}/report-status`,
  processingSign: `${signs}/processing`,
  soonSign: `${signs}/soon`,
  newSigns: `${signs}/list`,
  signCounts: `${signs}/counts`,
  signLaterTime: withId(`${signs}/last-time`),
  signState: withId(`${signs}/detail`),
  askLeaves: `${signs}/leave`,

  /* Colleagues whom a department puts forward */
  classReportDetails: withId(nominations),
  classReportDeletePerson: withId(`${nominations}/student`),
  classReportAddPerson: `${nominations}/members`,
  organizationList: 'api/v1/human/organization/tree',
  personPositionUrl: 'api/v1/human/position/find-by-members',

  /* The head teacher's desk */
  trainList: `${teaching}/class-list`,
  enlists: `${teaching}/student`,
  audit: `${teaching}/student/audit`,
  student: `${teaching}/trainee`,
  reportStatusUpdate: `${teaching}/student/report-status`,
  group: `${teaching}/group/list`,
  editGroup: `${teaching}/group`,
  groupStudent: `${teaching}/group/student`,
  addStudent: `${teaching}/group/add-student`,
  delStudent: withId(`${teaching}/group/remove-student`),
  reportSources: withId(`${teaching}/report-source`),
  reportList: `${teaching}/report-source/student`,
  signsReport: withId(`${teaching}/sign/class`),
  signSessions: `${teaching}/sign/list`,
  signCountBatchIds: `${teaching}/sign/counts`,
  signDetail: `${teaching}/sign/student`,
  signCountIds: `${teaching}/sign/student-counts`,
  signUpdate: withId(`${teaching}/sign/time-stamp`),
  addSign: `${teaching}/sign`,
  signs: withId(`${teaching}/sign`),
  batch: `${teaching}/sign/batch`,
  leaveList: `${teaching}/leave`,
  leaveUpdate: withId(`${teaching}/leave`),

  /* Votes */
  voteList: votes,
  frontVoteList: `${votes}/vote-list`,
  createVote: `${votes}/app`,
  /** One vote: to read, to change and to delete. */
  vote: withId(`${votes}/app`),
  endVote: withId(`${votes}/end-vote`),
  userRecord: `${votes}/user-record`,
  userRecordDetail: `${votes}/user-record-detail`,
  answerQuestion: `${votes}/paper`,
  submitVote: 'api/v1/exam/research-answer-record/front/vote/submit',
  summaryDetail: 'api/v1/exam/research-activity/front/summary-detail',
}
