import { readFileSync } from 'node:fs'
import { join } from 'node:path'

const folder = join(import.meta.dirname, '../../files/live')
const names = ['start.mp4', ...Array.from({ length: 6 }, (_, at) => `piece${at}.m4s`)]
const pieces = new Map(names.map((name) => [name, readFileSync(join(folder, name))]))

const pieceSeconds = 2
const piecesInLoop = names.length - 1
const piecesListed = 6

export const findPiece = (name: string): Buffer | undefined => pieces.get(name)
/** The whole loop as a film. */
export const wholeLoop = Buffer.concat([...pieces.values()])

/**
 * What a camera has sent until then, as players ask for it every two seconds: the latest pieces of a loop that never
 * ends. Once the broadcast is over, no more will come.
 */
export function playlistAt(time: number, isOver: boolean): string {
  const next = Math.floor(time / 1000 / pieceSeconds)
  const first = next - piecesListed
  const lines = Array.from({ length: piecesListed }, (_, at) => {
    const position = (first + at) % piecesInLoop
    const beginsAnew = position === 0 && at > 0
    return `${beginsAnew ? '#EXT-X-DISCONTINUITY\n' : ''}#EXTINF:${pieceSeconds}.0,\npiece${position}.m4s`
  })
  return [
    '#EXTM3U',
    '#EXT-X-VERSION:7',
    `#EXT-X-TARGETDURATION:${pieceSeconds}`,
    `#EXT-X-MEDIA-SEQUENCE:${first}`,
    `#EXT-X-DISCONTINUITY-SEQUENCE:${Math.floor(first / piecesInLoop)}`,
    '#EXT-X-MAP:URI="start.mp4"',
    ...lines,
    ...(isOver ? ['#EXT-X-ENDLIST'] : []),
    '',
  ].join('\n')
}
