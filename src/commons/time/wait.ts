export function wait(milliseconds: number): Promise<void> {
  return new Promise((resolve) => setTimeout(resolve, milliseconds))
}

/** Waits for an answer, and no longer than that: undefined says that it hasn't come. */
export function atMost<Answer>(milliseconds: number, answer: Promise<Answer>): Promise<Answer | undefined> {
  return Promise.race([answer, wait(milliseconds).then(() => undefined)])
}

/**
 * Half to one and a half times as long. Thousands of phones that wait for the same, or were refused in the same rush, then
 * don't ask all together.
 */
export const roughly = (milliseconds: number): number => milliseconds * (0.5 + Math.random())
