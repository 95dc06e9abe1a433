/**
 * The row with an id that an address or another record names. Some platforms number their rows, but name them by text:
 * 7 and "7" are the same one.
 */
export function findById<Row extends object>(
  rows: readonly Row[] | null | undefined,
  id: string | number | undefined,
  field: keyof Row = 'id' as keyof Row,
): Row | undefined {
  return rows?.find((row) => String(row[field]) === String(id))
}
