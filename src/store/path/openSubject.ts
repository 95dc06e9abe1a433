import { registerAndFetchSubject, type SubjectRow } from '@/api/path'
import { expectArrival } from '@/commons/arrivals'
import { showMessageBox } from '@/commons/messageBox'
import { askHere } from '@/commons/navigation/askHere'
import { openScreen } from '@/commons/navigation/screens'
import { openItem } from '../openItem'
import { jumpToUrl } from '../openLink'
import { noteOpened, tellOpened } from './openedItems'
import { useSubjectStore } from './subject'
import { subjectMessages } from './subjectMessages'

/** Opens a learning path from a list: its own page, another site's, or the page that it is nothing but a link to. */
export async function openSubject({
  id,
  subjectType,
  url,
}: Pick<SubjectRow, 'id' | 'subjectType' | 'url'>): Promise<void> {
  if (subjectType === 3) return void (await openItem({ kind: 'outside', id, url: url ?? '' }))
  if (subjectType === 2) return void (await openScreen('subject-detail-game', { id }))
  if (!url) return void (await openScreen('subject-detail-index', { id }, { query: { subjectType } }))

  const { publishClient } = await askHere(() => registerAndFetchSubject(id))
  if (publishClient === 1) return void (await showMessageBox({ message: subjectMessages.computerOnly }))
  useSubjectStore().UPDATE_SUBJECT_LIST_ITEM({ id, next: (row) => (row.visits = (row.visits ?? 0) + 1) })
  await openSubjectLink({ id, url })
}

/** A path that is a link is done once the link has been opened. */
export async function openSubjectLink({ id, url }: { id: string; url: string }): Promise<void> {
  if (isPageOfPictures(url)) return void (await openScreen('StaticLink', { id }))
  const visit = await jumpToUrl(url, { title: subjectMessages.pageTitle, id })
  if (visit.end !== 'refused') await markDone(id, visit.id)
}

/** Like `openSubjectLink`, for a path on another site, where the learner has come by its own address. */
export async function openOutsideSubject({ id, url }: { id: string; url: string }): Promise<void> {
  const hasOpened = await openItem({ kind: 'outside', id, url })
  if (hasOpened === true) await markDone(id)
}

async function markDone(id: string, openedId = id): Promise<void> {
  noteOpened(openedId)
  const told = tellOpened()
  expectArrival(told, (isHeard) => !isHeard)
  await told
  useSubjectStore().UPDATE_SUBJECT_LIST_ITEM({ id, next: (row) => (row.finishStatus = 2) })
}

export const isPageOfPictures = (url: string): boolean => url.includes('subject/static-link')
