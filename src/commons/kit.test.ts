import { expect, it } from 'vitest'
import { setFullImgUrl } from './kit'

it.each([
  {
    html: `a<img style="x" src='/f/1 a.png' class="b">b`,
    is: `a<img src="${location.origin}/f/1 a.png" alt="" />b`,
  },
  {
    html: `<img data-src="x" src='http://a/"1".png'/>`,
    is: '<img src="http://a/&quot;1&quot;.png" alt="" />',
  },
  { html: '<img src="data:image/png;base64,iVBO">', is: '<img src="data:image/png;base64,iVBO" alt="" />' },
  { html: '', is: '' },
])('makes $is of $html', ({ html, is }) => {
  expect(setFullImgUrl(html)).toBe(is)
})
