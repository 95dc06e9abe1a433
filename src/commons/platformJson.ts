/**
 * Reads what the platform has written as JSON: an answer, or a text inside of one. There, `null` says no more than a
 * missing field, so it becomes one, and default values stand in for both. In the fields named in `telling`, it says
 * something: "no result yet".
 */
export function platformJson<T>(text: string, telling: readonly string[] = []): T {
  const value = JSON.parse(text) as T
  if (text.includes('null')) dropNulls(value, telling)
  return value
}

/** In place: answers may be large. */
function dropNulls(value: unknown, telling: readonly string[]): void {
  if (Array.isArray(value)) return value.forEach((item) => dropNulls(item, telling))
  const record = value as Record<string, unknown>
  for (const name in record) {
    const held = record[name]
    if (held === null && !telling.includes(name)) delete record[name]
    else if (typeof held === 'object') dropNulls(held, telling)
  }
}
