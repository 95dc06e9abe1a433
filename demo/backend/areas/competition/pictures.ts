/*
 * Draws the demo's competition pictures as SVG text, from short descriptions instead of image
 * files. `drawScene` hands a `Scene` to the drawer for its kind; that drawer puts shapes together
 * as strings, and `picture` wraps them with the background, shared gradients and a darkened edge.
 * Windows and moments measure by fractions of their shape and take their irregularities from a
 * seeded `chance`, whereas talks and papers have fixed coordinates and need no seed. Since the
 * numbers come from one running sequence, the order of calls to `any` is part of how a picture
 * looks. `drawOfCompetition` finds covers and prize medals by name.
 */
import { drawThing, type Colour, type ThingDrawn } from '../points/mall/drawings.ts'

/** What colleagues hand in looks like a photo: a shop window, a moment of the day, somebody who explains something. */
export type Scene =
  | {
      kind: 'window'
      shape: Shape
      wall: [string, string]
      /**
       * Taken from the keys of `motifs`, so a drawing added there can be used in a scene at once,
       * and a misspelt name doesn't compile.
       */
      motif: keyof typeof motifs
      things: [ThingDrawn, Colour][]
      words?: string
    }
  | Moment
  | { kind: 'talk'; ground: [string, string]; thing: [ThingDrawn, Colour]; words: string; look: number }
  | { kind: 'paper'; ground: [string, string]; words: string; thing: [ThingDrawn, Colour] }

export type Moment = {
  kind: 'moment'
  shape: Shape
  light: keyof typeof lights
  sight: keyof typeof sights
}

/**
 * Width and height in pixels, which are also the units of the drawing. `as const` keeps them as
 * pairs, so that `picture` can take them as a tuple.
 */
const shapes = { wide: [960, 640], upright: [720, 960], square: [800, 800] } as const
type Shape = keyof typeof shapes

const font = `font-family="system-ui,'PingFang SC','Noto Sans CJK SC',sans-serif"`
const round = 'stroke-linecap="round" stroke-linejoin="round"'

/** The same numbers for the same seed: a picture looks alike after each start. */
function chance(seed: number): () => number {
  // The state stays a whole number, and just the returned value is divided. With seed 1 it starts
  // at 7932, becomes 133313124, and the first result is about 0.062. As long as the state isn't 0
  // the results lie strictly between 0 and 1, so `Math.floor(any() * 4)` is a valid index into
  // four entries. A start of 0 would stay 0 for good, which the added 13 prevents for seed 0.
  let state = seed * 7919 + 13
  return () => (state = (state * 16807) % 2147483647) / 2147483647
}

const many = (count: number, draw: (at: number) => string): string =>
  Array.from({ length: count }, (_, at) => draw(at)).join('')

function picture(
  [width, height]: readonly [number, number],
  [from, to]: readonly [string, string],
  body: string,
): string {
  // The order is the layering: ground colours first, then the body, then the darkening over both.
  // Bodies can fill with `url(#glow)` because it is defined here for each picture, used or not.
  // Shapes may run past the frame, as the view box cuts them off; many bodies rely on that and
  // draw a full `height` downwards from the floor.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">
<defs><linearGradient id="ground" x2=".3" y2="1"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient>
<radialGradient id="edge" cx=".5" cy=".45" r=".8"><stop offset=".6" stop-opacity="0"/><stop offset="1" stop-opacity=".34"/></radialGradient>
<radialGradient id="glow"><stop stop-color="#fff3cf" stop-opacity=".95"/><stop offset="1" stop-color="#fff3cf" stop-opacity="0"/></radialGradient></defs>
<path fill="url(#ground)" d="M0 0h${width}v${height}H0z"/>${body}<path fill="url(#edge)" d="M0 0h${width}v${height}H0z"/></svg>`
}

/* Shop windows */

/** What hangs or stands behind the goods, in a space of `width` by `height`. */
const motifs = {
  sun: (width, height) =>
    `<circle cx="${width / 2}" cy="${height * 0.46}" r="${Math.min(width, height) * 0.34}" fill="#fff" opacity=".42"/><circle cx="${width / 2}" cy="${height * 0.46}" r="${Math.min(width, height) * 0.24}" fill="#ffd88a" opacity=".9"/>`,
  leaves: (width, height, any) =>
    many(26, () => {
      // Each leaf takes five numbers: size, tone, x, y and turn. A size of 16 to 42 becomes a
      // scale of about 0.67 to 1.75, and the factor 0.72 keeps leaf centres out of the lowest
      // part.
      const size = 16 + any() * 26
      const tone = ['#d9622b', '#f0a83c', '#b8452a', '#8a9a3f'][Math.floor(any() * 4)]
      return `<path transform="translate(${any() * width} ${any() * height * 0.72}) rotate(${any() * 360}) scale(${size / 24})" fill="${tone}" opacity=".85" d="M0-20C14-12 16 6 0 20-16 6-14-12 0-20z"/>`
    }),
  snow: (width, height, any) =>
    many(
      60,
      () =>
        `<circle cx="${any() * width}" cy="${any() * height * 0.8}" r="${2 + any() * 7}" fill="#fff" opacity="${0.4 + any() * 0.5}"/>`,
    ),
  lanterns: (width, height) =>
    many(5, (at) => {
      const x = (width * (at + 0.5)) / 5
      // One height per lantern; the `!` holds only while this list is as long as the count given
      // to `many`.
      const y = height * [0.2, 0.32, 0.16, 0.34, 0.22][at]!
      return `<path d="M${x} 0V${y}" stroke="#7d2a1b" stroke-width="3"/><ellipse cx="${x}" cy="${y + 34}" rx="44" ry="36" fill="#e2452f"/><path d="M${x - 20} ${y + 2}q-16 32 0 64M${x + 20} ${y + 2}q16 32 0 64M${x} ${y}v68" fill="none" stroke="#f7b267" stroke-width="3" opacity=".8"/><path d="M${x - 14} ${y + 70}h28l-4 34h-20z" fill="#f7b267"/>`
    }),
  arch: (width, height) => {
    // The radius is half the opening, which makes the top a true half circle: 960 wide gives a
    // half of 259.2 and an opening of 518.4. The inner arch has 0.72 of that, hence 1.44 for its
    // full width. Where both lie over each other the white is denser.
    const half = width * 0.27
    const middle = width / 2
    return `<path d="M${middle - half} ${height}V${height * 0.46}a${half} ${half} 0 0 1 ${2 * half} 0V${height}z" fill="#fff" opacity=".5"/><path d="M${middle - half * 0.72} ${height}V${height * 0.48}a${half * 0.72} ${half * 0.72} 0 0 1 ${1.44 * half} 0V${height}z" fill="#fff" opacity=".5"/>`
  },
  // A stripe is half as wide as its step, so stripes and gaps are equal: at 960 wide, 53.3 of
  // every 106.7.
  stripes: (width, height) =>
    many(
      9,
      (at) =>
        `<path d="M${(width * at) / 9} 0h${width / 18}v${height}h-${width / 18}z" fill="#fff" opacity=".32"/>`,
    ),
  clouds: (width, height, any) =>
    many(5, (at) => {
      const x = (width * (at + 0.3)) / 5
      const y = height * (0.12 + any() * 0.34)
      return `<path d="M${x + 30} 0V${y}" stroke="#fff" stroke-width="2" opacity=".7"/><path transform="translate(${x} ${y}) scale(${0.8 + any() * 0.6})" fill="#fff" opacity=".92" d="M14 46a20 20 0 0 1 0-38 26 26 0 0 1 48-4 20 20 0 0 1 10 42z"/>`
    }),
  // The flags hang on the cord because `y` is the cord's own curve. Its ends lie at 0.08 of the
  // height and its control point at 0.3, which gives 0.08 + 0.44 * part * (1 - part), or 0.19 in
  // the middle. Whoever changes the cord has to change this formula as well.
  flags: (width, height) =>
    `<path d="M0 ${height * 0.08}Q${width / 2} ${height * 0.3} ${width} ${height * 0.08}" fill="none" stroke="#fff" stroke-width="4"/>${many(
      11,
      (at) => {
        const part = (at + 0.5) / 11
        const y = height * (0.08 + 0.44 * part * (1 - part))
        return `<path transform="translate(${width * part} ${y})" fill="${['#ef5f54', '#f7bb2f', '#2fbf8a', '#3f8cff'][at % 4]}" d="M-22 0h44L0 48z"/>`
      },
    )}`,
  books: (width, height, any) =>
    many(4, (row) => {
      // The shelf's upper edge, at 0.2, 0.37, 0.54 and 0.71 of the height. Books grow upwards from
      // it, and the board is painted below them.
      const y = height * (0.2 + row * 0.17)
      const backs = many(22, (at) => {
        const tall = 40 + any() * 40
        const tone = ['#c96f4a', '#e8c07d', '#5c7f8c', '#8b5a7a', '#6f8f5f'][Math.floor(any() * 5)]
        return `<path fill="${tone}" opacity=".75" d="M${(width * at) / 22 + 2} ${y}v-${tall}h${width / 22 - 5}v${tall}z"/>`
      })
      return `${backs}<path d="M0 ${y}h${width}v9H0z" fill="#7a5236"/>`
    }),
} satisfies Record<string, (width: number, height: number, any: () => number) => string>

/**
 * Places the things side by side on plinths, then paints from back to front. The plinths take
 * their random numbers before the motif does, so adding a thing at the side also changes leaves,
 * snow, clouds or books behind it.
 */
function drawWindow(
  { shape, wall, motif, things, words }: Extract<Scene, { kind: 'window' }>,
  seed: number,
): string {
  const [width, height] = shapes[shape]
  const any = chance(seed)
  const edge = 34
  const floor = height * 0.8
  // Equal room for each thing between the two sides of the frame: three things at 960 wide get 892
  // / 3, about 297 each.
  const place = (width - 2 * edge) / things.length
  const standing = things.map(([thing, colour], at) => {
    // The middle one is the star; the others stand lower.
    const fromMiddle = Math.abs(at - (things.length - 1) / 2)
    // Limited by the room or by the height, whichever is tighter. In a 960 by 640 window with
    // three things that is 256, so the middle one becomes 286.7 and its neighbours 220.2. With an
    // even count the two nearest the middle are both 0.5 away, and both count as stars.
    const size = Math.min(place * 1.04, height * 0.4) * (fromMiddle < 1 ? 1.12 : 0.86)
    const x = edge + place * (at + 0.5)
    // Fixed for a star, 64 at a height of 640; the others vary between 3% and 8% of the height and
    // alone use up a number.
    const plinth = height * (fromMiddle < 1 ? 0.1 : 0.03 + any() * 0.05)
    const top = floor + 26 - plinth
    // The drawing is treated as a square of 240 units and scaled to `size`. Lifting it by 0.94 of
    // its size, not all of it, lets it sink a little into the plinth's top instead of floating
    // above it.
    return `<path fill="#fff" d="M${x - size * 0.46} ${top}h${size * 0.92}v${plinth + 40}h-${size * 0.92}z"/><path fill="#000" opacity=".09" d="M${x + size * 0.2} ${top}h${size * 0.26}v${plinth + 40}h-${size * 0.26}z"/>
<ellipse cx="${x}" cy="${top}" rx="${size * 0.42}" ry="${size * 0.045}" opacity=".22"/>
<g transform="translate(${x - size / 2} ${top - size * 0.94}) scale(${size / 240})">${drawThing(thing, colour)}</g>`
  })
  const lamps = many(3, (at) => {
    const x = (width * (at + 1)) / 4
    return `<ellipse cx="${x}" cy="${edge + 30}" rx="${width * 0.2}" ry="${height * 0.3}" fill="url(#glow)" opacity=".5"/><path d="M${x - 20} ${edge}h40l-8 24h-24z" fill="#3a3330"/>`
  })
  // A full-width character is about as wide as its font size, so dividing 80% of the width by the
  // length keeps the sign on one line. Six characters at 960 would allow 128 and are held at 58;
  // from 14 on the text shrinks.
  const sign = words
    ? `<text x="${width / 2}" y="${height * 0.2}" ${font} font-size="${Math.min(58, (width * 0.8) / words.length)}" font-weight="700" fill="#fff" text-anchor="middle" stroke="#00000022" stroke-width="6" paint-order="stroke">${words}</text>`
    : ''
  // The motif gets `floor` as its height, so an arch ends where the shelf begins. Glare goes over
  // the goods and the frame comes last, to cover whatever reaches the border. Its stroke is
  // centred on the picture's edge, so half of the 34 shows, and the thin inner line sits at 17,
  // right where it ends.
  return picture(
    [width, height],
    wall,
    `${motifs[motif](width, floor, any)}${lamps}<path d="M0 ${floor}h${width}v${height}H0z" fill="#caa27a"/><path d="M0 ${floor}h${width}v12H0z" fill="#fff" opacity=".35"/>
${standing.join('')}${sign}
<path d="M${width * 0.62} 0h${width * 0.12}L${width * 0.4} ${height}h-${width * 0.12}z" fill="#fff" opacity=".1"/><path d="M${width * 0.78} 0h${width * 0.04}L${width * 0.48} ${height}h-${width * 0.04}z" fill="#fff" opacity=".1"/>
<path d="M0 0h${width}v${height}H0z" fill="none" stroke="#4a3a31" stroke-width="${edge}"/><path d="M${edge / 2} ${edge / 2}h${width - edge}v${height - edge}H${edge / 2}z" fill="none" stroke="#7d6556" stroke-width="5"/>`,
  )
}

/* Moments of a day */

const lights = {
  dawn: ['#fbd3a4', '#7f9cc9'],
  day: ['#a9dcf5', '#f2f7e4'],
  dusk: ['#f38b5b', '#5b4b8a'],
  night: ['#141f42', '#3b4a7d'],
  rain: ['#6f8494', '#b9c6cc'],
} as const

type Draw = (width: number, height: number, any: () => number, isDark: boolean) => string

/** Somebody seen from behind or from the side, `tall` pixels high. */
function person(x: number, foot: number, tall: number, coat: string, hair = '#2d2523'): string {
  // Drawn around x = 0 with the feet at y = 0 and the body going up to nearly -200; dividing by
  // 200 therefore makes `tall` the height in pixels and `foot` the ground line.
  return `<g transform="translate(${x} ${foot}) scale(${tall / 200})"><path d="M-16 0l4-84h24l4 84h-12L0-60-4 0z" fill="#39414f"/><path d="M-30-72c0-50 4-78 30-78s30 28 30 78z" fill="${coat}"/><path d="M-26-132q-18 30-14 62M26-132q18 30 14 62" fill="none" stroke="${coat}" stroke-width="14" ${round}/><circle cy="-172" r="21" fill="#f0c7a3"/><path d="M-22-170c-4-36 48-36 44 0-8-14-34-14-44 0z" fill="${hair}"/></g>`
}

const lit = (isDark: boolean): string => (isDark ? '#ffdf8e' : '#8fa9b8')

/**
 * Seven houses at steps of width / 6.4 starting from -20. At 960 wide the last one runs from 880
 * to 1026, past the right edge, so the row has no open end.
 */
const houses: Draw = (width, height, any, isDark) => {
  const ground = height * 0.78
  return many(7, (at) => {
    const wide = width / 6.4
    const x = at * wide - 20
    const tall = height * (0.24 + any() * 0.34)
    const tone = isDark
      ? ['#202b50', '#283561', '#1b2443'][at % 3]
      : ['#c58f72', '#d9b98f', '#a9838a', '#8fa3a8'][at % 4]
    // Three columns and four rows: pane 7 sits in column 1 and row 2, counted from 0.
    const panes = many(12, (pane) => {
      // By day the limit is 0 and each pane is drawn; at night somewhat more than half are lit.
      // The number is taken in either case.
      const isOn = any() > (isDark ? 0.45 : 0)
      return isOn
        ? `<path fill="${lit(isDark)}" opacity=".85" d="M${x + 16 + (pane % 3) * (wide / 3.3)} ${ground - tall + 26 + Math.floor(pane / 3) * (tall / 4.6)}h${wide / 6}v${tall / 9}h-${wide / 6}z"/>`
        : ''
    })
    return `<path fill="${tone}" d="M${x} ${ground}v-${tall}h${wide - 4}v${tall}z"/>${panes}`
  })
}

/**
 * Later shapes cover earlier ones, so backgrounds come first and people near the end; the rain in
 * `umbrellas` falls over them. That sight passes false to `houses` and so has daytime houses under
 * any light. In `boxes` the index runs along rows of five from the floor up: box 7 is in column 2
 * of the second row.
 */
const sights = {
  /** The first light is on, the street still empty. */
  street: (width, height, any, isDark) => {
    // Has to match the ground line in `houses`, otherwise the row would float above the road or
    // sink into it.
    const ground = height * 0.78
    const middle = width / 2
    return `${houses(width, height, any, isDark)}<path fill="${isDark ? '#1a2038' : '#8d8f96'}" d="M0 ${ground}h${width}v${height}H0z"/>
<ellipse cx="${middle}" cy="${ground + 30}" rx="${width * 0.36}" ry="${height * 0.1}" fill="url(#glow)"/>
<path fill="#5a3b2e" d="M${middle - width * 0.2} ${ground}v-${height * 0.28}h${width * 0.4}v${height * 0.28}z"/><path fill="#ffe6a8" d="M${middle - width * 0.17} ${ground}v-${height * 0.19}h${width * 0.2}v${height * 0.19}zM${middle + width * 0.06} ${ground}v-${height * 0.19}h${width * 0.1}v${height * 0.19}z"/>
<path fill="#d9503f" d="M${middle - width * 0.23} ${ground - height * 0.2}l${width * 0.04}-${height * 0.07}h${width * 0.38}l${width * 0.04} ${height * 0.07}z"/>${person(middle + width * 0.11, ground + 20, height * 0.2, '#2f6f8f')}`
  },
  /** Colleagues on the stairs, one behind the other. */
  stairs: (width, height) =>
    `${many(9, (at) => `<path fill="${at % 2 ? '#f4e6d3' : '#e2cdb2'}" d="M${(width * at) / 11} ${height - (at + 1) * height * 0.075}h${width}v${height * 0.075}h-${width}z"/>`)}
<path d="M0 ${height * 0.66}L${width} ${height * 0.04}" stroke="#8d5f41" stroke-width="16" ${round}/>${many(8, (at) => `<path d="M${(width * (at + 0.5)) / 8} ${height * (0.64 - at * 0.078)}v${height * 0.19}" stroke="#8d5f41" stroke-width="6" opacity=".7"/>`)}
${person(width * 0.3, height * 0.86, height * 0.3, '#d9622b')}${person(width * 0.56, height * 0.68, height * 0.28, '#3c7d6d', '#6b4a33')}${person(width * 0.8, height * 0.5, height * 0.26, '#7666b2')}`,
  /** A tray with two cups, a window behind. */
  tea: (width, height) =>
    `<path fill="#fff" opacity=".55" d="M${width * 0.14} ${height * 0.08}h${width * 0.72}v${height * 0.46}h-${width * 0.72}z"/><path d="M${width / 2} ${height * 0.08}v${height * 0.46}M${width * 0.14} ${height * 0.31}h${width * 0.72}" stroke="#9a7355" stroke-width="12"/><path d="M${width * 0.14} ${height * 0.08}h${width * 0.72}v${height * 0.46}h-${width * 0.72}z" fill="none" stroke="#9a7355" stroke-width="18"/>
<path fill="#b5794d" d="M0 ${height * 0.7}h${width}v${height}H0z"/><path fill="#d49a66" d="M0 ${height * 0.7}h${width}v20H0z"/>
<g transform="translate(${width * 0.06} ${height * 0.4}) scale(${width / 640})">${drawThing('teapot', 6)}</g><g transform="translate(${width * 0.48} ${height * 0.52}) scale(${width / 1050})">${drawThing('mug', 1)}</g><g transform="translate(${width * 0.72} ${height * 0.55}) scale(${width / 1050})">${drawThing('mug', 3)}</g>`,
  /** Umbrellas in front of the door. */
  umbrellas: (width, height, any) =>
    `${houses(width, height, any, false)}<path fill="#5d6b75" d="M0 ${height * 0.78}h${width}v${height}H0z"/>
${many(5, (at) => {
  const x = width * (0.12 + at * 0.19)
  const y = height * (0.62 + (at % 2) * 0.08)
  const tone = ['#ef5f54', '#f7bb2f', '#2fbf8a', '#f4698f', '#3f8cff'][at]
  return `${person(x, y + height * 0.25, height * 0.24, '#39414f')}<path fill="${tone}" d="M${x - width * 0.1} ${y}a${width * 0.1} ${width * 0.1} 0 0 1 ${width * 0.2} 0q-${width * 0.025}-16-${width * 0.05} 0-${width * 0.025}-16-${width * 0.05} 0-${width * 0.025}-16-${width * 0.05} 0-${width * 0.025}-16-${width * 0.05} 0z"/>`
})}
${many(70, () => `<path d="M${any() * width} ${any() * height}l-7 30" stroke="#fff" stroke-width="2" opacity=".4"/>`)}`,
  /** The delivery has come: boxes up to the ceiling, and somebody small before them. */
  boxes: (width, height, any) =>
    `${many(20, (at) => {
      const size = width / 5
      const x = (at % 5) * size
      const y = height * 0.86 - (Math.floor(at / 5) + 1) * size * 0.8
      return `<path fill="${['#d2a273', '#c79161', '#dcb185'][Math.floor(any() * 3)]}" d="M${x + 3} ${y}h${size - 6}v${size * 0.78}h-${size - 6}z"/><path fill="#f1dcb9" d="M${x + size * 0.42} ${y}h${size * 0.16}v${size * 0.3}h-${size * 0.16}z"/>`
    })}<path fill="#7d7f88" d="M0 ${height * 0.86}h${width}v${height}H0z"/>${person(width * 0.62, height * 0.95, height * 0.42, '#2fbf8a')}`,
  /** The hill behind the warehouse, seen in the break. */
  hill: (width, height, _any, isDark) =>
    `<circle cx="${width * 0.72}" cy="${height * 0.26}" r="${width * 0.08}" fill="#fff6d6"/><path fill="${isDark ? '#2b3560' : '#8fb38c'}" d="M0 ${height * 0.62}Q${width * 0.3} ${height * 0.32} ${width * 0.6} ${height * 0.6}T${width} ${height * 0.52}V${height}H0z"/><path fill="${isDark ? '#1c2444' : '#5f9166'}" d="M0 ${height * 0.78}Q${width * 0.4} ${height * 0.56} ${width} ${height * 0.8}V${height}H0z"/>
${person(width * 0.34, height * 0.86, height * 0.2, '#ef5f54')}${person(width * 0.44, height * 0.87, height * 0.19, '#f7bb2f', '#5b3a26')}`,
  /** Keys in the door, the last one goes home. */
  door: (width, height) =>
    `<path fill="#2b2a33" d="M0 0h${width}v${height}H0z" opacity=".5"/><path fill="#5b3b2b" d="M${width * 0.2} ${height * 0.12}h${width * 0.6}v${height * 0.8}h-${width * 0.6}z"/><path fill="#ffd98c" d="M${width * 0.26} ${height * 0.18}h${width * 0.48}v${height * 0.44}h-${width * 0.48}z"/><ellipse cx="${width / 2}" cy="${height * 0.4}" rx="${width * 0.44}" ry="${height * 0.34}" fill="url(#glow)" opacity=".8"/>
<path d="M${width / 2} ${height * 0.18}v${height * 0.44}" stroke="#5b3b2b" stroke-width="12"/><circle cx="${width * 0.73}" cy="${height * 0.68}" r="13" fill="#f3c26b"/><path fill="#3d3a45" d="M0 ${height * 0.92}h${width}v${height}H0z"/>${person(width * 0.4, height * 0.97, height * 0.54, '#4a6fa5')}`,
} satisfies Record<string, Draw>

function drawMoment({ shape, light, sight }: Moment, seed: number): string {
  const [width, height] = shapes[shape]
  const any = chance(seed)
  // Night alone counts as dark; dusk keeps the daytime house colours and has no stars.
  const isDark = light === 'night'
  // Forty stars in the upper half use up 120 numbers before the sight draws its own. They are
  // painted first, so houses and hills cover those that lie behind them.
  const stars = isDark
    ? many(
        40,
        () =>
          `<circle cx="${any() * width}" cy="${any() * height * 0.5}" r="${1 + any() * 2.4}" fill="#fff" opacity=".8"/>`,
      )
    : ''
  return picture([width, height], lights[light], stars + sights[sight](width, height, any, isDark))
}

/* Films and papers */

const coats = ['#2f6f8f', '#d9622b', '#3c7d6d', '#7666b2', '#b8452a']

function drawTalk({ ground, thing, words, look }: Extract<Scene, { kind: 'talk' }>): string {
  // `look` is a whole number from 0 up that settles the whole person. Look 4 gives the fifth coat,
  // the second hair colour and, being even, no long hair. The combinations repeat after 30.
  const coat = coats[look % coats.length]
  const hair = ['#2d2523', '#5b3a26', '#3a3a44'][look % 3]
  // With empty `words` the dark band at the top is left out together with the text.
  return picture(
    [960, 540],
    ground,
    `<circle cx="690" cy="260" r="210" fill="#fff" opacity=".18"/><g transform="translate(560 110) scale(1.2)">${drawThing(...thing)}</g>
<path fill="${coat}" d="M90 540c0-140 60-190 170-190s170 50 170 190z"/><path fill="#f0c7a3" d="M228 300h64v70q-32 34-64 0z"/><ellipse cx="260" cy="230" rx="78" ry="90" fill="#f6d2b0"/><path fill="${hair}" d="M176 236c-18-140 190-140 168 0-8-50-40-64-84-66-44 2-76 16-84 66z"/>${look % 2 ? `<path fill="${hair}" d="M178 210c-24 60-14 130-4 160l26-10c-20-50-18-100-6-140zM342 210c24 60 14 130 4 160l-26-10c20-50 18-100 6-140z"/>` : ''}
<circle cx="232" cy="236" r="7" fill="#3a2b26"/><circle cx="290" cy="236" r="7" fill="#3a2b26"/><path d="M234 272q26 24 54 0" fill="none" stroke="#b5563f" stroke-width="7" ${round}/>
${words && `<path fill="#000" opacity=".36" d="M0 0h960v92H0z"/><text x="480" y="61" fill="#fff" ${font} font-size="42" font-weight="600" text-anchor="middle">${words}</text>`}`,
  )
}

function drawPaper({ ground, words, thing }: Extract<Scene, { kind: 'paper' }>): string {
  // Lines stand 34 apart from 238 to 442, and the seventh is cut short like the end of a
  // paragraph.
  const lines = many(
    7,
    (at) =>
      `<path d="M356 ${238 + at * 34}h${at === 6 ? 130 : 250}" stroke="#d8dce2" stroke-width="10" ${round}/>`,
  )
  // Sheet, shadow, title and lines tilt together in one group, while the thing beside them stays
  // upright. The title has 290 of the sheet's 340 to itself: up to eight characters keep size 36,
  // ten shrink to 29.
  return picture(
    [960, 540],
    ground,
    `<g transform="rotate(-4 480 300)"><path fill="#000" opacity=".16" d="M322 76h340v520H322z"/><path fill="#fffdf8" d="M310 62h340v520H310z"/><text x="480" y="190" fill="#3a3f47" ${font} font-size="${Math.min(36, 290 / words.length)}" font-weight="700" text-anchor="middle">${words}</text><path d="M440 212h80" stroke="#ef8a4c" stroke-width="6"/>${lines}</g>
<g transform="translate(660 260) scale(1.05)">${drawThing(...thing)}</g>`,
  )
}

export function drawScene(scene: Scene, seed: number): string {
  // Each early return narrows the type, which leaves talk and paper for the last line. A new kind
  // without a branch of its own would not compile there.
  if (scene.kind === 'window') return drawWindow(scene, seed)
  if (scene.kind === 'moment') return drawMoment(scene, seed)
  return scene.kind === 'talk' ? drawTalk(scene) : drawPaper(scene)
}

/* What belongs to the competitions themselves */

const covers: Record<string, Scene> = {
  'contest-window': {
    kind: 'window',
    shape: 'wide',
    wall: ['#ffb36b', '#e8635a'],
    motif: 'sun',
    things: [
      ['tote', 0],
      ['shirt', 5],
      ['vase', 3],
    ],
  },
  'contest-lessons': {
    kind: 'talk',
    ground: ['#7d6bf2', '#c9c0ff'],
    thing: ['alarm', 5],
    words: '',
    look: 0,
  },
  'contest-stories': { kind: 'paper', ground: ['#ffd3c2', '#e98b74'], words: '那一天', thing: ['pen', 4] },
  'contest-safety': {
    kind: 'window',
    shape: 'wide',
    wall: ['#f7bb2f', '#f08a3c'],
    motif: 'stripes',
    things: [
      ['firstaid', 7],
      ['helmet', 0],
      ['extinguisher', 7],
    ],
  },
  'contest-photos': { kind: 'moment', shape: 'wide', light: 'dawn', sight: 'hill' },
  'contest-leaders': { kind: 'paper', ground: ['#9cc4e8', '#4a76ad'], words: '案例', thing: ['notebook', 3] },
  'contest-uniforms': {
    kind: 'window',
    shape: 'wide',
    wall: ['#6fc7b0', '#d6efe2'],
    motif: 'arch',
    things: [
      ['cap', 4],
      ['shirt', 4],
      ['shoes', 4],
    ],
  },
  'window-hint': {
    kind: 'window',
    shape: 'wide',
    wall: ['#8ea3bd', '#d3dde8'],
    motif: 'arch',
    things: [
      ['cactus', 2],
      ['shoes', 1],
      ['cactus', 2],
    ],
    words: '主角只有一个',
  },
}

/**
 * The light tone serves both as the lower background colour and as the medal's inner disc; the
 * dark one colours ribbons, rim and sign.
 */
const prizes: Record<string, [light: string, dark: string, sign: string]> = {
  gold: ['#ffd766', '#e09a12', '1'],
  silver: ['#e4ebf2', '#9aa9ba', '2'],
  bronze: ['#f0b58a', '#b8703c', '3'],
  heart: ['#ff9eb3', '#e0476c', '♥'],
}

/** By the name of its file; nothing for what nobody has drawn. */
export function drawOfCompetition(name: string): string | undefined {
  // 'prize-gold' becomes 'gold' and finds its colours. A name that isn't a prize falls back to the
  // empty list, which leaves `light` undefined and leads on to the covers.
  const [light, dark, sign] = prizes[name.replace('prize-', '')] ?? []
  // The length of the name serves as the seed, 14 for 'contest-window', so a cover comes out the
  // same on each call. An unknown name gives undefined before `drawScene` is reached.
  if (!light) return covers[name] && drawScene(covers[name], name.length)
  // The ribbons come before the circles, so that the medal hides their lower ends.
  return picture(
    [480, 480],
    ['#fffaf0', light],
    `<path d="M180 40h50l36 150h-52zM300 40h-50l-36 150h52z" fill="${dark}" opacity=".75"/><circle cx="240" cy="290" r="128" fill="${dark}"/><circle cx="240" cy="290" r="104" fill="${light}"/>
<text x="240" y="338" ${font} font-size="132" font-weight="700" fill="${dark}" text-anchor="middle">${sign}</text>`,
  )
}
