type Countdown = {
  secondsLeft: number
  tick: (secondsLeft: number) => void
  nextStep?: ReturnType<typeof setTimeout>
  /** Since when the app lies in the background, where phones stop timers. */
  pausedAt?: number
}

let running: Countdown | undefined

/**
 * The countdown behind the buttons that send a code again. One runs in the whole app: while it does, another
 * start does nothing. From 0 on it is over.
 */
export function startCountDown(seconds: number, tick: (secondsLeft: number) => void): void {
  if (running) return
  running = { secondsLeft: seconds, tick }
  document.addEventListener('pause', pause)
  document.addEventListener('resume', resume)
  document.addEventListener('visibilitychange', followVisibility)
  tick(seconds)
  countOn()
}

export function removeCountDown(): void {
  clearTimeout(running?.nextStep)
  running = undefined
  document.removeEventListener('pause', pause)
  document.removeEventListener('resume', resume)
  document.removeEventListener('visibilitychange', followVisibility)
}

function countOn(): void {
  const countdown = running
  if (!countdown) return
  countdown.secondsLeft -= 1
  if (countdown.secondsLeft > 0) countdown.nextStep = setTimeout(countOn, 1000)
  else removeCountDown()
  countdown.tick(countdown.secondsLeft)
}

// A phone's shell tells both that it puts the app aside and that the page is hidden: the first word counts.
function pause(): void {
  if (!running || running.pausedAt) return
  running.pausedAt = Date.now()
  clearTimeout(running.nextStep)
}

function resume(): void {
  if (!running?.pausedAt) return
  running.secondsLeft -= Math.floor((Date.now() - running.pausedAt) / 1000)
  running.pausedAt = undefined
  countOn()
}

function followVisibility(): void {
  if (document.hidden) pause()
  else resume()
}
