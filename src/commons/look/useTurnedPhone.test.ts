import { effectScope } from 'vue'
import { expect, it } from 'vitest'
import { useTurnedPhone } from './useTurnedPhone'

it('the keyboard of an unfolded phone that was turned is no second turn', () => {
  const field = document.body.appendChild(document.createElement('input'))
  const { happyDOM } = window as unknown as {
    happyDOM: { setViewport: (size: { width: number; height: number }) => void }
  }
  const resize = (width: number, height: number): void => happyDOM.setViewport({ width, height })
  resize(700, 840)
  const scope = effectScope()
  const isTurned = scope.run(useTurnedPhone)!
  resize(840, 700)
  field.focus()
  resize(840, 380)
  expect(isTurned.value).toBe(false)
  // Unfolded while somebody writes: once the keyboard closes, there is room again, though the field keeps the focus.
  resize(700, 380)
  resize(700, 840)
  expect(isTurned.value).toBe(false)
  field.blur()
  resize(840, 700)
  // A usual phone is low without a keyboard, too.
  resize(812, 375)
  expect(isTurned.value).toBe(true)
  scope.stop()
})
