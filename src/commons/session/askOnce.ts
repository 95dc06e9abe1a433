import { accessToken } from '@/commons/request'
import { whenBackOnline } from '@/commons/whenBackOnline'

const answers = new Map<string, Promise<unknown>>()
const underWay = new Set<Promise<unknown>>()
let session = ''

// Phones say nothing of a request that was under way when the network went: nobody else shall wait for it.
whenBackOnline(() => {
  for (const [question, answer] of answers) if (underWay.has(answer)) answers.delete(question)
})

/**
 * For what stays the same during a visit: the first answer counts until somebody else signs in. `anew` asks all the
 * same. A failure is no answer: the next one asks again.
 */
export function askOnce<T>(question: string, ask: () => Promise<T>, anew = false): Promise<T> {
  if (session !== accessToken()) answers.clear()
  session = accessToken()

  const known = answers.get(question)
  if (known && !anew) return known as Promise<T>
  const answer = ask()
  answers.set(question, answer)
  underWay.add(answer)
  answer
    .catch(() => {
      if (answers.get(question) === answer) answers.delete(question)
    })
    .finally(() => underWay.delete(answer))
  return answer
}

export function forgetAsked(): void {
  answers.clear()
}

/** The answer has changed: whoever asks next asks anew. */
export function forgetAnswer(question: string): void {
  answers.delete(question)
}
