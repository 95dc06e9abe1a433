/*
 * Checks how raw answers become tasks: the parts of an activity take their identity from it, and
 * requirements lose fields that aren't achievements. Each test signs in, prepares the backend's
 * answer and then calls the real function, so the request layer is covered too.
 */
import { expect, it } from 'vitest'
import { useDemoBackend } from '../../../tests/demoBackend'
import { getAssessment, getBusinessList, isSection, kindOf, progressOf } from './tasks'

const { backend, signInColleague } = useDemoBackend()

it('parts of an activity are known by where they stand', async () => {
  signInColleague()
  // The quiz names another activity on purpose: `activityOf` has to overrule that with the id of
  // the lesson it stands in. The brief names none and has to get the same one.
  const activities = [
    {
      id: 'lesson',
      activityId: 'lesson',
      businessId: 'lesson',
      businessType: 0,
      businessName: '布置任务',
      required: 1,
      activitySections: [
        {
          businessId: 'brief',
          businessType: 2,
          name: '一页纸',
          classStudentActivityProgress: { finishStatus: 1 },
        },
        { businessId: 'quiz', businessType: 3, name: '小评估', activityId: 'elsewhere' },
      ],
    },
    { id: 'survey', activityId: 'survey', businessId: 'team', businessType: 3, businessName: '小调研' },
  ]
  backend().controls.trouble({ path: 'business-list', body: JSON.stringify(activities) })
  const [lesson, survey] = await getBusinessList('class-lead', 'me')
  // The lesson, its two parts and the survey are laid out in one row, so that activities and parts
  // pass through the same functions.
  const told = [lesson!, ...lesson!.activitySections!, survey!].map((task) => [
    kindOf(task),
    isSection(task) ? task.ascriptionActivityName : '',
    task.activityId,
    progressOf(task)?.finishStatus,
  ])
  // Code 3 occurs twice and is read by two tables: as a part it is an evaluation, as an activity a
  // survey. Progress is undefined where none was sent.
  expect(told).toEqual([
    ['lesson', '', 'lesson', undefined],
    ['homework', '布置任务', 'lesson', 1],
    ['evaluation', '布置任务', 'lesson', undefined],
    ['survey', '', 'survey', undefined],
  ])
})

it('a level asks for what can be reached, whatever else the platform keeps with it', async () => {
  signInColleague()
  const level = { id: 'level-1', assessment: 1, name: '合格', mustNum: 3, createTime: 1_700_000_000_000 }
  const body = JSON.stringify({ mustNum: 2, upgradeRequirement: [level] })
  backend().controls.trouble({ path: 'class-assessment/overall', body })
  const { upgradeRequirement } = await getAssessment('class-lead')
  // `id`, `name` and `createTime` have to be gone, as `toEqual` fails on any extra field that has
  // a value.
  expect(upgradeRequirement).toEqual([{ assessment: 1, mustNum: 3 }])
})
