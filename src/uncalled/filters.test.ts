/*
 * Checks the colour and video helpers, with upper-case input as well.
 */
import { expect, it } from 'vitest'
import { filterVideoInfo, setColorRgbVal } from './filters'

it('writes colours in numbers', () => {
  // `#FFF` has each digit doubled, so `ff` gives 255; a colour's name is only lowered.
  expect(['#FFF', '#2A70C9', 'RED'].map(setColorRgbVal)).toEqual([
    'rgb(255,255,255)',
    'rgb(42,112,201)',
    'red',
  ])
})

it('finds the videos of a text', () => {
  const html = '<p></p><IFRAME width="9" SRC=\'v.html\'></IFRAME>'
  expect(filterVideoInfo(html)).toEqual({ videoUrl: 'v.html', videoNum: 1 })
})
