/*
 * Builds a complete menu without asking the platform, in the same shape as one put together by a
 * firm. `menuOf` in `menu.ts` recognises some groups and entries by id or address, such as group
 * 0, `4-2` and `/game`, so these must change in both places together.
 */
import type { MenuGroup } from '@/api/centre/profile'
import { menuTexts as texts } from './i18n/menu'

/** What visitors find, and learners whose firm has put no menu together. */
export function getExendMenu(): MenuGroup[] {
  return [
    group('0', texts.tasks, []),
    group('1', texts.study, [
      ['1-0', texts.courses, '/profile/mycourse'],
      ['1-1', texts.subjects, '/profile/mysubject'],
      ['1-2', texts.knowledge, '/profile/myknowledge'],
      ['1-3', texts.position, '/profile/jobs/job'],
      ['1-4', texts.live, '/profile/mygensee'],
      ['1-5', texts.classes, '/profile/myclass'],
      ['1-6', texts.outside, '/profile/externalaCtivity'],
      ['1-8', texts.lightLearning, '/profile/mypellow'],
    ]),
    group('2', texts.exams, [
      ['2-0', texts.ownExams, '/profile/myexam'],
      ['2-1', texts.surveys, '/profile/myresearch'],
      ['2-2', texts.practice, '/exam/practice/index'],
      ['2-3', texts.game, '/game'],
    ]),
    group('3', texts.together, [
      ['3-0', texts.questions, '/profile/myAsk'],
      ['3-1', texts.competitions, '/profile/mymatch'],
      ['3-2', texts.tips, '/profile/reward'],
      ['3-3', texts.collections, '/profile/myCollection'],
    ]),
    group('4', texts.more, [
      ['4-0', texts.orders, '/my-integral-mall-order'],
      ['4-2', texts.boards, '/datePicker'],
    ]),
  ]
}

/**
 * Entries are numbered by their position, not by their id: `1-8` is eighth in its list and gets
 * sort 7. The group itself is sorted by its id.
 */
function group(id: string, name: string, entries: [id: string, name: string, url: string][]): MenuGroup {
  const childs = entries.map(([id, name, url], sort) => ({ id, name, url, sort, isShow: true }))
  return { id, name, sort: id, isShow: true, childs }
}
