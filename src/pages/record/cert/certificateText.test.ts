import { expect, it } from 'vitest'
import { withPortrait, writeCertificate } from './certificateText'

/** In China the eighth has begun already. */
const issueTime = Date.UTC(2026, 2, 7, 16, 30)
const everything = '{0}|{1}|{2}|{3}|{4}|{5}|{6}|{7}|{8}|{9}|{10}'

it('writes what a course certificate tells', () => {
  const details = {
    issueTime,
    fullName: '林晓雯',
    courseName: '消防安全入门',
    organizationName: '安全生产部',
    num: 'A1',
    username: 'lin',
  }
  const written = { kind: 'course' as const, certificate: { name: '' }, details, firm: '' }
  expect(writeCertificate(everything, written)).toBe(
    '林晓雯|消防安全入门|安全生产部|2026|03|08|A1|永久|lin|{9}|{10}',
  )
})

it('writes what an exam certificate tells', () => {
  const details = { issueTime, member: { fullName: '林晓雯', name: 'lin' }, scoreLevel: 3, num: 'A1' }
  const certificate = { name: '安全知识考试', effectiveTime: issueTime }
  expect(writeCertificate(everything, { kind: 'exam', certificate, details, firm: 'Orvane学堂' })).toBe(
    '林晓雯|安全知识考试|优秀|Orvane学堂|2026|03|08|A1|lin|{9}|2026-03-08',
  )
  const written = { kind: 'exam' as const, certificate, details: { issueTime }, firm: '' }
  expect(writeCertificate('成绩{2}，编号{7}，特发此证{9}', written)).toBe('成绩，编号，特发此证{9}')
})

it('takes names for text, and hides the lines to write on only where something is written', () => {
  const line = '<u style="text-decoration:underline;">__</u>{0}'
  const details = { issueTime, fullName: '<b>{3}' }
  const written = { kind: 'class' as const, certificate: { name: '' }, details, firm: '' }
  expect(writeCertificate(line, written)).toBe('<u style="font-size: 0;">__</u>&#60;b&#62;{3}')
  expect(writeCertificate(line)).toBe('<u style="text-decoration:underline;">__</u>')
})

it('shows the portrait in the left section only', () => {
  const html = '<div class="left-section"><img src=""></div><img src="seal.png">'
  expect(withPortrait(html, 'lin.png')).toContain('<img src="lin.png"></div><img src="seal.png">')
  expect(withPortrait(html)).toBe('<div class="left-section"></div><img src="seal.png">')
})
