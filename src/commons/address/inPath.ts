/**
 * A value as one part of a path: ids come from links, too, and must not lead to another endpoint. Encoding leaves
 * dots alone, and "." and ".." mean folders.
 */
export function inPath(value: string | number): string {
  return encodeURIComponent(value).replace(/^\.{1,2}$/, (dots) => '%252E'.repeat(dots.length))
}
