/**
 * Where cells can't reach over several rows, an empty one stands below them: those beside them would move into other
 * columns. It is one for all that are side by side, or a few words could ask for a million.
 */
export function fillMergedCells(table: HTMLTableElement): void {
  /** By column: what reaches down to it, how wide it is, and for how many rows more. */
  const above: { width: number; rows: number }[] = []
  for (const row of rowsOf(table)) {
    let column = 0
    const fillUp = (next: Element | null): void => {
      const first = column
      for (let cell = above[column]; cell?.rows; cell = above[column]) {
        cell.rows--
        column += cell.width
      }
      if (column === first) return
      const empty = row.ownerDocument.createElement('td')
      empty.colSpan = column - first
      row.insertBefore(empty, next)
    }
    for (const cell of [...row.cells]) {
      fillUp(cell)
      above[column] = { width: cell.colSpan, rows: cell.rowSpan - 1 }
      column += cell.colSpan
    }
    fillUp(null)
  }
}

/** Where there can't be a table, each row is a line of words. */
export function writeInLines(table: HTMLTableElement): void {
  const rows = rowsOf(table)
  for (const row of rows) {
    for (const cell of [...row.cells]) if (cell.previousElementSibling) cell.prepend(' ')
    if (row !== rows[rows.length - 1]) row.lastElementChild?.append(table.ownerDocument.createElement('br'))
  }
}

/** `table.rows` itself would be counted anew after each change, which takes seconds in a long table. */
const rowsOf = (table: HTMLTableElement): HTMLTableRowElement[] => [...table.rows]
