/** Safety signs that the games ask about, and the badges of the levels. */

const square = (ground: string, content: string): string =>
  `<rect width="96" height="96" rx="6" fill="${ground}"/><g fill="#fff">${content}</g>`

/**
 * The ring and the bar come after the content because SVG paints in document order: drawn earlier,
 * the bar would lie behind the picture instead of crossing it out.
 */
const forbidden = (content: string): string => `
<circle cx="48" cy="48" r="46" fill="#fff"/><g fill="#222">${content}</g>
<circle cx="48" cy="48" r="41" fill="none" stroke="#d0312d" stroke-width="9"/><path d="M19 19l58 58" stroke="#d0312d" stroke-width="9"/>`

/**
 * The black triangle lies beneath a smaller yellow one, and what stays visible of it forms the
 * border.
 */
const warning = (content: string): string => `
<path d="M48 6 94 88H2z" fill="#222" stroke="#222" stroke-width="4" stroke-linejoin="round"/>
<path d="M48 15 86 83H10z" fill="#f8c71f"/><g fill="#222">${content}</g>`

/**
 * The group's white fill is only a default. A path with a `fill` of its own overrides it, as
 * `helmet` does with the blue of the ground to draw a gap.
 */
const ordered = (content: string): string =>
  `<circle cx="48" cy="48" r="46" fill="#1f62ad"/><g fill="#fff">${content}</g>`

const green = '#17855b'
const red = '#c8322e'

/**
 * The keys are file names without ".svg", and `sign` in the questions refers to them, so a renamed
 * key needs the same change there. The shapes are drawn for a box of 96 by 96.
 */
const signs: Record<string, string> = {
  exit: square(
    green,
    `<circle cx="40" cy="20" r="8"/><path d="M33 31h17l12 13 12-2 2 7-17 4-9-8-4 14 12 9-3 22h-8l1-17-15-11 5-22-8 5-5 13-7-3 6-17z"/>
<path d="M76 12h10v74H76z" opacity=".75"/>`,
  ),
  meeting: square(
    green,
    `<circle cx="48" cy="38" r="6"/><path d="M39 46h18v18h-4v12H43V64h-4z"/>
<path d="M12 12h18l-6 6 10 10-6 6-10-10-6 6zM84 12v18l-6-6-10 10-6-6 10-10-6-6zM12 84V66l6 6 10-10 6 6-10 10 6 6zM84 84H66l6-6-10-10 6-6 10 10 6-6z"/>`,
  ),
  'first-aid': square(green, '<path d="M38 16h20v22h22v20H58v22H38V58H16V38h22z"/>'),
  extinguisher: square(
    red,
    `<rect x="30" y="36" width="26" height="48" rx="8"/><path d="M39 24h8v12h-8z"/><path d="M28 18h28l-4 8H34z"/>
<path d="M54 24c16 0 18 10 18 30h-6c0-16-2-23-12-23z"/>`,
  ),
  alarm: square(
    red,
    `<circle cx="48" cy="48" r="17"/><path d="M48 14c19 0 34 15 34 34h-7c0-15-12-27-27-27zM48 82c-19 0-34-15-34-34h7c0 15 12 27 27 27z"/>`,
  ),
  'no-smoking': forbidden(
    `<path d="M18 50h44v9H18zM65 50h5v9h-5zM73 50h5v9h-5z"/><path d="M66 46c0-8-9-5-9-12s8-6 8-12h5c0 9-8 8-8 12s9 3 9 12z"/>`,
  ),
  'no-fire': forbidden(
    `<path d="M48 20c4 13 18 18 18 35 0 12-8 19-18 19s-18-7-18-19c0-8 5-12 8-18 2 5 4 6 6 7 0-9 0-16 4-24z"/>`,
  ),
  electric: warning('<path d="M52 30 36 56h11l-5 20 19-28H50z"/>'),
  slippery: warning(
    '<circle cx="56" cy="35" r="5"/><path d="M52 41 40 52l-10-2v5l13 3 6-4 4 9-13 10 3 5 17-12-5-18z"/><path d="M24 74h48v4H24z"/>',
  ),
  helmet: ordered(
    '<path d="M22 50c0-16 11-28 26-28s26 12 26 28v4H22z"/><path d="M18 56h60v7H18z"/><path d="M44 18h8v22h-8z" fill="#1f62ad"/><path d="M46 18h4v20h-4z"/>',
  ),
}

/** Whoever learns gains light: from a spark to a sky full of stars. */
const lights = [
  '<path d="M48 30l5 13 13 5-13 5-5 13-5-13-13-5 13-5z" fill="#ffd27a"/>',
  '<path d="M40 46h16v30H40z" fill="#fff3dc"/><path d="M48 18c3 8 8 11 8 18a8 8 0 0 1-16 0c0-7 5-10 8-18z" fill="#ffc04f"/><path d="M47 42h2v6h-2z" fill="#54361a"/>',
  '<path d="M38 20h20v6H38zM38 68h20v6H38z" fill="#ffd27a"/><path d="M34 26h28c10 14 10 28 0 42H34c-10-14-10-28 0-42z" fill="#e8563f"/><path d="M44 26h8c4 14 4 28 0 42h-8c-4-14-4-28 0-42z" fill="#ff8d62"/><path d="M46 74h4v10h-4z" fill="#ffd27a"/>',
  '<path d="M42 38h12l6 40H36z" fill="#fff3dc"/><path d="M39 52h18l1.500 9h-21z" fill="#e8563f"/><path d="M40 24h16v14H40z" fill="#ffc04f"/><path d="M37 24l11-9 11 9z" fill="#e8563f"/><path d="M56 28l24-8v20l-24-5zM40 28l-24-8v20l24-5z" fill="#ffe2a3" opacity=".6"/>',
  '<path d="M60 20a30 30 0 1 0 16 42 25 25 0 0 1-16-42z" fill="#ffd27a"/><path d="M70 24l3 7 7 3-7 3-3 7-3-7-7-3 7-3z" fill="#fff3dc"/>',
  '<path d="M48 14l9 22 24 2-18 16 5 24-20-13-20 13 5-24-18-16 24-2z" fill="#ffc04f"/><path d="M48 26l5 14 15 1-11 10 3 15-12-8z" fill="#ffe2a3"/>',
]

/**
 * The light has to come last, or the dark disc would cover it.
 */
const badge = (light: string): string =>
  `<circle cx="48" cy="48" r="46" fill="#e39a3b"/><circle cx="48" cy="48" r="42" fill="#262c66"/>${light}`

/** A lamp shines on what the game is about. */
const cover = (hue: number, content: string): string => `
<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 320 180" width="320" height="180"><defs><radialGradient id="l"><stop stop-color="#ffd27a" stop-opacity=".75"/><stop offset="1" stop-color="#ffd27a" stop-opacity="0"/></radialGradient></defs>
<rect width="320" height="180" fill="hsl(${hue} 42% 30%)"/><path d="M0 180v-44c60-26 110-20 160-4s100 14 160-16v64z" fill="hsl(${hue} 46% 22%)"/>
<circle cx="160" cy="88" r="100" fill="url(#l)"/><g transform="translate(112 40)">${content}</g></svg>`

/**
 * Up to two characters get size 56 and longer texts 44, so "20" is set larger than "120". The text
 * goes into the markup unescaped; the callers here pass digits.
 */
const said = (text: string): string =>
  `<text x="48" y="66" fill="#fff" font-family="system-ui,sans-serif" font-size="${text.length > 2 ? 44 : 56}" font-weight="700" text-anchor="middle">${text}</text>`

/**
 * The keys are the ids that `createGames` hands to `coverOf`, without the "game-" in front. The
 * content uses the 96 by 96 box of the signs: `cover` moves it by 112 and 40, which puts its
 * middle (48, 48) at (160, 88), the centre of the lamp's glow. The weekly games have no entry, as
 * `drawingIn` works out theirs.
 */
const covers: Record<string, [hue: number, content: string]> = {
  fire: [12, signs.extinguisher!],
  service: [300, lights[2]!],
  aid: [158, signs['first-aid']!],
  signs: [42, signs.slippery!],
  office: [262, lights[4]!],
  floor: [205, signs.helmet!],
  gold: [335, lights[5]!],
  safety: [232, lights[3]!],
  long: [250, said('120')],
  soon: [220, lights[0]!],
}

/**
 * Levels count from 1, so `lights[0]` becomes "level-1". The level settings in the game area build
 * their paths with the same shift.
 */
const drawings: Record<string, string> = {
  ...signs,
  ...Object.fromEntries(lights.map((light, at) => [`level-${at + 1}`, badge(light)])),
}

/**
 * The path has no leading slash. What follows "app/game/" is the `file` that the game area's route
 * passes to `drawingIn`, so a name must not contain a slash.
 */
export const drawingPath = (name: string): string => `app/game/${name}.svg`

/** `file` as in `drawingPath`; nothing where nobody has drawn it. */
export function drawingIn(file: string): string | undefined {
  // "cover-week-12.svg" gives the game "week" and the week "12"; "cover-fire.svg" gives "fire" and
  // no week. Other names don't match and leave `game` empty, which leads on to the signs and
  // badges.
  const [, game = '', week] = /^cover-(\w+?)(?:-(\d+))?\.svg$/.exec(file) ?? []
  // Eighteen degrees a week spread twenty weeks over the whole colour circle: week 5 gets hue 90,
  // week 20 gets 360. The number alone decides this, whatever game name stands before it.
  const [hue, content] = week ? [Number(week) * 18, said(week)] : (covers[game] ?? [])
  // The content is tested and not the hue, since 0 is a valid hue.
  if (content) return cover(hue!, content)
  const drawing = drawings[file.replace(/\.svg$/, '')]
  return (
    drawing &&
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 96 96" width="96" height="96">${drawing}</svg>`
  )
}
