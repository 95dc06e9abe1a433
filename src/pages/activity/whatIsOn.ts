import { activityKinds, fetchActivities, type Activity, type ActivityPhase } from '@/api/activity'
import { LatestAnswer } from '@/commons/lists/latestAnswer'
import { settleTogether } from '@/commons/lists/withExtras'
import { getDayName } from '@/commons/time'
import { studyConfig, studyConfigSoon } from './studyConfig'

/** Where an activity stands in time: what begins today or tomorrow has its hour to itself. */
export type ActivityGroup = 'inProgress' | 'comeUp' | number
export type ActivityRow = Activity & { group: ActivityGroup }

/** Gives the next rows, and none when all have been read. */
export type Reader = () => Promise<ActivityRow[]>

/** Whoever asks again waits for that answer alone: an earlier one that comes later takes no rows away. */
type PhaseReader = (isWanted: () => boolean) => Promise<ActivityRow[]>

type Order = (one: ActivityRow, other: ActivityRow) => number

const pageSize = 50
const rowsAtOnce = 20

const lastBegunFirst: Order = (one, other) => (other.startTime ?? 0) - (one.startTime ?? 0)
const lastEndedFirst: Order = (one, other) => (other.endTime ?? 0) - (one.endTime ?? 0)
const nextFirst: Order = (one, other) =>
  Number(one.group === 'comeUp') - Number(other.group === 'comeUp') ||
  (one.startTime ?? 0) - (other.startTime ?? 0)

/** What runs, the latest first, then what comes. */
export function recentActivities(): Reader {
  return inTurn([reader('processing', lastBegunFirst), reader('soon', nextFirst)])
}

/** One reader after the other. What can't be read holds nobody back: it is asked for again once the rest is there. */
function inTurn(readers: PhaseReader[]): Reader {
  const answers = new LatestAnswer()
  return async () => {
    const isWanted = answers.ask()
    const failures: unknown[] = []
    let left = readers
    for (const read of readers) {
      left = left.filter((other) => other !== read)
      const rows = await read(isWanted).catch((failure: unknown) => {
        failures.push(failure)
        left = [...left, read]
        return []
      })
      if (!isWanted()) return []
      readers = rows.length ? [read, ...left] : left
      if (rows.length) return rows
    }
    if (failures.length) throw failures[0]
    return []
  }
}

export function pastActivities(): Reader {
  return inTurn([reader('review', lastEndedFirst)])
}

/** Reads the lists of all kinds side by side, and gives their rows as one list in order. */
function reader(phase: ActivityPhase, order: Order): PhaseReader {
  /** What may still have rows, each with the page that comes next. */
  let open = activityKinds.map((kind) => ({ kind, page: 1 }))
  const waiting: ActivityRow[] = []

  async function readOn(isWanted: () => boolean): Promise<void> {
    const known = await studyConfigSoon()
    const answers = await settleTogether(
      open.map(async ({ kind, page }) => {
        // It says which service has them.
        const config = kind === 'outsideActivity' ? await studyConfig() : known
        return fetchActivities(kind, phase, { page, pageSize, config })
      }),
    )
    if (!isWanted()) return
    const failures = answers.filter((answer) => answer.status === 'rejected')
    failures.forEach(({ reason }) => console.warn(reason))
    const pages = answers.map((answer) => (answer.status === 'fulfilled' ? answer.value : { items: [] }))
    waiting.push(
      ...pages
        .flatMap(({ items }) => items)
        .map((activity) => ({ ...activity, group: groupOf(activity, phase) })),
    )
    waiting.sort(order)
    open = open.flatMap(({ kind, page }, at) => {
      if (answers[at]!.status === 'rejected') return { kind, page }
      const { items, delivered = items.length } = pages[at]!
      return delivered >= pageSize ? { kind, page: page + 1 } : []
    })
    // One kind that fails leaves the others standing, and is asked again with the next rows.
    if (failures.length && !waiting.length) throw failures[0]!.reason
  }

  return async (isWanted) => {
    if (open.length) await readOn(isWanted)
    return isWanted() ? waiting.splice(0, rowsAtOnce) : []
  }
}

function groupOf({ startTime }: Activity, phase: ActivityPhase): ActivityGroup {
  if (phase === 'processing') return 'inProgress'
  const days = startTime ? getDayName(startTime, true) : -1
  return startTime && (days === 0 || days === 1) ? startTime : 'comeUp'
}

/** Rows of one group that follow each other. */
export type Stretch = { group: ActivityGroup; count: number }

export function stretchesOf(rows: readonly ActivityRow[]): Stretch[] {
  const stretches: Stretch[] = []
  for (const { group } of rows) {
    const last = stretches[stretches.length - 1]
    if (last?.group === group) last.count += 1
    else stretches.push({ group, count: 1 })
  }
  return stretches
}
