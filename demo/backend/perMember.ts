import type { DemoMember } from './company.ts'

/**
 * What each member has for themselves: `begin` gives it to whoever comes for the first time, so a fresh colleague
 * starts clean.
 *
 *     const answers = perMember(() => new Map<string, string>())
 *     answers(sessions.memberOf(request)).set(questionId, text)
 */
export function perMember<T>(begin: (member: DemoMember) => T): (member: DemoMember) => T {
  const states = new Map<string, T>()
  return (member) => {
    if (!states.has(member.id)) states.set(member.id, begin(member))
    return states.get(member.id)!
  }
}
