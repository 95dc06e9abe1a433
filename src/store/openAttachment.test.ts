/*
 * Runs openAttachment with file types that it can't open, and checks which message learners and
 * visitors read for them.
 */
import { expect, it, vi } from 'vitest'
import type { Attachment } from '@/api/course'
import { showMessageBox } from '@/commons/messageBox'
import { openAttachment } from './openAttachment'

vi.mock('@/commons/messageBox', () => ({ showMessageBox: vi.fn() }))

it.each<Pick<Attachment, 'attachmentType'> & { isVisitor: boolean; message: string }>([
  { attachmentType: 4, isVisitor: false, message: '暂不支持zip查看' },
  { attachmentType: 4, isVisitor: true, message: '对不起，文档类型不支持在App中打开' },
  { attachmentType: 10, isVisitor: false, message: '对不起，文档类型不支持在App中打开' },
])('of type $attachmentType, visitor: $isVisitor, one reads "$message"', async ({ message, ...given }) => {
  const { attachmentType, isVisitor } = given
  await openAttachment({ attachmentId: 'a', name: 'A', attachmentType }, { isVisitor })
  // Only the latest call counts here, so calls that earlier rows have left on the mock don't
  // matter.
  expect(showMessageBox).toHaveBeenLastCalledWith({ message })
})
