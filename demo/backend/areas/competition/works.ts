/*
 * Turns the stories into handed-in works: for each competition it takes the stages already
 * reached, finds or makes the bytes of each story's file, registers them with the demo's files and
 * builds one entry for each stage that the work got into. Counts and scores are worked out from a
 * story's place and the length of its name, not drawn at random, so they stay the same from start
 * to start. latestEntry reads the last entry, so entries have to keep the order of the stages.
 */
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import type { ProcessWorks, WonPrize } from '@/api/competition/works'
import type { WorkFileType } from '@/api/files'
import type { Person } from '../../company.ts'
import type { Demo } from '../../index.ts'
import { day, hour } from '../../time.ts'
import type { DemoCompetition } from './competitions.ts'
import { writtenPapers } from './papers.ts'
import { drawScene } from './pictures.ts'
import { printPaper } from './printPaper.ts'
import { workStories } from './workStories.ts'

/** A work in one stage. */
export type DemoEntry = ProcessWorks & {
  stageId: string
  totalScore?: number
  competitionPrize?: WonPrize
}

/** What somebody has handed in, with its way through the stages. */
export type DemoWork = {
  id: string
  name: string
  competitionId: string
  typeId: string
  author: Person
  coverPath: string
  description: string
  fileId: string
  fileType: WorkFileType
  filename: string
  createTime: number
  browseTotal: number
  praiseTotal: number
  isRecommended?: boolean
  /** The last one is where it stands now. */
  entries: DemoEntry[]
}

/** As it stands in the stage that it has reached. */
export const latestEntry = ({ entries }: DemoWork): DemoEntry => entries[entries.length - 1]!

/**
 * Types 1 and 5 aren't listed and fall back to application/pdf in createWorks.
 */
const contentTypes: Partial<Record<WorkFileType, string>> = {
  0: 'application/zip',
  2: 'image/svg+xml',
  3: 'audio/mpeg',
  4: 'video/mp4',
  6: 'video/mp4',
}

/** The works of all competitions; the first one is the learner's own. */
export function createWorks({ company, files }: Demo, competitions: DemoCompetition[]): DemoWork[] {
  const folder = join(import.meta.dirname, '../../files')
  const media = new Map<string, Buffer>()
  // Several stories share a recording, so each file is read from disk once and its buffer used
  // again.
  const read = (name: string): Buffer => {
    if (!media.has(name)) media.set(name, readFileSync(join(folder, name)))
    return media.get(name)!
  }

  return Object.entries(workStories).flatMap(([competitionId, works]) => {
    const { competitionProcesses, competitionPrizes } = competitions.find(({ id }) => id === competitionId)!
    // A stage with status 1 gets no entry. At least one other has to be left, as the start of the
    // first sets the hand-in time.
    const reached = competitionProcesses.filter(({ status }) => status !== 1)

    return works.map((story, index): DemoWork => {
      const {
        id,
        name,
        author,
        type,
        scene,
        says = '',
        isOut,
        isRecommended,
        prizeId,
        review = 1,
        note,
      } = story
      const [fileType, like, filename] = story.file ?? [2, '', `${name}.svg`]
      const paper = writtenPapers[id]
      // A named demo file comes first, then a printed text, and the drawing when there is neither.
      const bytes = like
        ? read(like)
        : paper
          ? printPaper(name, author, paper)
          : Buffer.from(drawScene(scene, index + 1))
      const contentType = contentTypes[fileType] ?? 'application/pdf'
      const fileId = files.add({ id: `file-${id}`, name: filename, type: contentType, bytes }).id
      const stages = isOut || review !== 1 ? reached.slice(0, 1) : reached
      const begin = reached[0]!.startTime
      // Works arrive eleven hours apart, the first after five. The second value keeps them in the
      // past when a competition has just begun: the third work comes after 27 hours, or an hour
      // ago if that is earlier.
      const createTime = Math.min(begin + (index * 11 + 5) * hour, Date.now() - (index + 1) * 20 * 60_000)

      return {
        id,
        name,
        competitionId,
        typeId: `${competitionId}-type-${type}`,
        author: company.named(author),
        coverPath: `app/competitions/${id}.svg`,
        description: says,
        fileId,
        fileType,
        filename,
        createTime,
        browseTotal: 60 + ((index * 137 + name.length * 61) % 900),
        praiseTotal: 4 + ((index * 53 + name.length * 17) % 190),
        isRecommended,
        entries: stages.map(({ id: stageId, status, isLast, jurySys }, at) => {
          // Runs from 7.2 to 9.8, so the total, 0.2 higher, ends at 10 at most. The first work
          // starts with 7.2, stored as 720, or as 7200 where jurySys is set.
          const points = 7.2 + ((index * 7 + at * 5) % 27) / 10
          // The result below is 0 while the stage isn't over or when it is the last, 2 for a work
          // that stopped there and 1 for one that went on.
          const isOver = status === 3
          return {
            id: `${id}-entry-${at + 1}`,
            stageId,
            review,
            note,
            createTime: createTime + at * day,
            result: !isOver || isLast ? 0 : isOut || review !== 1 ? 2 : 1,
            audienceScore: Math.round(points * (jurySys ? 1000 : 100)),
            // The score is there before anybody may know it.
            ...(review === 1 && { totalScore: Math.round((points + 0.2) * (jurySys ? 1000 : 100)) }),
            ...(isOver && isLast && { competitionPrize: competitionPrizes.find(({ id }) => id === prizeId) }),
          }
        }),
      }
    })
  })
}
