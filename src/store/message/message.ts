import { defineStore } from 'pinia'
import {
  deleteMentions,
  deleteNotices,
  fetchMentionCount,
  fetchMentions,
  fetchNoticeCount,
  fetchNotices,
  fetchTodoCount,
  readMentions,
  readNotices,
  type Mention,
  type Message,
  type Notice,
} from '@/api/message'
import { wholeList } from '@/api/wholeList'
import { isRefusal } from '@/commons/failure'
import { LatestAnswer } from '@/commons/lists/latestAnswer'
import type { Page } from '@/commons/lists/usePagedList'
import { copyLag, mayNotKnow } from '@/commons/olderCopy'
import { forSameLearner } from '@/commons/session/sameLearner'
import { atMost } from '@/commons/time/wait'
import { useLoginStore } from '../account/login'

export type MessageKind = 'notices' | 'mentions'
export type WaitingKind = MessageKind | 'todos'

type MessageState = {
  /** How much waits for the learner: every number and every dot in the app follows from these. */
  waiting: Record<WaitingKind, number>
  /**
   * What was read on this phone, by id, and since when the platform knows. A list that was asked for before that can't
   * make it unread again.
   */
  read: Record<MessageKind, Record<string, 'sending' | 'unsent' | number>>
}

const requests = {
  notices: { tellRead: readNotices, remove: deleteNotices },
  mentions: { tellRead: readMentions, remove: deleteMentions },
}
const idsOf = (messages: Message[]): string[] => messages.map(({ id }) => id)
const countOf = { notices: fetchNoticeCount, mentions: fetchMentionCount, todos: fetchTodoCount }

/** So many at once where all are read, for their ids alone. */
const longPage = 100

const counts = new LatestAnswer()
/** The count under way is for all who ask at the same moment, as long as nothing was read or removed since. */
let counting: { at: number; isCurrent: () => boolean; end: Promise<void> } | undefined
const sameMoment = 1000
/** Requests that tell the platform what was read: a count before their end would be too high. */
const tellings = new Set<Promise<void>>()
const longestWaitMilliseconds = 2000
let recount: ReturnType<typeof setTimeout> | undefined

/** The message centre: what waits for the learner, and what they have read of it. */
export const useMessageStore = defineStore('message', {
  state: (): MessageState => ({
    waiting: { notices: 0, mentions: 0, todos: 0 },
    read: { notices: {}, mentions: {} },
  }),
  getters: {
    waitingInAll: ({ waiting }): number => waiting.notices + waiting.mentions + waiting.todos,
    isUnread:
      ({ read }) =>
      (kind: MessageKind, { id, readStatus }: Message): boolean =>
        readStatus === 0 && !(id in read[kind]),
  },
  actions: {
    /** For every screen that shows a count, each time it is shown. What can't be read keeps its former number. */
    async countWaiting(): Promise<void> {
      const login = useLoginStore()
      const { authorization } = login
      if (!authorization) return
      if (!counting?.isCurrent() || Date.now() - counting.at > sameMoment) {
        const isLatest = counts.ask()
        const isCurrent = (): boolean => isLatest() && login.authorization === authorization
        const end = this.count(isCurrent).finally(() => isLatest() && counts.void())
        counting = { at: Date.now(), isCurrent, end }
      }
      await counting.end
    },

    async count(isCurrent: () => boolean): Promise<void> {
      this.tellAgain('notices')
      this.tellAgain('mentions')
      if (tellings.size) await atMost(longestWaitMilliseconds, Promise.all(tellings))

      const count = async (kind: WaitingKind): Promise<void> => {
        // The platform may still count what was read here.
        const states = kind === 'todos' ? [] : Object.values(this.read[kind])
        const askedAt = Date.now()
        const unheard = states.filter((state) => typeof state === 'string' || mayNotKnow(askedAt, state))
        try {
          const found = await countOf[kind]()
          if (!isCurrent()) return
          this.waiting[kind] = Math.min(found, Math.max(this.waiting[kind], found - unheard.length))
          if (this.waiting[kind] === found || unheard.every((state) => state === 'unsent')) return
          // The platform counts what was just read, or others that have come since: soon it knows.
          clearTimeout(recount)
          recount = setTimeout(() => void this.countWaiting(), copyLag)
        } catch (failure) {
          console.warn(`The number of ${kind} stays as it was.`, String(failure))
        }
      }
      await Promise.all([count('notices'), count('mentions'), count('todos')])
    },

    fetchNotices(page: number, pageSize: number): Promise<Page<Notice>> {
      this.tellAgain('notices')
      return fetchNotices(page, pageSize)
    },
    fetchMentions(page: number, pageSize: number): Promise<Page<Mention>> {
      this.tellAgain('mentions')
      return fetchMentions(page, pageSize)
    },

    /** The learner has opened it: it is read at once, and the platform hears of it when it can. */
    markRead(kind: MessageKind, message: Message): void {
      if (!this.isUnread(kind, message)) return
      // What is being counted still counts this one.
      counts.void()
      this.waiting[kind] = Math.max(0, this.waiting[kind] - 1)
      this.tellRead(kind, [message.id])
    },

    tellAgain(kind: MessageKind): void {
      const ids = Object.keys(this.read[kind]).filter((id) => this.read[kind][id] === 'unsent')
      if (ids.length) this.tellRead(kind, ids)
    },

    tellRead(kind: MessageKind, ids: string[]): void {
      const read = this.read[kind]
      const tell = async (): Promise<void> => {
        for (const id of ids) read[id] = 'sending'
        try {
          await requests[kind].tellRead(ids)
          for (const id of ids) read[id] = Date.now()
        } catch (failure) {
          console.warn(String(failure))
          // After a plain no, the platform's own word counts.
          for (const id of ids) {
            if (isRefusal(failure)) delete read[id]
            else read[id] = 'unsent'
          }
        }
      }
      const telling = tell().finally(() => tellings.delete(telling))
      tellings.add(telling)
    },

    /** All that wait, also those that no list has loaded yet. */
    async findUnread(kind: MessageKind): Promise<Message[]> {
      const fetchPage: (page: number, pageSize: number) => Promise<Page<Message>> =
        kind === 'notices' ? this.fetchNotices : this.fetchMentions
      const all = await wholeList((...page) => forSameLearner(fetchPage(...page)), longPage)
      return all.filter((message) => this.isUnread(kind, message))
    },
    /** Many at once; the learner waits for the answer. */
    async markAllRead(kind: MessageKind, messages: Message[]): Promise<void> {
      await requests[kind].tellRead(idsOf(messages))
      this.countOff(kind, messages)
    },
    async remove(kind: MessageKind, messages: Message[]): Promise<void> {
      await requests[kind].remove(idsOf(messages))
      this.countOff(kind, messages)
    },
    /** The platform has taken that these wait no more. */
    countOff(kind: MessageKind, messages: Message[]): void {
      const unread = messages.filter((message) => this.isUnread(kind, message))
      this.waiting[kind] = Math.max(0, this.waiting[kind] - unread.length)
      for (const { id, readStatus } of messages) if (readStatus === 0) this.read[kind][id] = Date.now()
      counts.void()
      void this.countWaiting()
    },
  },
})
