/** A word as it lies on the sphere now: from -1 to 1 sideways, downwards and towards the learner. */
export type PlacedWord<Word> = { word: Word; x: number; y: number; z: number }

const goldenAngle = Math.PI * (3 - Math.sqrt(5))

/** Spreads words evenly over a sphere that is turned by so much; those behind come first. */
export function placeWords<Word>(words: readonly Word[], turn: number): PlacedWord<Word>[] {
  return words
    .map((word, index) => {
      const y = (2 * index + 1) / words.length - 1
      const radius = Math.sqrt(1 - y * y)
      // A single one would be behind, and hard to read, half of the time.
      const angle = words.length > 1 ? index * goldenAngle + turn : 0
      return { word, x: radius * Math.sin(angle), y, z: radius * Math.cos(angle) }
    })
    .sort((one, other) => one.z - other.z)
}

/**
 * Turns by itself, and on for a while with the speed of the finger that has turned it. Angles in radians, times in
 * seconds.
 */
export class Spin {
  turn = 0
  private speed = ownSpeed
  /** The finger's last movement. */
  private heldAt: number | undefined

  hold(now: number): void {
    this.heldAt = now
  }

  drag(angle: number, now: number): void {
    if (this.heldAt === undefined) return
    this.turn += angle
    const speed = angle / Math.max(now - this.heldAt, 0.001)
    this.speed = Math.max(-fastest, Math.min(fastest, speed))
    this.heldAt = now
  }

  letGo(now: number): void {
    // A finger that has rested gives no push.
    if (this.heldAt !== undefined && now - this.heldAt > 0.1) this.speed = 0
    this.heldAt = undefined
  }

  pass(seconds: number): void {
    if (this.heldAt !== undefined) return
    this.turn += this.speed * seconds
    this.speed = ownSpeed + (this.speed - ownSpeed) * 0.05 ** seconds
  }
}
const fastest = 3
const ownSpeed = -0.3
