/*
 * Checks that every listed setting, an address and an integrity value parted by a space, fits the
 * file it points to, by hashing that file anew with SHA-384.
 */
import { createHash } from 'node:crypto'
import { readFileSync } from 'node:fs'
import { expect, it } from 'vitest'

const { VITE_LIVE_PLAYER, VITE_MESSAGING, VITE_WHITEBOARD, VITE_HOSTED_PLAYER } = import.meta.env
const { VITE_WECHAT_SCRIPT, VITE_DINGTALK_SCRIPT } = import.meta.env

it.each([
  VITE_LIVE_PLAYER,
  VITE_MESSAGING,
  VITE_WHITEBOARD,
  VITE_HOSTED_PLAYER,
  VITE_WECHAT_SCRIPT,
  VITE_DINGTALK_SCRIPT,
])('the settings know the file: %s', (setting) => {
  const [address = '', integrity] = setting.split(' ')
  // The served path "/app/vendors/wechat.js" is read from "demo/vendors/wechat.js", relative to
  // the working directory.
  const file = readFileSync(address.replace('/app/vendors/', 'demo/vendors/'))
  // After a change, the right value stands in the failure: it belongs into `.env.demo`.
  expect(integrity).toBe(`sha384-${createHash('sha384').update(file).digest('base64')}`)
})
