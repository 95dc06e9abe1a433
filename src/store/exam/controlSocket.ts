import { effectScope } from 'vue'
import { getLocalBackendUrl } from '@/commons/address/platformAddress'
import { LatestAnswer } from '@/commons/lists/latestAnswer'
import { settings } from '@/commons/settings'
import { useWebSocket } from '@/commons/socket'
import { useLoginStore } from '../account/login'

const heartbeat = 10_000
const restAfterMessage = 5000

/** What the platform has a running exam do. `time`: when it said so, by its own clock. */
export type ControlOrder =
  /** An administrator ends the exam. */
  | { kind: 'handIn' }
  /** The learner goes on with another phone. */
  | { kind: 'makeWay' }
  /** A pause is over; the time that it has cost comes back. */
  | { kind: 'resume'; seconds: number; time: number }
  | { kind: 'extend'; minutes: number; time: number }

type Talk = {
  hear: (order: ControlOrder) => void
  /**
   * Asked when the line stands again after it was lost. Who then greets the platform is taken for the one who sits the
   * exam.
   */
  mayComeBack: () => Promise<boolean>
}

/** The line on which the platform acts on a running exam. */
export class ControlSocket {
  private readonly scope = effectScope(true)
  private readonly line: ReturnType<typeof useWebSocket>
  private timer: ReturnType<typeof setInterval> | undefined
  private lastSent = 0
  /** A line that is just being opened isn't lost. */
  private lastHeard = Date.now()
  private hasStood = false
  private readonly openings = new LatestAnswer()

  constructor(
    private readonly examId: string,
    private readonly talk: Talk,
  ) {
    const address = (): string => `${getLocalBackendUrl()}/${settings().global.urlRoot}/exam/ws/exam`
    this.line = this.scope.run(() =>
      useWebSocket(address, { opened: () => void this.opened(), heard: (words) => this.heard(words) }),
    )!
    this.line.connect()
  }

  /** Phones think a line alive for minutes after the network has gone: only an answer proves it. */
  get isAlive(): boolean {
    return Date.now() - this.lastHeard < 2 * heartbeat
  }

  close(): void {
    clearInterval(this.timer)
    this.scope.stop()
  }

  private async opened(): Promise<void> {
    const isLatest = this.openings.ask()
    if (this.hasStood && !(await this.talk.mayComeBack())) return
    // The line was lost again meanwhile, and stands once more. Whoever greets twice is taken for two phones.
    if (!isLatest()) return
    this.hasStood = true
    this.send({})
    clearInterval(this.timer)
    this.timer = setInterval(() => this.beat(), heartbeat)
  }

  private heard(words: string): void {
    this.lastHeard = Date.now()
    const order = orderOf(words)
    if (order) this.talk.hear(order)
  }

  private beat(): void {
    if (Date.now() - this.lastSent > restAfterMessage) this.send({ PING: 'PING' })
  }

  private send(data: { PING?: 'PING' }): void {
    this.lastSent = Date.now()
    const { authorization } = useLoginStore()
    const headers = authorization ? { Authorization: authorization } : {}
    const message = { headers, url: '', id: String(this.lastSent), data: { examId: this.examId, ...data } }
    this.line.send(JSON.stringify(message))
  }
}

/** Undefined for the answer to a heartbeat, and for whatever else this version doesn't know. */
function orderOf(words: string): ControlOrder | undefined {
  if (words === 'submitPaper') return { kind: 'handIn' }
  if (words === 'mutipleClientLogin') return { kind: 'makeWay' }
  const [, kind, amount, when] = /(timeExpand|resume)_(\d*)[^#]*#(\d+)/.exec(words) ?? []
  const time = Number(when)
  if (kind === 'resume') return { kind, seconds: Number(amount), time }
  return kind ? { kind: 'extend', minutes: Number(amount), time } : undefined
}
