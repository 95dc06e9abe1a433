import { beforeEach, expect, it } from 'vitest'
import { addStudyTime, deleteOffcsInfo, insertOffcsInfo, selectAllOffcsInfo } from './offlineCourses'

const section = { id: 's1', courseId: 'c1', resourceId: 'r1' }

beforeEach(() => localStorage.clear())

it('a section begins at zero, once for each learner', () => {
  insertOffcsInfo({ ...section, lessonLocation: 0 }, 'lin')
  insertOffcsInfo({ ...section, studyTime: 9 }, 'lin')
  insertOffcsInfo(section, 'zhou')
  const begun = { ...section, lessonLocation: '0', resourceTotalTime: 0, studyTime: 0, createTime: 0 }
  expect(JSON.parse(localStorage.getItem('app.common.offcsdao')!)).toEqual([
    { ...begun, userId: 'lin' },
    { ...begun, userId: 'zhou' },
  ])
})

it('time adds up from the first opening, and the last place counts', () => {
  insertOffcsInfo({ ...section, id: '7' }, 'lin')
  insertOffcsInfo({ ...section, id: '7' }, 'zhou')
  const opened = { id: 7 as unknown as string, resourceTotalTime: 90 }
  addStudyTime({ ...opened, studyTime: 30, lessonLocation: 30, createTime: 1000 }, 'lin')
  addStudyTime({ ...opened, studyTime: 45, lessonLocation: 75, createTime: 2000 }, 'lin')
  addStudyTime({ ...opened, studyTime: 2, lessonLocation: 20, createTime: 3000 }, 'lin')
  addStudyTime({ id: 'unknown', studyTime: 5 }, 'lin')
  expect(selectAllOffcsInfo('lin')).toMatchObject([
    { lessonLocation: 20, resourceTotalTime: 90, studyTime: 77, createTime: 1000 },
  ])
  expect(selectAllOffcsInfo('zhou')).toMatchObject([{ studyTime: 0 }])
})

it('a film that was watched to its end stays there', () => {
  insertOffcsInfo(section, 'lin')
  for (const second of [88, 2])
    addStudyTime({ id: 's1', studyTime: 9, lessonLocation: second, resourceTotalTime: 90 }, 'lin')
  expect(selectAllOffcsInfo('lin')).toMatchObject([{ lessonLocation: 88, studyTime: 18 }])
})

it('a document stays on the page that was read last', () => {
  insertOffcsInfo(section, 'lin')
  for (const page of [7, 3]) addStudyTime({ id: 's1', studyTime: 9, lessonLocation: page }, 'lin')
  expect(selectAllOffcsInfo('lin')).toMatchObject([{ lessonLocation: 3, studyTime: 18 }])
})

it('a deleted download takes its record along, but no time that is still to be sent', () => {
  insertOffcsInfo(section, 'lin')
  insertOffcsInfo({ ...section, id: 's2' }, 'lin')
  addStudyTime({ id: 's2', studyTime: 30, createTime: 1000 }, 'lin')
  deleteOffcsInfo({ id: 's1' }, 'lin')
  deleteOffcsInfo({ id: 's2' }, 'lin')
  expect(selectAllOffcsInfo('lin')).toMatchObject([{ id: 's2', studyTime: 30 }])
})

it('a damaged list begins anew', () => {
  localStorage.setItem('app.common.offcsdao', '[{"id":')
  expect(selectAllOffcsInfo('lin')).toEqual([])
  insertOffcsInfo(section, 'lin')
  expect(selectAllOffcsInfo('lin')).toHaveLength(1)
})
