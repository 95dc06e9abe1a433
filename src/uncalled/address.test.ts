/*
 * Checks how `getQueryString` finds, decodes and trims a value of the page's query.
 */
import { expect, it } from 'vitest'
import { getQueryString } from './address'

it('reads the page query', () => {
  history.replaceState(null, '', '/?path=a/b/c&name=%E5%AD%A6%2F&bad=%E5#/home?path=x')
  // `ath` finds nothing, as a name must match whole; `%E5` can't be decoded and comes back raw.
  expect(['path', 'name', 'bad', 'ath'].map(getQueryString)).toEqual(['ab/c', '学%2F', '%E5', null])
})
