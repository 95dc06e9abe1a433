import { useLoginStore } from '../account/login'

const answers = new Map<string, Promise<unknown>>()
let session = ''

/** For what stays the same during a visit: the first answer counts until somebody else signs in. */
export function askOnce<T>(question: string, ask: () => Promise<T>): Promise<T> {
  const { authorization } = useLoginStore()
  if (session !== authorization) answers.clear()
  session = authorization

  const known = answers.get(question)
  if (known) return known as Promise<T>
  const answer = ask()
  answers.set(question, answer)
  answer.catch(() => answers.delete(question))
  return answer
}

export function forgetAnswers(): void {
  answers.clear()
}
