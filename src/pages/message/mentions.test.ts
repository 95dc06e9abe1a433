/*
 * Checks the sentence that a mention's code, level and type lead to, and where the title of a
 * liked thing is cut. The expected sentences are Chinese, so these tests depend on the texts being
 * read in that language.
 */
import { expect, it } from 'vitest'
import type { Mention } from '@/api/message'
import { deedOf, partOf, titleOfSource } from './mentions'

/**
 * `about` is spread last and so wins over the defaults. These leave out `textContent`, without
 * which a like's long title is shortened.
 */
const mentionOf = (about: Partial<Mention> & { code: string }): Mention => ({
  id: 'm',
  createTime: 0,
  readStatus: 0,
  senderName: '',
  ...about,
})

// `microclass_discuss_praise` is in neither list of codes and thus counts as a like; its type then
// picks the part, and without a type it is the content.
it.each([
  { code: 'knowledge_discuss', says: '讨论了你的讨论' },
  { code: 'bar_question_reply', says: '讨论了你的内容' },
  { code: 'bar_share_reply', says: '讨论了你的分享' },
  { code: 'bar_discuss_reply', says: '回复了您的讨论' },
  { code: 'course_reply', level: 2, says: '回复了您的回复' },
  { code: 'microclass_discuss_praise', type: 1, says: '赞了您的讨论' },
  { code: 'microclass_discuss_praise', type: 2, says: '赞了您的回复' },
  { code: 'microclass_discuss_praise', says: '赞了您的内容' },
])('$code (level $level, type $type): $says', ({ says, ...about }) => {
  const mention = mentionOf(about)
  expect(`${deedOf(mention)}的${partOf(mention)}`).toBe(says)
})

// The limit is 40 characters inclusive: 41 are cut to 40 and dots, 40 stay whole. A reply keeps
// all 41.
it.each([
  { about: { code: 'bar_question_praise', sourceTitle: '长'.repeat(41) }, shown: `${'长'.repeat(40)}...` },
  { about: { code: 'bar_question_praise', sourceTitle: '长'.repeat(40) }, shown: '长'.repeat(40) },
  { about: { code: 'course_reply', sourceTitle: '长'.repeat(41) }, shown: '长'.repeat(41) },
])('the title of $about.code is shown as $shown', ({ about, shown }) => {
  expect(titleOfSource(mentionOf(about))).toBe(shown)
})
