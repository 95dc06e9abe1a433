import type { Page, PageQuery } from '@/commons/lists/usePagedList'
import { request } from '@/commons/request'
import type { Competition, Stage } from './competitions'
import type { ProcessWorks, WonPrize, Work } from './works'

/* What the learner has handed in, and where they take part. */

const judges = 'api/v1/profile/judges'
const paths = {
  worksList: `${judges}/worksList`,
  personalCenter: `${judges}/personalCenter`,
  matchWorks: `${judges}/matchWorks`,
}

/** A work of the learner's own, as it stands in its present stage. */
export type OwnWork = Pick<Work, 'id' | 'name' | 'coverPath' | 'competitionInfo' | 'competitionPrize'> & {
  processWorks: Partial<Omit<ProcessWorks, 'id'>>
  competitionProcess?: Pick<Stage, 'name' | 'isLast' | 'isFinish'>
}

/** `status` 4 prized, 3 competing, 1 waiting for review, 2 refused. */
export function getWorksList(
  query: PageQuery & { name: string; status: '' | 1 | 2 | 3 | 4 },
): Promise<Page<OwnWork>> {
  return request.page(paths.worksList, { ...query, mySelf: 'Y' }, (work: OwnWork) => ({
    ...work,
    processWorks: work.processWorks ?? {},
  }))
}

/** A competition that the learner takes part in. */
export type OwnCompetition = Pick<
  Competition,
  'id' | 'name' | 'coverPath' | 'holdName' | 'competitionBegin' | 'competitionEnd'
> & {
  /** 1: the results are out. */
  isFinish?: 0 | 1
  /** 1 signed up, 2 competing, 3 over, 4 without a prize, 5 with one. */
  competitionRegist?: { status?: 1 | 2 | 3 | 4 | 5 }
}

/** `status` 2 running, 3 over. */
export function matchList(status: '' | 2 | 3): Promise<OwnCompetition[]> {
  return request.list(paths.personalCenter, { status })
}

/** A stage of a competition, with what the learner has in it. */
export type OwnStage = Omit<Stage, 'id'> & { processWorksList: StageEntry[] }

export type StageEntry = Pick<ProcessWorks, 'review' | 'result'> & {
  worksInfo: Pick<Work, 'id' | 'name'> & Partial<Pick<Work, 'browseTotal' | 'praiseTotal'>>
  competitionType?: { name?: string }
  /** In hundredths of a point. */
  totalScore?: number
  competitionPrize?: WonPrize
}

export async function matchWorks(competitionId: string): Promise<OwnStage[]> {
  const stages = await request.list<OwnStage>(paths.matchWorks, { competitionId })
  return stages.map(({ processWorksList, ...stage }) => ({
    ...stage,
    // A work may be gone since.
    processWorksList: (processWorksList ?? []).filter((entry) => entry.worksInfo?.id),
  }))
}
