import { accessToken } from '@/commons/request'

const answers = new Map<string, Promise<unknown>>()
let session = ''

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
  answer.catch(() => {
    if (answers.get(question) === answer) answers.delete(question)
  })
  return answer
}

export function forgetAsked(): void {
  answers.clear()
}

/** The answer has changed: whoever asks next asks anew. */
export function forgetAnswer(question: string): void {
  answers.delete(question)
}
