/*
 * Runs `targetOfNotice` over links in the forms that notices use and compares the whole target.
 * The rows cover the table of patterns, the special case of classes, the fallback to
 * `itemOfAddress`, and the notices that lead nowhere.
 */
import { expect, it } from 'vitest'
import { targetOfNotice } from './noticeTarget'

const site = 'https://learn.example/#'

// Order matters where a link fits several patterns: `/study/course/gensee/7` contains both
// `course` and `gensee`, and the course wins because it is tried first. Ids come from
// `businessId`, except for the preview, where `p1` is the end of the link. Type 8 has no target
// even with a link that would otherwise open a course.
it.each([
  { link: '/train-new/class-detail/7', businessType: 6, target: { kind: 'class', id: '7' } },
  { link: '/train-new/putforward/7', businessType: 6, target: { path: '/class/report/7' } },
  { link: '/study/course/preview/p1', target: { approval: 'p1' } },
  { link: '/study/course/gensee/7', target: { kind: 'course', id: '7' } },
  { link: '/activity/gensee/7', target: { kind: 'live', id: '7' } },
  { link: '/study/subject/detail/7', target: { kind: 'subject', id: '7' } },
  { link: '/knowledge/detail/7', target: { kind: 'knowledge', id: '7' } },
  { link: '/exam/mark-paper/7', target: { path: '/activity/exam-markpaper/7' } },
  { link: '/exam/exam-detail/7', target: { kind: 'exam', id: '7' } },
  { link: '/exam/score-detail/7', target: { path: '/activity/exam/answer-records/7' } },
  { link: '/exam/score-detail/research/7', target: { kind: 'research', id: '7' } },
  { link: '/exam/answer-paper/7', target: { path: '/activity/exam/answer-paper/7' } },
  { link: '/train/audit/7', target: { path: '/workDetails/7/null?memberId=&edit=false' } },
  { link: '/ask/question/detail/7', target: { kind: 'question', id: '7', type: '5' } },
  { link: '/integral-mall/detail/7', target: { path: '/integral-mall/detail/7' } },
  { link: '/microclass/detail/7', target: { kind: 'competition', id: '7' } },
  {
    link: '/microclass/works/detail/7',
    businessId: '7#1',
    target: { kind: 'work', id: '7#1', isEntry: true },
  },
  // Pages that every link of the platform may name.
  { link: '/study/task/x/7', target: { path: '/workDetails/null/7?memberId=' } },

  { link: '/somewhere/else', target: null },
  { link: '', target: null },
  { link: '/study/course/detail/7', businessId: '', target: null },
  { link: '/study/course/detail/7', businessType: 8, target: null },
  { link: '/study/course/detail/7', businessType: 13, target: { kind: 'course', id: '7' } },
])('a notice of $businessType with $link leads to $target', ({ link, target, ...business }) => {
  const notice = { id: 'n', subject: '', createTime: 0, readStatus: 0 as const }
  // `business` comes after the defaults, so a row can replace the id with an empty one. `link &&`
  // keeps an empty link empty; with the site in front it would no longer be empty and would get
  // past the first check of `targetOfNotice`.
  const about = { businessId: '7', businessType: 1, ...business, link: link && site + link }
  expect(targetOfNotice({ ...notice, ...about })).toEqual(target)
})
