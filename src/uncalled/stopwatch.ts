/** Counts milliseconds by the clock, so it needs no timer and loses nothing while the phone sleeps. */
export class Stopwatch {
  /** What had been counted at the last start, pause or reset. */
  private limit: number
  private startTime: number | undefined

  constructor(
    private defaultLimit = 0,
    /** Down to 0 in place of up. */
    private readonly countsDown = false,
  ) {
    this.limit = defaultLimit
  }

  start(): void {
    this.startTime ??= Date.now()
  }

  pause(): number {
    this.limit = this.getRest()
    this.startTime = undefined
    return this.limit
  }

  reset(): number {
    return this.setTime(this.defaultLimit)
  }

  /** Begins anew with this value. */
  setTime(milliseconds: number): number {
    this.startTime = undefined
    this.defaultLimit = this.limit = milliseconds
    return milliseconds
  }

  /** The time that has passed or, counting down, that is left. */
  getRest(): number {
    const counted = this.startTime === undefined ? 0 : Date.now() - this.startTime
    return this.countsDown ? Math.max(0, this.limit - counted) : this.limit + counted
  }
}
