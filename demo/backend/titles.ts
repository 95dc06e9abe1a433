import { createClasses } from './areas/class/classes.ts'
import { createCourses } from './areas/course/courses.ts'
import { createExams } from './areas/exam/exams.ts'
import { createTasks } from './areas/homework/tasks.ts'
import { createKnowledge } from './areas/knowledge/items.ts'
import { createBroadcasts } from './areas/live/broadcasts.ts'
import { createGoods } from './areas/points/mall/goods.ts'
import { createPaths } from './areas/path/paths.ts'
import { createSurveys } from './areas/survey/surveys.ts'
import type { Demo } from './index.ts'

export type Titles = { of: (id: string) => string; idOf: (title: string) => string }

/**
 * What things are called, for whatever puts them together: paths, classes, broadcasts. To name something that doesn't
 * exist fails when the backend starts, not when a learner gets there.
 */
export function createTitles({ of }: Demo): Titles {
  const { courses, archive } = of(createCourses)
  const named = [...courses, ...archive, ...of(createExams), ...of(createSurveys), ...of(createTasks)]
  const titles = [
    ...named.map(({ id, name = '' }) => ({ id, title: name })),
    ...of(createBroadcasts).map(({ id, subject }) => ({ id, title: subject })),
    ...of(createClasses).map(({ id, className }) => ({ id, title: className })),
  ]
  const byId = new Map(titles.map(({ id, title }) => [id, title]))
  const byTitle = new Map(titles.map(({ id, title }) => [title, id]))
  const sure = (found: string | undefined, wanted: string): string => {
    if (found === undefined) throw new Error(`The demo company has nothing that is called ${wanted}.`)
    return found
  }
  return { of: (id) => sure(byId.get(id), id), idOf: (title) => sure(byTitle.get(title), title) }
}

/** What things are called, by id, for everybody else: they may name learning paths, documents and goods, too. */
export function createNames({ of }: Demo): (id: string) => string {
  const named = [...of(createPaths), ...of(createKnowledge).items, ...of(createGoods)]
  const names = new Map(named.map(({ id, name }) => [id, name]))
  return (id) => names.get(id) ?? of(createTitles).of(id)
}
