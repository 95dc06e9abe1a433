/** Some platforms number their records. Screens and codes at the door know them by text, and 7 isn't "7". */
export function withTextId<Row extends { id: string }>(row: Row): Row {
  return { ...row, id: String(row.id) }
}
