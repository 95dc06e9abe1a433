import { beforeEach, expect, it } from 'vitest'
import { withPictures } from './withPictures'

beforeEach(() => {
  window._domain_ = 'https://learn.example/app/share'
})

it.each([
  ['upload/a.png', 'https://learn.example/upload/a.png'],
  ['/upload/a.png', 'https://learn.example/upload/a.png'],
  ['//cdn.example/upload/a.png', 'https://cdn.example/upload/a.png'],
  ['https://learn.example//upload/a.png', 'https://learn.example//upload/a.png'],
  ['data:image/png;base64,AA==', 'data:image/png;base64,AA=='],
])('a picture at %s is shown from %s', (source, address) => {
  const text = withPictures(`<p>看图<img width="960" src='${source}' class="x"/>和字</p>`)
  expect(text).toBe(`<p>看图<img src="${address}" alt="">和字</p>`)
})

it.each([
  ['<img alt="a>b" data-src="b.png" SRC=app/a.png>', '<img src="https://learn.example/app/a.png" alt="">'],
  ['<img alt="nothing">', ''],
])('%s becomes %s', (html, expected) => expect(withPictures(html)).toBe(expected))
