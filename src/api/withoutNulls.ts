/**
 * For records in which `null` says no more than a missing field: it becomes one, as their types have it, and default values
 * stand in for both. Of the fields named in `telling`, `null` says something: "no result yet".
 */
export async function withoutNulls<Answer>(
  answer: Promise<Answer>,
  telling: readonly string[] = [],
): Promise<Answer> {
  return withoutNull(await answer, telling)
}

function withoutNull<Value>(value: Value, telling: readonly string[] = []): Value {
  if (Array.isArray(value)) return value.map((item: unknown) => withoutNull(item, telling)) as Value
  if (!value || typeof value !== 'object') return value
  const fields = Object.entries(value).filter(([name, held]) => held !== null || telling.includes(name))
  return Object.fromEntries(
    fields.map(([name, held]) => [name, withoutNull(held as unknown, telling)]),
  ) as Value
}
