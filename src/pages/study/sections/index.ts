/*
 * Finds the opener for the number of a section's type: `openers` is keyed by name, and `openerOf`
 * turns the names into numbers once, at load.
 */
import { sectionTypes } from '@/api/study'
import { exam, survey, task } from './assignments'
import { image } from './image'
import type { SectionOpener } from './section'

type Name = keyof typeof sectionTypes
/** These can't be opened in the app, or not yet. */
type Missing = 'pdf' | 'url' | 'scorm' | 'mp3' | 'mp4' | 'epub' | 'kj' | 'onlineVideo' | 'other'

/**
 * A name outside `Missing` has to have an opener here, or the types don't fit.
 */
const openers: Record<Exclude<Name, Missing>, SectionOpener> & Partial<Record<Missing, SectionOpener>> = {
  image,
  task,
  exam,
  survey,
  assessment: survey,
}

const openerOf = new Map(
  Object.entries(openers).map(([name, opener]) => [sectionTypes[name as Name] as number, opener]),
)

/**
 * Undefined for a number that has no opener.
 */
export function findOpener(sectionType: number): SectionOpener | undefined {
  return openerOf.get(sectionType)
}
