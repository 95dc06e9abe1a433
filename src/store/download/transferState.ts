import { defineTexts } from '@/commons/texts'
import { queue, useDownloadStore } from './download'
import { doing, finish } from './downloadRecord'

/** How far a listed file is; the states that concern the learner most stand first. */
const order = ['runs', 'turn', 'wifi', 'network', 'learner', 'full', 'failed', 'paused', 'here'] as const
export type TransferState = (typeof order)[number]

export const transferTexts = defineTexts({
  zh: {
    runs: '下载中',
    turn: '等待下载',
    wifi: '等待下载 · Wi-Fi',
    network: '等待网络',
    learner: '点按继续',
    full: '手机空间不足',
    failed: '下载失败',
    paused: '已暂停',
    here: '已下载',
  },
  en: {
    runs: 'Downloading',
    turn: 'Waiting',
    wifi: 'Waiting for Wi-Fi',
    network: 'Waiting for a network',
    learner: 'Tap to go on',
    full: 'No room on the phone',
    failed: 'Failed',
    paused: 'Paused',
    here: 'Downloaded',
  },
})

/** Undefined where the list doesn't hold the file. */
export function transferState(key: string): TransferState | undefined {
  const { downloadListInfo, halted } = useDownloadStore()
  const status = downloadListInfo[key]?.status
  if (!status) return undefined
  if (status === finish) return 'here'
  if (status === doing) return 'runs'
  const halt = halted[key]
  if (halt === 'pausedWithAll') return 'paused'
  if (halt === 'lost') return 'failed'
  return halt ?? queue.waitsFor(key)
}

/** Of several files. */
export function commonState(keys: string[]): TransferState | undefined {
  const states = new Set(keys.map(transferState))
  return order.find((state) => states.has(state))
}

/** It won't arrive unless the learner says so. */
export function isHalted(state: TransferState | undefined): boolean {
  return !!state && ['learner', 'full', 'failed', 'paused'].includes(state)
}
