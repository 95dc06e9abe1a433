/** Pictures of what can be won, on any ground. */

const gold = ['#e09a2b', '#ffc95c', '#8a4b12']

/**
 * The darker circle lies 6 lower than the light one, 53 against 47, and shows beneath it as the
 * coin's edge. Numbers above 99 get smaller type to fit the ring: 200 is set in 24, 50 in 28.
 */
const coin = (points: number): string => `
<circle cx="48" cy="53" r="36" fill="${gold[0]}"/><circle cx="48" cy="47" r="36" fill="${gold[1]}"/>
<circle cx="48" cy="47" r="28" fill="none" stroke="${gold[0]}" stroke-width="2.500"/>
<text x="48" y="57" fill="${gold[2]}" font-family="system-ui,sans-serif" font-size="${points > 99 ? 24 : 28}" font-weight="700" text-anchor="middle">${points}</text>`

/**
 * The keys are the picture names from the rows of the lotteries. A cell made by `points(50, 5)`
 * asks for 'points-50', so a new amount needs a coin here too. Each value holds bare shapes for a
 * square of 96, painted in the order written; `drawPrize` puts the svg element around them.
 */
const drawings: Record<string, string> = {
  'points-10': coin(10),
  'points-20': coin(20),
  'points-50': coin(50),
  'points-200': coin(200),
  cup: `<rect x="33" y="6" width="30" height="18" rx="5" fill="#37546d"/><rect x="27" y="24" width="42" height="66" rx="11" fill="#4f8fb8"/>
<path d="M27 46h42v16H27z" fill="#fff" opacity=".88"/><rect x="35" y="31" width="6" height="52" rx="3" fill="#fff" opacity=".4"/>`,
  umbrella: `<path d="M48 52v28a8 8 0 0 1-16 0" fill="none" stroke="#6b4a3a" stroke-width="5" stroke-linecap="round"/>
<path d="M48 8v8" stroke="#6b4a3a" stroke-width="5" stroke-linecap="round"/>
<path d="M8 54c0-24 18-42 40-42s40 18 40 42c-6-6-14-6-20 0-6-6-14-6-20 0-6-6-14-6-20 0-6-6-14-6-20 0z" fill="#3f9c86"/>
<path d="M28 54c0-20 8-36 20-42 12 6 20 22 20 42-6-6-14-6-20 0-6-6-14-6-20 0z" fill="#7cc8b4"/>`,
  headphones: `<path d="M17 60V48a31 31 0 0 1 62 0v12" fill="none" stroke="#3d4657" stroke-width="8"/>
<rect x="8" y="52" width="21" height="34" rx="9" fill="#7a6ab0"/><rect x="67" y="52" width="21" height="34" rx="9" fill="#7a6ab0"/>
<rect x="13" y="58" width="5" height="22" rx="2.500" fill="#fff" opacity=".45"/><rect x="72" y="58" width="5" height="22" rx="2.500" fill="#fff" opacity=".45"/>`,
  bag: `<path d="M32 38c0-30 32-30 32 0" fill="none" stroke="#a9743f" stroke-width="6"/><path d="M18 34h60l7 54H11z" fill="#f0d3a0"/>
<path d="M48 76c-17-10-19-21-11-26 5-3 9 0 11 5 2-5 6-8 11-5 8 5 6 16-11 26z" fill="#d9534f"/>`,
  // Nothing was won: for luck next time.
  clover: `<path d="M50 52c2 16 8 26 18 34" fill="none" stroke="#5a9c6c" stroke-width="5" stroke-linecap="round"/>
<g fill="#7fc293"><path id="leaf" d="M48 48C30 46 22 36 27 26c4-8 14-8 21 0 7-8 17-8 21 0 5 10-3 20-21 22z"/>
<use href="#leaf" transform="rotate(90 48 48)"/><use href="#leaf" transform="rotate(180 48 48)"/><use href="#leaf" transform="rotate(270 48 48)"/></g>`,
}

/**
 * 'cup' gives 'app/prizes/cup.svg'. The path has no slash in front, while the route that serves it
 * is '/app/prizes/:file'; a change to one needs the other.
 */
export const prizePath = (picture: string): string => `app/prizes/${picture}.svg`

/** `file` as in `prizePath`; nothing for a prize that nobody has drawn. */
export function drawPrize(file: string): string | undefined {
  // Undoes `prizePath`: 'cup.svg' becomes 'cup'. A name without the ending is looked up as it is.
  const drawing = drawings[file.replace(/\.svg$/, '')]
  // `&&` passes a missing drawing on as `undefined`, which the route turns into a 404.
  return drawing && `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 96 96">${drawing}</svg>`
}
