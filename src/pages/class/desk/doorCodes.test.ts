import { expect, it, vi } from 'vitest'
import { attendanceCode } from '@/store/class/attendance'
import { arrivalCode, signInCode } from './doorCodes'

vi.mock('@/commons/root', () => ({ firmId: () => 'firm-1', root: {} }))

it('what the head teacher shows is what the learner’s scanner reads', () => {
  window._domain_ = 'https://learn.example/app/share'
  expect(signInCode('c1', 's1', '99')).toBe(
    'https://learn.example//app/wechat/#/qrScan?signId=s1&timeStamp=99&businessId=c1&businessType=8&organization=firm-1',
  )
  expect(arrivalCode('c1')).toBe(
    'https://learn.example//app/wechat/#/qrScan?&businessId=c1&businessType=9&organization=firm-1',
  )
  expect(attendanceCode(signInCode('c1', 's1', '99'), 'c1')).toEqual({
    classId: 'c1',
    signId: 's1',
    timeStamp: '99',
  })
  expect(attendanceCode(arrivalCode('c1'), 'c1')).toEqual({ classId: 'c1' })
})
