/**
 * Whether the platform has done what it was asked for. Some tell it with a `result`, others with a mere word, which
 * `text: true` brings.
 */
export function saysDone(answer: { result?: string | number } | string | number | boolean): boolean {
  return typeof answer !== 'object' || ['success', '1'].includes(String(answer.result))
}
