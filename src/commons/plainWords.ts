import { sayOnTop } from './sheetFocus'

const millisecondsToRead = 4000

/** Says something without the kit, whose file hasn't come: right after the start the network may be lost already. */
export function sayPlainly(words: string): void {
  const line = document.createElement('p')
  line.className = 'plain-words'
  line.setAttribute('role', sayOnTop(words))
  line.textContent = words
  document.body.append(line)
  setTimeout(() => line.remove(), millisecondsToRead)
}
