import { h, type VNode } from 'vue'
import { Setback } from '@/commons/failure'
import { UNMASK } from '@/commons/loadingMask'
import { byte2Cover } from '@/commons/filters'
import { closeMessageBox, showMessageBox } from '@/commons/messageBox'
import { useScreenAwake } from '@/commons/phone/useScreenAwake'
import { runningTransfer } from '@/commons/plugin/runningTransfer'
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
export type Part = { progress: number; total: number }

/**
 * Shows how far a file is that the learner waits for. They may close the box and go on: then this ends without a word,
 * while the file arrives all the same.
 */
export function whileItArrives<Result>(part: () => Part, arrival: Promise<Result>): Promise<Result> {
  // A phone that goes dark breaks it off.
  const letSleep = useScreenAwake(() => !!runningTransfer.value)
  const answer = new Promise<Result>((resolve, reject) => {
    let [isShown, isOver] = [false, false]
    const timer = setTimeout(() => {
      isShown = true
      const words = (): string => (root.isConnectNetwork ? partText(part()) : texts.offline)
      // The file may have come while the box was on its way.
      const closeLate = (): void => void (isOver && closeMessageBox())
      const message = (): VNode => h('span', { onVnodeMounted: closeLate }, words())
      const box = { title: texts.title, message, confirmText: texts.goOn }
      // The mask of the tap would lie over it.
      UNMASK()
      void showMessageBox(box).then(() => {
        isShown = false
        reject(new Setback())
      })
    }, untilShownMilliseconds)
    const end = (): void => {
      clearTimeout(timer)
      isOver = true
      if (isShown) closeMessageBox()
    }
    arrival.finally(end).then(resolve, reject)
  })
  return answer.finally(letSleep)
}

function partText(part: Part): string {
  return part.total ? `${percentOf(part)}%` : byte2Cover(part.progress)
}

export function percentOf({ progress, total }: Part): number {
  return total ? Math.min(100, Math.floor((progress / total) * 100)) : 0
}
