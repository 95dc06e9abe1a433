/**
 * The platform's clock, as this phone knows it: a wrong or sleeping phone gives no extra time. `ticked` hears the
 * whole seconds that are left, once a second.
 */
export class ExamClock {
  /** The platform's time when it was told, and what the phone's two clocks said then. */
  private told = { now: Date.now(), date: Date.now(), uptime: performance.now() }
  private endTime = Infinity
  private timer: ReturnType<typeof setTimeout> | undefined

  constructor(private readonly ticked: (secondsLeft: number) => void) {}

  /** The platform's time when it was told last. */
  get toldAt(): number {
    return this.told.now
  }

  /** The platform's time. Setting the phone's clock back gains nothing; its other clock stands while it sleeps. */
  now(): number {
    return Math.floor(this.told.now + Math.max(this.passedByDate, this.passedByUptime))
  }

  /** The phone has slept, or its clock was set ahead: nobody should lose an exam by that. */
  get isDoubtful(): boolean {
    return this.passedByDate - this.passedByUptime > 2000
  }

  private get passedByDate(): number {
    return Date.now() - this.told.date
  }
  private get passedByUptime(): number {
    return performance.now() - this.told.uptime
  }

  get hasTime(): boolean {
    return this.now() < this.endTime
  }

  get isRunning(): boolean {
    return this.timer !== undefined
  }

  set(now = this.now(), endTime = Infinity): void {
    this.told = { now, date: Date.now(), uptime: performance.now() }
    this.endTime = endTime
  }

  /** Time that the platform gives back for a pause. */
  addSeconds(seconds: number, now: number): void {
    this.set(now, this.endTime + seconds * 1000)
  }

  /** Time that an administrator gives, up to a full second. */
  addMinutes(minutes: number, now: number): void {
    this.set(now, Math.floor(this.endTime / 1000) * 1000 + minutes * 60_000)
  }

  /** Runs on, and tells the time at once. It stops by itself at 0. */
  run(): void {
    this.stop()
    if (this.endTime === Infinity) return
    // Phones stop timers while the screen is dark: each tick asks the clock, and falls on a full second.
    const left = Math.max(0, this.endTime - this.now())
    if (left) this.timer = setTimeout(() => this.run(), (left % 1000) + 1)
    this.ticked(Math.floor(left / 1000))
  }

  stop(): void {
    clearTimeout(this.timer)
    this.timer = undefined
  }
}

/** "01 : 05 : 09", from one day on "02 : 03 : 00 : 10". */
export function clockText(seconds: number): string {
  const parts = [Math.floor(seconds / 86_400), Math.floor(seconds / 3600) % 24]
  parts.push(Math.floor(seconds / 60) % 60, seconds % 60)
  if (!parts[0]) parts.shift()
  return parts.map((part) => String(part).padStart(2, '0')).join(' : ')
}
