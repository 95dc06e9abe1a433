/*
 * Checks that `withPictures` leaves a picture only its source and completes bare paths.
 */
import { expect, it } from 'vitest'
import { withPictures } from './withPictures'

it.each([
  ['<img width="900" src="app/a.png" onerror="x">', '<img src="https://learn.example/app/a.png" alt="">'],
  ["<p>1<IMG src='/app/a.png'/>2</p>", '<p>1<img src="https://learn.example/app/a.png" alt="">2</p>'],
  ['<img src="https://cdn.example/a.png">', '<img src="https://cdn.example/a.png" alt="">'],
  ['<img data-src="b.png" src="//cdn.example/a.png">', '<img src="//cdn.example/a.png" alt="">'],
])('%s', (html, expected) => {
  // 'app/a.png' and '/app/a.png' must give the same address, though this domain has a path of its
  // own.
  window._domain_ = 'https://learn.example/app/share'
  expect(withPictures(html)).toBe(expected)
})
