import { shallowRef, type ShallowRef } from 'vue'
import { genseeStrings } from '../i18n'

/** What somebody has said in a room, a question with or without its answer, or a notice (without a name). */
export type ChatRow = {
  id: number
  name?: string
  text: string
  /** The text is HTML. */
  isHtml?: boolean
  isOwn?: boolean
  isLecturer?: boolean
  /** Clock time. */
  time?: string
  /** Stands behind the name: "asks", "answers". */
  act?: string
  /** The question that is answered, and whose it is. */
  answered?: { name: string; text: string }
}

/** Somebody's name as the service tells it: without one, what they say would pass for a notice. */
export function speakerName(name: unknown): string {
  return String(name ?? '').trim() || genseeStrings.noName
}

export type ChatLog = {
  /** In the order in which it was said. A new list with each change. */
  rows: Readonly<ShallowRef<readonly ChatRow[]>>
  /** Adds what has arrived. A broken line may bring the same twice: whatever is known by `key` is dropped. */
  hear: (row: Omit<ChatRow, 'id'>, key?: string) => void
  /**
   * Adds what the learner has sent. With `comesBack`, the service soon brings the same as somebody's message, which is
   * dropped.
   */
  say: (row: Omit<ChatRow, 'id'>, comesBack?: boolean) => void
  clear: () => void
}

/** In a full room a hundred people speak in a second: what they say is drawn together. */
const together = 50
/** What hasn't come back by then won't: the same words are from the learner's other device. */
const longestWayBack = 10_000

export function createChatLog(): ChatLog {
  const rows = shallowRef<readonly ChatRow[]>([])
  const known = new Set<string>()
  /** Own texts that may still come back, once each. */
  let unheard: { text: string; until: number }[] = []
  let lastId = 0
  let waiting: ChatRow[] = []
  let timer: ReturnType<typeof setTimeout> | undefined

  function draw(): void {
    clearTimeout(timer)
    timer = undefined
    rows.value = [...rows.value, ...waiting]
    waiting = []
  }
  function add(row: Omit<ChatRow, 'id'>): void {
    waiting.push({ ...row, id: ++lastId })
    timer ??= setTimeout(draw, together)
  }

  return {
    rows,
    hear(row, key) {
      if (key && known.has(key)) return
      if (key) known.add(key)
      unheard = unheard.filter(({ until }) => until > Date.now())
      const echo = row.isOwn ? unheard.findIndex(({ text }) => text === row.text) : -1
      if (echo >= 0) unheard.splice(echo, 1)
      else add(row)
    },
    say(row, comesBack) {
      if (comesBack) unheard.push({ text: row.text, until: Date.now() + longestWayBack })
      add(row)
      draw()
    },
    clear() {
      waiting = []
      rows.value = []
      known.clear()
      unheard = []
    },
  }
}
