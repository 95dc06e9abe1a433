/*
 * Checks, against the demo backend, how a page of a path's classes is read when one entry has lost
 * its class.
 */
import { expect, it } from 'vitest'
import { useDemoBackend } from '../../tests/demoBackend'
import { getCourseClassListAction } from './activity'

const { backend, signInColleague } = useDemoBackend()

it('a class that is gone leaves its place among those of a path, and the next page follows', async () => {
  signInColleague()
  const held = { classInfo: { id: 'lead', className: '带好一个团队', finishStatus: 1 } }
  // The second entry has no `classInfo`: one item remains, but `delivered` stays 2, equal to
  // `pageSize`, so the page still counts as full.
  const body = JSON.stringify({ items: [held, { classActivity: { startTime: 1 } }] })
  backend().controls.trouble({ path: 'attend-list', body })
  const page = await getCourseClassListAction(true, { ftwofId: 'path', page: 1, pageSize: 2 })
  expect(page).toMatchObject({ items: [{ id: 'lead', finishStatus: 1 }], delivered: 2 })
  expect(page.items).toHaveLength(1)
})
