import { inPath } from '@/commons/address/inPath'
import { promised, request } from '@/commons/request'
import type { WorkFileType } from './files'

const root = 'api/v1/course-study/study-task'

const paths = {
  task: (id: string) => `${root}/${inPath(id)}`,
  submission: `${root}/find-progress`,
  submissionOf: `${root}/find-people-progress`,
  submit: `${root}/submit`,
  review: `${root}/audit`,
}

/** A task that a course, a subject or a class sets. */
export type StudyTask = {
  id: string
  name: string
  /** HTML. */
  description: string
  /** Undefined: the task has no place for files. */
  attachments?: WorkFile[]
  /** Under the first one's `taskId` the platform keeps what members hand in. */
  members: { taskId: string }[]
}

export type WorkFile = { attachmentId: string; name: string; contentType: WorkFileType }

/** 1 and 2 passed, 3 waits for its review, 4 sent back. */
export type WorkStatus = 1 | 2 | 3 | 4

/** What one member has handed in for a task. */
export type Submission = {
  taskId: string
  title: string
  /** HTML. */
  content: string
  /** `content` without markup. */
  contentTxt: string
  /** Empty while nothing has been handed in. */
  commitMemberName: string
  finishStatus?: WorkStatus
  /** Tenths of a point; 0: none. */
  score: number
  /** What the reviewer says; null before the first review. */
  comments: string | null
  attachmentList: WorkFile[]
  /** A file that was handed in by itself. */
  attachmentId?: string
}

type FileAnswer = Partial<WorkFile> & { fileName?: string }
type TaskAnswer = Partial<Omit<StudyTask, 'attachments'>> & { attachments?: FileAnswer[] }
type SubmissionAnswer = Partial<Omit<Submission, 'attachmentList'>> & { attachmentList?: FileAnswer[] }

export async function messageStudyTask(taskId: string): Promise<StudyTask> {
  const task = (await request.get<TaskAnswer>(paths.task(taskId))) ?? {}
  return {
    id: task.id ?? taskId,
    name: task.name ?? '',
    description: task.description ?? '',
    attachments: task.attachments?.map(fileOf),
    members: task.members ?? [],
  }
}

/** One submission by its own id, as those who review it ask for it. */
export async function messageStudyTaskStudent(progressId: string): Promise<Submission> {
  return submissionOf(await request.get<SubmissionAnswer>(paths.submission, { progressId }))
}

export async function messageStudyTaskStudentOther(taskId: string, memberId: string): Promise<Submission> {
  return submissionOf(await request.get<SubmissionAnswer>(paths.submissionOf, { taskId, memberId }))
}

function submissionOf(answer: SubmissionAnswer | null): Submission {
  return {
    taskId: answer?.taskId ?? '',
    title: answer?.title ?? '',
    content: answer?.content ?? '',
    contentTxt: answer?.contentTxt ?? '',
    commitMemberName: answer?.commitMemberName ?? '',
    finishStatus: answer?.finishStatus,
    score: Number(answer?.score) || 0,
    comments: answer?.comments ?? null,
    attachmentList: (answer?.attachmentList ?? []).map(fileOf),
    attachmentId: answer?.attachmentId || undefined,
  }
}

function fileOf({ attachmentId, fileName, name, contentType }: FileAnswer): WorkFile {
  return {
    attachmentId: attachmentId ?? '',
    name: fileName || name || '',
    contentType: Number(contentType) as WorkFileType,
  }
}

/** What a learner hands in. */
export type Work = Pick<Submission, 'taskId' | 'title' | 'content' | 'contentTxt'>

export async function submitWork(work: Work): Promise<void> {
  const form = { clientType: 0, contentType: 6, ...work }
  await promised(request.post(paths.submit, form, { text: true }))
}

export type Review = {
  progressId: string
  comments: string
  finishStatus: 1 | 4
  /** Tenths of a point; empty without a mark. */
  score: number | ''
}

export async function messageWorkStudyProgress(review: Review): Promise<void> {
  await request.post(paths.review, review)
}
