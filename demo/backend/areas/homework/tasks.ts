/*
 * Holds the homework tasks as fixed data, built by two small helpers: `fileOf` shapes an
 * attachment and `task` fills in what the tasks have in common. `createTasks` builds a new array
 * on each call, and the ids in it are what works refer to by `taskId`.
 */
import type { StudyTask, WorkFile } from '@/api/homework'

/** `businessType`: 0 course, 1 learning path, 2 class. */
export type DemoTask = StudyTask & { businessType: number }

export const fileOf = (
  attachmentId: string,
  name: string,
  contentType: WorkFile['contentType'],
): WorkFile => ({ attachmentId, name, contentType })

/**
 * `members` gets a single entry that repeats the task's own id, so 'task-plan' has `[{ taskId:
 * 'task-plan' }]`. Without the last argument a task has no attachments.
 */
const task = (
  id: string,
  businessType: number,
  name: string,
  description: string,
  attachments: WorkFile[] = [],
): DemoTask => ({ id, name, description, businessType, members: [{ taskId: id }], attachments })

/** The homework of courses, learning paths and classes. */
export function createTasks(): DemoTask[] {
  // The first task carries one attachment for each `contentType` from 0 to 5. 'file-guide' stands
  // there twice under different names, so an `attachmentId` does not identify an entry within the
  // list.
  return [
    task(
      'task-summary',
      0,
      '写一份学习总结',
      `
      <p>第一周结束了。请写下你学到了什么、还有哪些疑问，<strong>不少于一百字</strong>，可以附上现场照片。</p>
      <p>写之前先看一看三楼的疏散路线，想一想你的工位离哪个出口最近：</p>
      <p><img src="app/files/file-map/floor.jpg" width="960" style="width: 960px"></p>
      <p>导师会在三个工作日内批阅。</p>`,
      [
        fileOf('file-guide', '消防安全手册.pdf', 1),
        fileOf('file-map', '三楼疏散路线.jpg', 2),
        fileOf('file-sound-only', '优秀总结朗读.mp3', 3),
        fileOf('file-low-definition', '灭火器的使用.mp4', 4),
        fileOf('file-templates', '总结模板.zip', 0),
        fileOf('file-guide', '新人手记.epub', 5),
      ],
    ),
    task(
      'task-diary',
      1,
      '写一份门店观察日记，记录三次真实的接待，以及你会怎么做得更好',
      '<p>三次真实的接待，每次不超过两百字。</p>',
    ),
    task('task-thirty-days', 1, '三十天学习总结', '<p>写给下一位新同事。</p>'),
    task('task-plan', 1, '写下你的门店三个月计划', '<p>三个月，三件最重要的事。</p>'),
    task('task-one-thing', 1, '写下你这周学到的一件事', '<p>一件就够，写清楚明天怎么用。</p>'),
    task(
      'task-inspection',
      2,
      '门店消防自查记录',
      '<p>按检查手册走一遍门店，拍下三处需要整改的地方，并写明负责人和完成时间。</p>',
    ),
    task(
      'task-brief',
      2,
      '写一段三分钟的任务说明',
      '<p>把明天要布置的一件事写下来：做什么、做到什么程度、什么时候看结果。</p>',
    ),
  ]
}
