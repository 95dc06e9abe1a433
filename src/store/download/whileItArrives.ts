import { h } from 'vue'
import { byte2Cover } from '@/commons/filters'
import { closeMessageBox, showMessageBox } from '@/commons/messageBox'
import { root } from '@/commons/root'
import { defineTexts } from '@/commons/texts'

const texts = defineTexts({
  zh: { title: '正在下载', goOn: '在后台下载', offline: '没有网络，恢复后继续' },
  en: {
    title: 'Downloading',
    goOn: 'Go on in the background',
    offline: 'No network. It goes on when there is one.',
  },
})

/** What arrives at once needs no box. */
const untilShownMilliseconds = 300

/** Bytes. With `total` 0 nobody knows how many there will be. */
type Part = { progress: number; total: number }

/** Shows how far a file is that the learner waits for. They may close the box and go on; the file arrives all the same. */
export async function whileItArrives<Result>(part: () => Part, arrival: Promise<Result>): Promise<Result> {
  let isShown = false
  const timer = setTimeout(() => {
    isShown = true
    const words = (): string => (root.isConnectNetwork ? partText(part()) : texts.offline)
    const box = { title: texts.title, message: () => h('span', words()), confirmText: texts.goOn }
    void showMessageBox({ ...box }).then(() => (isShown = false))
  }, untilShownMilliseconds)
  try {
    return await arrival
  } finally {
    clearTimeout(timer)
    if (isShown) closeMessageBox()
  }
}

function partText(part: Part): string {
  return part.total ? `${percentOf(part)}%` : byte2Cover(part.progress)
}

export function percentOf({ progress, total }: Part): number {
  return total ? Math.min(100, Math.floor((progress / total) * 100)) : 0
}
