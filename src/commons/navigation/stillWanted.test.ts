/*
 * Asks `stillWanted` twice inside one tap, before and after `countTap`, lets something happen, and
 * expects both answers to agree on whether the wish stands. `stillHere` is mocked to say yes, so
 * `newestWish` alone decides.
 */
import { expect, it, vi } from 'vitest'
import { stillWanted } from './stillWanted'
import { countTap, newWish, takeAsAnswer } from './wishes'
import { putOnTop } from '../onTop'

vi.mock('./stillHere', () => ({ stillHere: () => () => true }))

const button = document.body.appendChild(document.createElement('button'))

function tap(task: () => void): void {
  button.onclick = task
  button.click()
}

it.each<{ what: string; happens: () => void; stands: boolean }>([
  { what: 'what the tap sets going asks later', happens: () => stillWanted(), stands: true },
  { what: 'a tap opens nothing', happens: () => tap(() => undefined), stands: true },
  {
    what: 'a tap answers a question on the way',
    // `takeAsAnswer` has to come first: without it, this would be the row in which a tap asks for
    // something else, and the wish would fall.
    happens: () => tap(() => (takeAsAnswer(), stillWanted())),
    stands: true,
  },
  { what: 'a tap opens something at once', happens: () => tap(countTap), stands: false },
  { what: 'a tap opens a sheet', happens: () => tap(() => putOnTop(vi.fn())), stands: false },
  { what: 'an announcement opens by itself', happens: () => putOnTop(vi.fn()), stands: true },
  { what: 'a tap asks for something else', happens: () => tap(stillWanted), stands: false },
  { what: 'a push message is followed', happens: newWish, stands: false },
])('$what: the wish before stands $stands', ({ happens, stands }) => {
  let [isWanted, isWantedInside] = [(): boolean => false, (): boolean => false]
  tap(() => {
    isWanted = stillWanted()
    countTap()
    isWantedInside = stillWanted()
  })
  // The first tap is over by now; a row calls `tap` itself where a new one is meant.
  happens()
  expect([isWanted(), isWantedInside()]).toEqual([stands, stands])
})
