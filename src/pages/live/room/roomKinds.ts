import type { GenseeInfo } from '@/api/live'

export type RoomTab = 'tab-info' | 'tab-doc' | 'tab-chat' | 'tab-answering'

export type RoomKind = {
  tabs: readonly RoomTab[]
  /** Of hours and credits. */
  decimals: 1 | 2
  /** An exam that comes with the broadcast tells its best score and how it stands, or leads to its attempts. */
  examRow: 'score' | 'records'
  hasCountDown: boolean
  input: 'gensee' | 'rtc'
}

/** What the page shows of each kind of broadcast, on the phone as in browsers. */
export const roomKinds = {
  gensee: {
    tabs: ['tab-info', 'tab-doc', 'tab-chat', 'tab-answering'],
    decimals: 1,
    examRow: 'score',
    hasCountDown: true,
    input: 'gensee',
  },
  rtc: {
    tabs: ['tab-info', 'tab-doc', 'tab-chat'],
    decimals: 2,
    examRow: 'records',
    hasCountDown: false,
    input: 'rtc',
  },
} as const satisfies Record<string, RoomKind>

const isElsewhere = 2

/** A broadcast on another site has nobody to talk to here. */
export function tabsOf({ tabs }: RoomKind, { liveType }: GenseeInfo): readonly RoomTab[] {
  return liveType === isElsewhere ? tabs.filter((tab) => tab === 'tab-info' || tab === 'tab-doc') : tabs
}

/** Hours and credits, as the room writes them. */
export function worthText(value: number, { decimals }: RoomKind, { liveType }: GenseeInfo): string {
  return value ? value.toFixed(liveType === isElsewhere ? 2 : decimals) : '0'
}
