/*
 * Runs webAddress over a table of contents, where undefined stands for content that is not opened.
 * Whole addresses, bare hosts, an address inside a sentence and relative paths each take another
 * way through it; '/sheets/1' gives an address only with the type excel.
 */
import { expect, it } from 'vitest'
import { setGlobal } from '@/commons/root'
import { webAddress } from './webAddress'

it.each([
  { url: 'https://a.example/b?c=d', address: 'https://a.example/b?c=d' },
  { url: 'http://intranet/page', address: 'http://intranet/page' },
  { url: 'www.a.example:8080/b', address: 'http://www.a.example:8080/b' },
  { url: 'Meeting 7：https://a.example/7?a=1，PIN 5', address: 'https://a.example/7?a=1' },
  { url: '/sheets/1', type: 'excel', address: '/sheets/1' },
  { url: '/sheets/1', address: undefined },
  { url: 'word', address: undefined },
  { url: undefined, address: undefined },
  { url: 'javascript:alert(1)//http://a.example', address: undefined },
  { url: ' java\nscript:alert(1)', type: 'excel', address: undefined },
  {
    url: 'lesson/index.html',
    type: 'h5',
    resourceId: '7',
    address:
      'https://files.example/ware/#/preview?id=7&url=https://files.example/scorm-file/lesson/index.html',
  },
])('$url ($type) shows $address', ({ address, ...content }) => {
  const server = { courseScormFileUrl: '', courseScormWebUrl: '', cdnViewUrl: '' }
  setGlobal({
    resourceConfigs: [{ id: 'default', name: '', viewUrl: 'https://files.example', ...server }],
  })
  expect(webAddress(content)).toBe(address)
})
