import { expect, it } from 'vitest'
import { checksOf } from './addressRules'

const right = {
  recipient: '林晓雯',
  recipientNumber: '13800138000',
  recipientAddress: '南京东路 299 号',
  postcode: '',
}

it.each([
  [{}, undefined],
  [{ postcode: '  ' }, undefined],
  [{ recipient: ' ', recipientNumber: '' }, '收货人 不能为空'],
  [{ recipientNumber: ' ' }, '联系电话 不能为空'],
  [{ recipientAddress: '' }, '详细地址不能为空'],
  [{ recipientAddress: '一号楼🙂', recipientNumber: '1' }, '暂不支持输入表情!'],
  [{ recipientNumber: ' 13800138000' }, '联系电话 格式错误'],
  [{ recipientNumber: '23800138000' }, '联系电话 格式错误'],
  [{ postcode: '20000' }, '邮政编码 格式错误'],
])('with %o an address is told: %s', (change, told) => {
  expect(checksOf({ ...right, ...change }).find(([, isRight]) => !isRight)?.[2]).toBe(told)
})
