import { isReadonly, onScopeDispose, watch, type Ref } from 'vue'
import { useIsShown } from './navigation/useIsShown'
import { countTap } from './navigation/wishes'
import { doubleTapMilliseconds } from './openOnce'
import { SheetFocus } from './sheetFocus'

/** What lies on top of the screen: pictures, panels, sheets, full screen. The topmost stands last. */
const layers: { close: () => void; focus: SheetFocus; hidesOthers: boolean; opener: Tap }[] = []

/** The tap itself would keep its page in memory. */
type Tap = { at: number; x: number; y: number }

type Looks = {
  /** The phone draws this over the whole page, where it would hide what comes on top of it: it closes first. */
  hidesOthers?: boolean
}

/**
 * For whatever opens on top of a screen: while `isOpen`, the phone's back key closes it, and the screen stays. By
 * itself, closing means `isOpen = false`. While the screen waits behind another one, nothing lies on top of it, and what
 * would open there opens once the learner is back.
 */
export function useOnTop(
  isOpen: Ref<boolean>,
  close: () => void = () => {
    isOpen.value = false
  },
  looks: Looks = {},
): void {
  const isShown = useIsShown()
  let takeAway = (): void => undefined
  const follow = (lies: boolean): void => {
    takeAway()
    takeAway = lies ? putOnTop(close, looks) : () => undefined
  }
  // At once: who closes something and goes back right after that means the screen.
  watch(() => isOpen.value && isShown.value, follow, { immediate: true, flush: 'sync' })
  onScopeDispose(() => follow(false))

  // Many sheets are drawn beside their screen, and would lie over the one that is shown.
  const waitForScreen = (opens: boolean): void => {
    if (!opens || isShown.value || isReadonly(isOpen)) return
    isOpen.value = false
    watch(isShown, () => (isOpen.value = true), { once: true })
  }
  watch(isOpen, waitForScreen, { immediate: true, flush: 'sync' })
}

/** Like `useOnTop`, for what isn't part of a screen. Returns the function that takes it off again. */
export function putOnTop(close: () => void, { hidesOthers = false }: Looks = {}): () => void {
  for (const hiding of layers.filter((layer) => layer.hidesOthers)) hiding.close()
  const layer = { close, focus: new SheetFocus(), hidesOthers, opener: lastTap }
  layers.push(layer)
  isKeyOfOpener = true
  countTap()
  takeSpareStep()
  return () => {
    if (!layers.includes(layer)) return
    layers.splice(layers.indexOf(layer), 1)
    layer.focus.leave()
  }
}

/*
 * What a press has opened takes the rest of that press for nothing of its own: neither the second tap of a double tap
 * nor a key that is still held down closes it or chooses something in it. No sheet has to look for that.
 */

let lastTap: Tap = { at: -Infinity, x: 0, y: 0 }
/** No key has gone down since the newest thing has opened. */
let isKeyOfOpener = false

/** The second tap of a double tap comes down here, or closer to the first one. */
const fingerPixels = 40

window.addEventListener('click', followTap, true)
window.addEventListener('keydown', followKey, true)

function followTap(event: MouseEvent): void {
  // A key that presses a button makes a click, too, but without `detail`.
  if (!event.detail) return
  const { timeStamp: at, clientX: x, clientY: y } = event
  const opener = layers[layers.length - 1]?.opener
  const isNear = opener && Math.hypot(x - opener.x, y - opener.y) < fingerPixels
  if (isNear && at - opener.at < doubleTapMilliseconds) drop(event)
  else lastTap = { at, x, y }
}

function followKey(event: KeyboardEvent): void {
  isKeyOfOpener &&= event.repeat
  if (isKeyOfOpener && event.key === 'Enter' && liesOnTop()) drop(event)
}

function drop(event: Event): void {
  event.preventDefault()
  event.stopImmediatePropagation()
}

/*
 * On the first screen of a visit, the phone's back key would leave the app, whatever lies on top: there is no step back
 * that the app could refuse. So that screen gets a second entry in the history, and the step back leads from there to
 * the first.
 */

// Here, and not when it is needed: the router's listener would come first, and take both entries for two screens.
window.addEventListener('popstate', stepBack)

/** `hasSpare`: the next entry is a second one for the same screen, and the way back leads over both. */
type Entry = { back?: string | null; isSpare?: boolean; hasSpare?: boolean } | null

function takeSpareStep(): void {
  const entry = window.history.state as Entry
  if (!entry || entry.back != null || entry.isSpare) return
  window.history.replaceState({ ...entry, hasSpare: true }, '')
  window.history.pushState({ ...entry, isSpare: true }, '')
}

function stepBack(event: PopStateEvent): void {
  const entry = event.state as Entry
  if (!entry?.hasSpare) return
  window.history.replaceState({ ...entry, hasSpare: false }, '')
  event.stopImmediatePropagation()
  if (!liesOnTop()) return window.history.back()
  closeTopmost()
  if (liesOnTop()) takeSpareStep()
}

export function liesOnTop(): boolean {
  return layers.length > 0
}

export function closeTopmost(): void {
  layers[layers.length - 1]?.close()
}

/** What stands over every screen and closes when the learner goes on to another one. */
const passing = new Set<() => void>()

/** `close` runs before the next screen. The returned function cancels that, for what closes earlier. */
export function untilNextScreen(close: () => void): () => void {
  passing.add(close)
  return () => void passing.delete(close)
}

export function closePassing(): void {
  for (const close of passing) close()
  passing.clear()
}

export function closeAllOnTop(): void {
  for (const { close } of [...layers].reverse()) close()
}
