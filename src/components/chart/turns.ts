/** Charts that wait to be drawn, in the order in which they have come near the screen. */
const waiting = new Set<() => void>()
let frame = 0

/**
 * Draws one chart a frame: several at once would hold a slow phone for so long that it misses a tap. The answer gives
 * the turn back.
 */
export function takeTurn(draw: () => void): () => void {
  waiting.add(draw)
  frame ||= requestAnimationFrame(drawNext)
  return () => waiting.delete(draw)
}

function drawNext(): void {
  frame = 0
  const [draw] = waiting
  if (!draw) return
  waiting.delete(draw)
  if (waiting.size) frame = requestAnimationFrame(drawNext)
  draw()
}
