/*
 * Puts each link into the page's own address and asks whether it counts as an outside visit, since
 * the check reads `location.hash` by default.
 */
import { afterEach, expect, it } from 'vitest'
import { isOutsideVisit } from './outsideLinks'

afterEach(() => history.replaceState(null, '', '/'))

// The route starts after the first `#` and must begin with a listed path: `/jumpOut/x#/study/...`
// begins with `/jumpOut`, so the rest doesn't count.
it.each([
  { address: '/#/study/course/outDetail/0/7/0?hideBack=true', isVisit: true },
  { address: '/#/Train-new/class/outsign/0/7/0', isVisit: true },
  { address: '/#/study/course/out-resource/org/7/token', isVisit: true },
  { address: '/?id=7&outTokenVal=token#/study/subject/out-detail', isVisit: true },
  // Such a link would open any page to somebody who isn't signed in.
  { address: '/#/home/discovery?address=https://other.example&x=/study/course/outDetail', isVisit: false },
  { address: '/#/resourcesUrl?address=https://other.example/study/subject/out-detail', isVisit: false },
  { address: '/#/jumpOut/x#/study/course/out-resource/org/7/token', isVisit: false },
])('$address needs no sign-in of its own: $isVisit', ({ address, isVisit }) => {
  history.replaceState(null, '', address)
  expect(isOutsideVisit()).toBe(isVisit)
})
