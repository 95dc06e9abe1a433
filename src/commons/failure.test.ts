/*
 * Checks which text a learner reads for a failure, from its kind, its status and the platform's
 * code.
 */
import { expect, it } from 'vitest'
import { failureText } from './failure'
import { RequestFailure } from './httpClient'

/**
 * Status 400 has no text of its own, so the code alone decides.
 */
const refusal = (reason: object): RequestFailure => new RequestFailure('refused', 400, reason)

// Code 1 has no text: it falls back to the general key, counts as 'refused' and gets its number,
// （1）. Code 3 is the general key itself and yields no verdict, hence the busy text. A 404 counts
// as gone only with a code; without one its status is shown.
it.each([
  { failure: new RequestFailure('lost'), text: '网络连接失败，请检查网络后重试' },
  {
    failure: new TypeError('Failed to fetch dynamically imported module: https://learn.example/assets/a.js'),
    text: '网络连接失败，请检查网络后重试',
  },
  {
    failure: new TypeError('Importing a module script failed.'),
    text: '网络连接失败，请检查网络后重试',
  },
  { failure: new TypeError('a is undefined'), text: '系统繁忙，请稍后重试' },
  { failure: new RequestFailure('refused', 504), text: '网络连接失败，请检查网络后重试' },
  { failure: refusal({ errorCode: 90123 }), text: '平台不存在，请核对平台名称' },
  { failure: refusal({ errorCode: 3 }), text: '系统繁忙，请稍后重试（3）' },
  { failure: refusal({ errorCode: 1 }), text: '平台未通过此请求，如有疑问请联系管理员（1）' },
  { failure: new RequestFailure('refused', 404, { errorCode: 1 }), text: '该资源已不存在' },
  { failure: new RequestFailure('missing', 200), text: '该资源已不存在' },
  { failure: new RequestFailure('refused', 403, { errorCode: 1 }), text: '暂无访问权限' },
  // A gateway on the way says so for a while.
  { failure: new RequestFailure('refused', 404), text: '系统繁忙，请稍后重试（404）' },
])('$failure.message becomes $text', ({ failure, text }) => {
  // No `otherwise` is passed, as it would replace the texts chosen by verdict.
  expect(failureText(failure)).toBe(text)
})
