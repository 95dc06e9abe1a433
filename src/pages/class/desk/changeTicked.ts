import { forSameLearner } from '@/commons/session/sameLearner'
import { deskStrings } from '../i18n/deskStrings'

/**
 * People sign in and colleagues decide while a head teacher ticks: whoever has changed since keeps the new state. Gives
 * what to say of it in the end.
 */
export async function changeTicked<Person extends { id: string }, State>(
  ticked: Person[],
  state: State,
  {
    stateOf,
    readAgain,
    change,
  }: {
    stateOf: (person: Person) => State
    readAgain: () => Promise<Person[]>
    change: (people: Person[]) => Promise<unknown>
  },
): Promise<string> {
  const now = new Map((await forSameLearner(readAgain())).map((person) => [person.id, stateOf(person)]))
  const asTicked = ticked.filter((person) => now.get(person.id) === stateOf(person))
  if (asTicked.length) await change(asTicked)
  // Who stands as wished already was changed by an earlier try whose answer was lost.
  const left = ticked.filter((person) => ![stateOf(person), state].includes(now.get(person.id)!)).length
  const { changedMeanwhile, partlyChanged } = deskStrings.rollCall
  if (!left) return deskStrings.done
  return left === ticked.length ? changedMeanwhile : partlyChanged(left)
}
