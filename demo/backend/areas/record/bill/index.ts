/*
 * Serves a member's yearly study bill at one GET route. The figures come from yearOf; the route
 * adds who the member is, the day shown as their first, a banner and a music track. The track is
 * read from disk and added to the demo's files once, while the routes are set up.
 */
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import type { SentBill } from '@/api/record/bill'
import { bannerPath } from '../../../banners.ts'
import { pathOf } from '../../../files.ts'
import type { Area } from '../../../index.ts'
import { isOldHand } from '../past.ts'
import { yearOf } from './yearOf.ts'

/** The study bill, with music of the demo's own making. */
export const bill: Area = (app, demo) => {
  const { sessions, rules, files } = demo
  rules.set('STUDY_BILL_STYLE', '0')
  const bytes = readFileSync(join(import.meta.dirname, '../../../files/year.mp3'))
  const music = files.add({ id: 'music-year', name: '一年.mp3', type: 'audio/mpeg', bytes })

  app.get<{ Querystring: { year: string } }>('/api/v1/profile/studyBill', (request): SentBill => {
    const member = sessions.memberOf(request)
    const { year } = request.query
    // yearOf gives undefined for a year without study, and `{}` keeps the destructuring from
    // throwing.
    const { firstDay, ...figures } = yearOf(member, year, demo) ?? {}
    // Who hasn't studied has no bill.
    if (!firstDay) return {}
    const personInfo = {
      memberName: member.fullName,
      firstLoginDate: isOldHand(member) ? '2021-3-8' : firstDay,
      companyName: member.rootOrganization.name,
      thumbnail: `{origin}/${bannerPath('bill', false)}`,
      backgroupMusic: `{origin}/${pathOf(music)}`,
    }
    return { personInfo, ...figures }
  })
}
