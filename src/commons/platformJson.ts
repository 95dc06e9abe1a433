/**
 * Reads what the platform has written as JSON: an answer, or a text inside of one. There, `null` says no more than a
 * missing field, so it becomes one, and default values stand in for both. Among records, it is what a withdrawn one has
 * left behind, and goes; a gap between plain values keeps its place. In the fields named in `telling`, it says
 * something: "no result yet", "none of the first kind". What is a list itself goes by the name of a page's rows, `items`.
 */
export function platformJson<T>(text: string, telling: readonly string[] = []): T {
  const value = JSON.parse(text) as T
  return text.includes('null') ? (withoutNulls(value, 'items', telling) as T) : value
}

/** Records change in place: answers may be large. */
function withoutNulls(value: unknown, name: string, telling: readonly string[]): unknown {
  if (Array.isArray(value)) {
    const entries = value.map((entry) => withoutNulls(entry, name, telling))
    const mayGo = !telling.includes(name) && entries.every((entry) => typeof entry === 'object')
    return mayGo ? entries.filter((entry) => entry !== null) : entries
  }
  if (typeof value !== 'object') return value
  const record = value as Record<string, unknown>
  for (const field in record) {
    if (record[field] === null && !telling.includes(field)) delete record[field]
    else record[field] = withoutNulls(record[field], field, telling)
  }
  return record
}
