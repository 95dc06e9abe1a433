/*
 * Opens boxes, answers them by clicks in the page or by the back key's `closeTopmost`, and checks
 * what their promises resolve to. Boxes share one page and one stack of things on top, so each
 * test has to begin with none showing.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import './dialog'
import { answerLeftQuestions, askInMessageBox, closeMessageBox, showMessageBox } from './messageBox'
import { closeTopmost, liesOnTop, putOnTop } from './onTop'

/**
 * A dialog can still be in the page while hidden, so only those that are displayed count.
 */
const shownText = (): string =>
  [...document.querySelectorAll<HTMLElement>('.van-dialog')]
    .filter(({ style }) => style.display !== 'none')
    .map(({ textContent }) => textContent)
    .join()
const press = (button: 'confirm' | 'cancel'): void =>
  document.querySelector<HTMLElement>(`.van-dialog__${button}`)!.click()

beforeEach(async () => {
  closeMessageBox()
  // The box's text may still show right after closing; a test that began at once could find the
  // last one's words.
  await vi.waitFor(() => expect(shownText()).toBe(''))
})

it('what must be read outlives its screen, and the next box waits for its answer', async () => {
  const update = showMessageBox({ message: 'update', mustRead: true })
  await vi.waitFor(() => expect(shownText()).toContain('update'))
  const next = showMessageBox({ message: 'next' })
  // Neither this nor the back key may close a box that must be read.
  closeMessageBox()
  // It can't be turned down: the back key changes nothing.
  closeTopmost()
  // Time for a box that was closed by mistake to disappear; without it, the next check could pass
  // too early.
  await new Promise((resolve) => setTimeout(resolve, 20))
  expect(shownText()).toContain('update')

  press('confirm')
  await expect(update).resolves.toBe(true)
  await vi.waitFor(() => expect(shownText()).toContain('next'))
  press('confirm')
  await expect(next).resolves.toBe(true)
  expect(liesOnTop()).toBe(false)
})

it('over a sheet, the back key closes the box first, and stands for none of its buttons', async () => {
  const closeSheet = vi.fn()
  // Put on top before the box opens, so the sheet lies below it: the first `closeTopmost` reaches
  // the box, the second the sheet.
  const takeAway = putOnTop(closeSheet)
  const question = askInMessageBox({ message: 'sure?', cancel: true })
  await vi.waitFor(() => expect(shownText()).toContain('sure?'))

  closeTopmost()
  await expect(question).resolves.toBe('closed')
  expect(closeSheet).not.toHaveBeenCalled()
  closeTopmost()
  expect(closeSheet).toHaveBeenCalledOnce()
  takeAway()
})

it.each([true, false])(
  'a box that goes without an answer leaves no button waiting: cancel %s',
  async (cancel) => {
    const replaced = askInMessageBox({ message: 'delete?', cancel })
    await vi.waitFor(() => expect(shownText()).toContain('delete?'))
    // Unlike one that must be read, an open box gives way to the next, and its promise resolves
    // instead of hanging.
    const left = askInMessageBox({ message: 'open the news?', cancel })
    await expect(replaced).resolves.toBe('closed')

    await vi.waitFor(() => expect(shownText()).toContain('open the news?'))
    closeMessageBox()
    answerLeftQuestions()
    await expect(left).resolves.toBe('closed')
  },
)

it('a tap beside the box is an answer, where it closes the box', async () => {
  const message = showMessageBox({ message: 'news', closeOnOutsideTap: true })
  await vi.waitFor(() => expect(shownText()).toContain('news'))
  // Resolves to false, where the confirm button gives true.
  document.querySelector<HTMLElement>('.van-overlay')!.click()
  await expect(message).resolves.toBe(false)
})
