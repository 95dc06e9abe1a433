/** Wider, a page of text would be higher than the window of a laptop. */
const widest = 900

/** In a wide window, a page takes only a part of it; a slide grows as long as a whole one is in sight. */
export function paperWidth(room: { width: number; height: number }, ratio: number): number {
  return Math.min(room.width, Math.max(widest, Math.floor(room.height / ratio)))
}
