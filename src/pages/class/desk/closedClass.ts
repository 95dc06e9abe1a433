/** A closed or withdrawn class stays as it is. Addresses carry its status as a text. */
export function isOver(status: unknown): boolean {
  return [7, 8].includes(Number(status))
}
