import { beforeEach, expect, it, vi } from 'vitest'
import { closeDialog, showDialog } from './dialog'
import { showToast, showWaiting } from './toast'

const shownWords = (): string =>
  [...document.querySelectorAll<HTMLElement>('.van-toast')]
    .filter(({ style }) => style.display !== 'none')
    .map(({ textContent }) => textContent)
    .join()
const expectWords = (words: string): Promise<void> => vi.waitFor(() => expect(shownWords()).toBe(words))

beforeEach(() => void vi.useFakeTimers())

it('what explains something is read first, and what follows is told afterwards', async () => {
  showToast('a word became asterisks', { duration: 4000, keepsPlace: true })
  showToast('sent')
  await expectWords('a word became asterisks')
  await vi.advanceTimersByTimeAsync(3000)
  expect(shownWords()).toBe('a word became asterisks')
  await vi.advanceTimersByTimeAsync(1000)
  await expectWords('sent')
})

it('a sign that something is under way takes away its own words only', async () => {
  const endSending = showWaiting('sending')
  await expectWords('sending')
  showToast('the network is lost')
  await expectWords('the network is lost')
  endSending()
  await vi.advanceTimersByTimeAsync(100)
  expect(shownWords()).toBe('the network is lost')

  const endLoading = showWaiting('loading')
  await expectWords('loading')
  endLoading()
  await expectWords('')
})

it('a message can be read over a box that opens after it', async () => {
  showToast('wrong password')
  await expectWords('wrong password')
  void showDialog({ message: 'password?' })
  const layerOf = (part: string): number => Number(document.querySelector<HTMLElement>(part)?.style.zIndex)
  await vi.waitFor(() => expect(layerOf('.van-dialog')).toBeGreaterThan(0))
  expect(layerOf('.van-toast')).toBeGreaterThan(layerOf('.van-dialog'))
  closeDialog()
})

it.each([
  { words: '已保存', milliseconds: 2000 },
  { words: '提交失败，请检查网络，然后再点一次提交', milliseconds: 3040 },
  { words: 'Please keep this page open: nothing has been sent yet.', milliseconds: 2970 },
  { words: '字'.repeat(60), milliseconds: 5000 },
])('“$words” can be read for $milliseconds ms', async ({ words, milliseconds }) => {
  showToast(words)
  await expectWords(words)
  await vi.advanceTimersByTimeAsync(milliseconds - 200)
  expect(shownWords()).toBe(words)
  await vi.advanceTimersByTimeAsync(200)
  await expectWords('')
})
