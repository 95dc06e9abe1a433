/*
 * Checks that `faultOf` reports the expected fault, or none, when single fields of a sendable
 * draft are changed.
 */
import { expect, it } from 'vitest'
import { faultOf, newDraft, type LiveDraft } from './liveDraft'

const right: LiveDraft = {
  ...newDraft,
  subject: '新品_A1',
  startTime: '2026-12-24 10:00',
  estimateDuration: '60',
}

// `'1e3'` counts as 1000 and so passes the minimum, but then fails the pattern for digits.
it.each<[Partial<LiveDraft>, string]>([
  [{}, ''],
  [{ subject: '  ' }, '名称不能为空'],
  [{ subject: '新品 上市' }, '名称只能输入中文字母数字下划线'],
  [{ startTime: '' }, '开始时间不能为空'],
  [{ estimateDuration: '' }, '预估时长不能为空只能输入数字'],
  [{ estimateDuration: '0' }, '预估时长最小时间为1分钟'],
  [{ estimateDuration: '1.5' }, ''],
  [{ estimateDuration: '1e3' }, '预估时长不能为空只能输入数字'],
  [{ viewPerson: false }, '请选择观看人员'],
  [{ viewPerson: false, viewPersonExternal: true }, ''],
])('with %o it says "%s"', (change, fault) => {
  expect(faultOf({ ...right, ...change })).toBe(fault)
})
