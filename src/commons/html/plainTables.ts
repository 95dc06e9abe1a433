/**
 * Where cells can't reach over several rows, empty ones stand below them: those beside them would move into other
 * columns.
 */
export function fillMergedCells(table: HTMLTableElement): void {
  /** By column: what reaches down to it, how wide it is, and for how many rows more. */
  const above: { width: number; rows: number }[] = []
  for (const row of table.rows) {
    let column = 0
    const fillUp = (next: Element | null): void => {
      for (let cell = above[column]; cell?.rows; cell = above[column]) {
        cell.rows--
        const empty = row.ownerDocument.createElement('td')
        empty.colSpan = cell.width
        row.insertBefore(empty, next)
        column += cell.width
      }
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
  const last = table.rows[table.rows.length - 1]
  for (const row of table.rows) {
    for (const cell of row.cells) if (cell.previousElementSibling) cell.prepend(' ')
    if (row !== last) row.lastElementChild?.append(table.ownerDocument.createElement('br'))
  }
}
