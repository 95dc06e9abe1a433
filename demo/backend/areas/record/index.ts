/*
 * Sets up the record routes, then replays each member's past into the other areas, and adds a
 * 'finish' command that does the same for a single deed. Since the routes work their answers out
 * on request, they can be registered before the past is written.
 */
import type { Area } from '../../index.ts'
import { refuse } from '../../refusal.ts'
import { timeOf } from '../../time.ts'
import { createStudyRecords } from '../course/studyRecords.ts'
import { bill } from './bill/index.ts'
import { certificates } from './cert/index.ts'
import { createDeeds } from './deeds.ts'
import { lists } from './lists.ts'
import { pastOf } from './past.ts'

/** Learning records. What members did before the demo began is written into the books of all areas. */
export const area: Area = (app, demo) => {
  for (const part of [lists, certificates, bill]) part(app, demo)
  const { commands, company, of } = demo
  const deeds = of(createDeeds)
  const studies = of(createStudyRecords)
  for (const member of [...company.members])
    for (const { id, at, minutes, isAtComputer } of pastOf(member)) {
      // Sections have to be sorted out first: deeds.finish knows whole things only and throws for
      // an id it can't find.
      if (studies.findSection(id)) studies.finishSection(member, id, at, minutes)
      else deeds.finish(member, id, at, minutes)
      // Marks the newest log, so it has to follow the finishing call directly.
      if (isAtComputer) studies.logs.at(-1)!.isAtComputer = true
    }

  commands.set('finish', {
    says: 'A course, an exam ... was finished by',
    asks: { account: 'learner', id: 'short-2', minutes: '60', day: '' },
    // Without a day the deed is dated now, otherwise at noon of that day.
    does: ({ account = '', id = '', minutes, day }) => {
      const at = day ? timeOf(`${day} 12:00`) : Date.now()
      deeds.finish(company.findMember(account) ?? refuse(900005, 404), id, at, Number(minutes))
    },
  })
}
