import { checkConnectNetwork } from '@/commons/phone/deviceState'
import { runningTransfer } from '@/commons/plugin/runningTransfer'
import { ownSetting } from '@/commons/storage/ownSetting'
import { ownId, root } from '@/commons/root'
import { wait } from '@/commons/time/wait'
import {
  doing,
  finish,
  getDownloadPath,
  waiting,
  type DownloadList,
  type DownloadRecord,
} from './downloadRecord'
import { isConnectionLost, removeAt, sizeAt, transfer } from './phoneFiles'
import { freeBytes } from './phoneSpace'

/**
 * Why a file isn't fetched in its turn. `pausedWithAll`: until the learner goes on with one of them; `full`: the phone
 * has no room for it; `lost`: its connection broke off, and nobody knows yet whether the network has gone.
 */
export type Halt = 'paused' | 'pausedWithAll' | 'failed' | 'full' | 'lost'

/** Where the queue reads what is wanted, and writes what became of it. */
export type DownloadBoard = {
  downloadListInfo: DownloadList
  /** Since the app started, by key: their turn comes only when the learner says so. */
  halted: Record<string, Halt>
  UPDATE_DOWNLOAD_PROGRESS: (news: { key: string; progress: number }) => void
  UPDATE_DOWNLOAD_STATUS: (
    news: { key: string; status: DownloadRecord['status'] } & Partial<DownloadRecord>,
  ) => void
  DOWN_LOAD_FAILED: (news: { key: string }) => void
  /** Never rejects. */
  renewAddress: (record: DownloadRecord) => Promise<void>
}

/** One file on its way, from the first look at what the phone has of it to the last. */
type Run = {
  key: string
  isStopped: boolean
  /** Since it began, the phone was taken up or told of its network: the transfer may break off by that, seconds later. */
  mayBeCut: boolean
  /** Ends what it waits for. */
  abort?: () => void
  over: Promise<void>
}

/**
 * - complete: every byte is there
 * - refused: this file can't be had, another one may
 * - full: the phone has no room for it
 * - lost: the connection has broken off
 * - stopped: by the learner, or because Wi-Fi was left
 * - held: there is no network that it may use
 */
type Outcome = 'complete' | 'refused' | 'full' | 'lost' | 'stopped' | 'held'

/** A phone that has just been taken up looks for its network first. */
const untilAwakeMilliseconds = 2000

/**
 * Brings the files of the download list to the phone, one at a time. It believes no report: what the phone really has
 * of a file decides where a transfer goes on and whether it is complete. It knows no screen.
 */
export class DownloadQueue {
  private run: Run | undefined
  /** Comes next: the learner waits for it, or has chosen it while the one before was still ending. */
  private chosen = ''
  /** The learner has agreed to mobile data for these. */
  private readonly agreed = new Set<string>()
  /** The queue waits for the end of a single file outside the list, or for a network that it may use. */
  private isHeldUp = false
  /** Single files outside the list: how many, and the end of the last one. */
  private guests = 0
  private lastGuest: Promise<unknown> = Promise.resolve()
  private removals: Promise<void> = Promise.resolve()

  constructor(private readonly board: () => DownloadBoard) {}

  get runningKey(): string {
    return this.run?.key ?? ''
  }
  /** The phone fetches one file at a time, from the list or not. */
  get isBusy(): boolean {
    return !!this.run || !!this.guests || !!runningTransfer.value
  }

  /** What a file waits for that nobody has halted. `learner`: it doesn't go on by itself. */
  waitsFor(key: string): 'turn' | 'wifi' | 'network' | 'learner' {
    if (this.isBusy) return 'turn'
    if (!this.isHeldUp) return 'learner'
    if (!root.isConnectNetwork) return 'network'
    return this.suits(key) ? 'learner' : 'wifi'
  }

  /** The learner wants this file. False: it waits for its turn. */
  resume(key: string, mayUseMobileData = false): boolean {
    delete this.board().halted[key]
    if (mayUseMobileData) this.agreed.add(key)
    if (this.run?.isStopped) this.chosen = key
    if (this.run) return this.run.isStopped || this.run.key === key
    this.isHeldUp = this.isBusy
    if (this.isHeldUp) return false
    this.begin(key)
    return true
  }

  /** Somebody waits to open this one: it comes before the others, which then go on. */
  hurry(key: string): void {
    if (this.runningKey === key || !this.waiting().includes(key)) return
    void this.interrupt()
    this.chosen = key
  }

  /** Somebody waits to open a single file outside the list: the list makes way, and then goes on. */
  async letPass<File>(fetchFile: () => Promise<File>): Promise<File> {
    this.guests += 1
    const fetched = Promise.all([this.lastGuest, this.interrupt()]).then(fetchFile)
    this.lastGuest = fetched.catch(() => undefined)
    try {
      return await fetched
    } finally {
      this.guests -= 1
      this.goOn()
    }
  }

  async pause(key: string, as: 'paused' | 'pausedWithAll' = 'paused'): Promise<void> {
    this.board().halted[key] = as
    if (this.chosen === key) this.chosen = ''
    if (this.run?.key === key) await this.stop()
  }

  /** Ends what is under way; the file keeps what it has. */
  async stop(): Promise<void> {
    const ended = this.interrupt()
    this.isHeldUp = false
    this.chosen = ''
    await ended
  }

  /** Ends what is under way until `goOn`. */
  private async interrupt(): Promise<void> {
    const { run } = this
    if (!run) return
    this.isHeldUp = true
    run.isStopped = true
    run.abort?.()
    await run.over
  }

  /** Mobile data may cost money: who agreed to it did so for that time only. True where a file now waits for Wi-Fi. */
  async leaveWifi(): Promise<boolean> {
    this.agreed.clear()
    const key = this.runningKey
    if (!key) {
      // The connection may break off before the phone tells of it.
      checkConnectNetwork()
      return this.lost().some((key) => !this.suits(key))
    }
    await this.stop()
    if (!this.isBusy && this.mayFetch(key)) this.begin(key)
    this.isHeldUp ||= !this.run
    return !this.run
  }

  /** The way may be free again: a single file has arrived, the network is another one, the phone has been taken up. */
  goOn(): void {
    checkConnectNetwork()
    const lost = this.lost()
    if (root.isConnectNetwork) for (const key of lost) delete this.board().halted[key]
    if (this.run) this.run.mayBeCut = true
    if (this.isHeldUp || lost.length) this.beginNext()
  }

  /** Takes files off the phone, after the transfer that may still write to one. */
  remove(keys: string[], paths: string[]): Promise<void> {
    const ended = keys.includes(this.runningKey) ? this.stop() : undefined
    if (keys.includes(this.chosen)) this.chosen = ''
    this.removals = this.removals.then(async () => {
      await ended
      for (const path of paths) await removeAt(path)
      if (ended) this.beginNext()
    })
    return this.removals
  }

  /** Asks the phone for its connection: what it told last may be old. */
  mayFetch(key: string): boolean {
    checkConnectNetwork()
    return root.isConnectNetwork && this.suits(key)
  }

  /** The network is Wi-Fi, or the file may come over mobile data. */
  private suits(key: string): boolean {
    return root.isWifiNetwork || this.agreed.has(key) || ownSetting('downloadsOnMobileData')
  }

  private begin(key: string): void {
    this.isHeldUp = false
    this.chosen = ''
    const run: Run = { key, isStopped: false, mayBeCut: false, over: Promise.resolve() }
    this.run = run
    run.over = this.carryOut(run)
  }

  private beginNext(): void {
    if (this.isBusy) return
    const waiting = this.waiting()
    const next = [this.chosen, ...waiting].find((key) => waiting.includes(key) && this.mayFetch(key))
    if (next) this.begin(next)
    else this.isHeldUp = waiting.length > 0
  }

  /** What the learner wants and the phone hasn't got. */
  private waiting(): string[] {
    const { downloadListInfo, halted } = this.board()
    const userId = ownId()
    return Object.keys(downloadListInfo).filter((key) => {
      const record = downloadListInfo[key]!
      return record.userId === userId && record.status !== finish && !halted[key]
    })
  }

  /** Their connection has broken off. */
  private lost(): string[] {
    const { halted } = this.board()
    return Object.keys(halted).filter((key) => halted[key] === 'lost')
  }

  private async carryOut(run: Run): Promise<void> {
    const { key } = run
    await this.removals
    const record = this.board().downloadListInfo[key]
    const path = record && getDownloadPath(record)
    const outcome = record ? await this.bring(run, record, path!).catch(refusal) : 'stopped'
    const size = path ? await sizeAt(path) : 0
    this.run = undefined

    const board = this.board()
    // The learner has deleted it, or signed out.
    if (board.downloadListInfo[key]) {
      const news = outcome === 'complete' ? { status: finish, total: size } : { status: waiting }
      board.UPDATE_DOWNLOAD_STATUS({ key, ...news, start: size, progress: size })
      if (outcome === 'refused' || outcome === 'full' || outcome === 'lost') {
        board.halted[key] = outcome === 'refused' ? 'failed' : outcome
        board.DOWN_LOAD_FAILED({ key })
      }
    }
    if (this.chosen) this.resume(this.chosen)
    else if (outcome === 'complete' || outcome === 'refused' || outcome === 'full') this.beginNext()
    if (outcome === 'lost' || outcome === 'held') this.isHeldUp = true
  }

  private async bring(run: Run, record: DownloadRecord, path: string): Promise<Outcome> {
    const { key } = run
    const { total } = record
    let start = await sizeAt(path)
    // A longer file is another one.
    if (total && start > total) {
      await removeAt(path)
      start = 0
    }
    if (total && start === total) return 'complete'
    if ((await freeBytes()) < total - start) return 'full'
    if (run.isStopped) return 'stopped'
    if (!this.mayFetch(key)) return 'held'

    this.board().UPDATE_DOWNLOAD_STATUS({ key, status: doing, start, progress: start })
    await new Promise<void>((goOn) => {
      run.abort = goOn
      void this.board().renewAddress(record).then(goOn)
    })
    if (run.isStopped) return 'stopped'
    const { ended, abort } = transfer(encodeURI(record.url), path, start, ({ lengthComputable, loaded }) => {
      if (lengthComputable && !run.isStopped) this.board().UPDATE_DOWNLOAD_PROGRESS({ key, progress: loaded })
    })
    run.abort = abort
    try {
      await ended
    } catch (reason) {
      if (run.isStopped) return 'stopped'
      console.warn('The transfer has ended early.', reason)
      if (isConnectionLost(reason)) {
        if (!this.mayFetch(key)) return 'held'
        if (root.isResume && !run.mayBeCut) return 'lost'
        do await wait(untilAwakeMilliseconds)
        while (!root.isResume && !run.mayBeCut && !run.isStopped)
        run.mayBeCut = false
        return this.bring(run, record, path)
      }
      // Of a file that nobody has measured, all may have been here.
      if (!total) await removeAt(path)
      return 'refused'
    }
    const size = await sizeAt(path)
    if (run.isStopped && (!total || size < total)) return 'stopped'
    if (total ? size === total : size) return 'complete'
    // Cut off, or a page that asks for a sign-in: nothing of it can be used.
    await removeAt(path)
    return 'refused'
  }
}

function refusal(reason: unknown): Outcome {
  console.error(reason)
  return 'refused'
}
