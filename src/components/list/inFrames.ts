import { nextTick } from 'vue'

/** What a frame may spend on it: the phone still has to lay out and paint what was drawn. */
const milliseconds = 4

const waiting: (() => void)[] = []
let isPlanned = false

/** Draws bit by bit, each frame as much as the phone does at ease. Every `change` adds a bit to the page. */
export function inFrames(change: () => void): void {
  waiting.push(change)
  plan()
}

function plan(): void {
  if (!isPlanned) requestAnimationFrame(drawSome)
  isPlanned = true
}

async function drawSome(): Promise<void> {
  isPlanned = false
  const end = performance.now() + milliseconds
  do {
    waiting.shift()?.()
    await nextTick()
  } while (waiting.length && performance.now() < end)
  if (waiting.length) plan()
}
