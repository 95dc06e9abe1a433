/**
 * Pictures of goods: each thing is drawn once, in the colours that it is sold in. `a` is the colour of the thing, `b`
 * a darker one for its parts and folds, `c` a light one that goes with it. They stand in a square of 240.
 */
type Drawing = (a: string, b: string, c: string) => string

/**
 * For labels and highlights, which stay white whatever the palette.
 */
const white = '#fff'
/**
 * Attributes for an open stroke, to be put inside a tag. That tag must not set `fill` or `stroke`
 * again, since an attribute given twice makes the SVG invalid.
 */
const line = (colour: string, width: number): string =>
  `fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"`

/**
 * Each entry returns bare shapes without an svg element, so that they can be placed in any group.
 * SVG paints in the order written, and later shapes cover earlier ones; many joints below are
 * hidden that way, so moving a shape can lay them open. `satisfies` checks the entries but keeps
 * their keys, which `ThingDrawn` needs.
 */
const drawings = {
  /* At the table */
  tumbler: (a, b, c) =>
    `<rect x="78" y="62" width="84" height="158" rx="22" fill="${a}"/><path fill="${b}" d="M78 84h84V52a16 16 0 0 0-16-16H94a16 16 0 0 0-16 16z"/><rect x="98" y="18" width="44" height="22" rx="9" fill="${b}"/><path ${line(white, 8)} opacity=".5" d="M98 106v74"/><circle cx="128" cy="150" r="15" fill="${c}"/>`,
  // The handle comes first and starts at x 162, inside the body that reaches to 170, so the body
  // hides both its ends.
  mug: (a, b, c) =>
    `<path ${line(b, 18)} d="M162 96h14a30 30 0 0 1 0 60h-14"/><path fill="${a}" d="M46 70h124v102a34 34 0 0 1-34 34H80a34 34 0 0 1-34-34z"/><ellipse cx="108" cy="70" rx="62" ry="13" fill="${b}"/><path fill="${c}" d="M108 166c-40-24-34-52-14-52 8 0 12 5 14 10 2-5 6-10 14-10 20 0 26 28-14 52z"/><path ${line(b, 7)} opacity=".4" d="M90 40c-8-10 8-14 0-26M122 40c-8-10 8-14 0-26"/>`,
  // The glass starts at y 40 and the drink, painted over it, at 96, which leaves the upper 56
  // empty. Straw and slice come last to stand in front.
  glass: (a, b, c) =>
    `<path fill="${c}" d="M64 40h112l-14 170H78z"/><path fill="${a}" d="M69 96h102l-9 114H78z"/><circle cx="104" cy="128" r="14" fill="${white}" opacity=".55"/><circle cx="136" cy="160" r="17" fill="${white}" opacity=".4"/><path ${line(b, 9)} d="M132 150 158 14l26 8"/><circle cx="178" cy="62" r="24" fill="${b}"/><circle cx="178" cy="62" r="15" fill="${white}" opacity=".75"/>`,
  // The handle ends at y 88 and its round caps reach 7 further; the body, which begins at 92, and
  // the lid cover them.
  kettle: (a, b, c) =>
    `<path ${line(b, 14)} d="M74 88c0-76 92-76 92 0"/><path fill="${a}" d="M58 92h124l20 100a18 18 0 0 1-18 20H56a18 18 0 0 1-18-20z"/><path fill="${a}" d="M190 128l34-30-8 66-20 8z"/><path fill="${b}" d="M66 92a54 20 0 0 1 108 0z"/><circle cx="120" cy="66" r="9" fill="${b}"/><path ${line(c, 9)} d="M70 128c-6 20-8 34-9 50"/>`,
  // Handle and spout come before the belly, which covers the places where they join it. The leaf's
  // vein has the pot's own colour and so looks cut out.
  teapot: (a, b, c) =>
    `<path ${line(b, 14)} d="M56 122c-44-14-44 58 8 56"/><path fill="${a}" d="M176 160c16-10 14-44 44-54l-8 26c-4 30-20 48-40 52z"/><ellipse cx="118" cy="150" rx="70" ry="58" fill="${a}"/><path fill="${b}" d="M74 102c12-26 76-26 88 0z"/><circle cx="118" cy="74" r="11" fill="${b}"/><path fill="${c}" d="M118 182c-24-12-24-38 0-50 24 12 24 38 0 50z"/><path ${line(a, 5)} d="M118 140v36"/>`,
  // The food reaches down to y 112, 2 below the rim at 110, so that no gap shows between them. The
  // chopsticks lie in front of both.
  bowl: (a, b, c) =>
    `<path fill="${c}" d="M52 112c14-44 42-28 52-44 18-24 50-6 56 14 18 0 26 14 28 30z"/><path fill="${a}" d="M30 110h180c0 56-30 90-62 96v10H92v-10c-32-6-62-40-62-96z"/><path fill="${b}" d="M30 110h180l-2 18H32z"/><path ${line(b, 8)} d="M142 98 210 26M160 100l68-56"/>`,
  // The rim is what the inner circle with its radius of 62 leaves of the outer one with 80. The
  // pan also covers the near end of the handle.
  pan: (a, b, c) =>
    `<rect x="150" y="102" width="88" height="20" rx="10" fill="${b}" transform="rotate(-32 150 112)"/><circle cx="100" cy="140" r="80" fill="${a}"/><circle cx="100" cy="140" r="62" fill="${b}"/><path fill="${white}" d="M66 128c8-28 42-22 54-8 24 0 26 34 6 42-6 18-34 18-42 6-22 2-30-24-18-40z"/><circle cx="98" cy="142" r="17" fill="${c}"/>`,
  // The hole is a white dot and no real opening, so the ground doesn't show through it.
  board: (a, b, c) =>
    `<path fill="${a}" d="M92 64V36a28 28 0 0 1 56 0v28h22a18 18 0 0 1 18 18v118a18 18 0 0 1-18 18H70a18 18 0 0 1-18-18V82a18 18 0 0 1 18-18z"/><circle cx="120" cy="38" r="10" fill="${white}"/><path ${line(b, 5)} opacity=".45" d="M74 96h92M74 190h92"/><path fill="${c}" d="M86 168c-6-34 18-48 34-48s40 14 34 48z"/><path ${line(b, 6)} d="M120 120c0-14 6-20 16-24"/>`,
  // The upper box and the band both end at y 134. The band is wider and painted later, and so
  // hides the box's round lower corners.
  lunchbox: (a, b, c) =>
    `<rect x="34" y="126" width="172" height="78" rx="18" fill="${a}"/><rect x="34" y="72" width="172" height="62" rx="18" fill="${c}"/><rect x="26" y="112" width="188" height="22" rx="11" fill="${b}"/><path ${line(b, 12)} d="M78 72V52a14 14 0 0 1 14-14h56a14 14 0 0 1 14 14v20"/><rect x="104" y="112" width="32" height="40" rx="8" fill="${white}"/>`,
  // The fork is a single path: three prongs of 14 with gaps of 10 between them, from x 58 to 120.
  cutlery: (a, b, c) =>
    `<path fill="${a}" d="M58 20h14v56h10V20h14v56h10V20h14v74c0 18-12 24-20 28v90a12 12 0 0 1-24 0v-90c-8-4-18-10-18-28z"/><ellipse cx="168" cy="62" rx="30" ry="44" fill="${b}"/><rect x="156" y="96" width="24" height="128" rx="12" fill="${b}"/><ellipse cx="168" cy="62" rx="17" ry="30" fill="${c}"/>`,

  /* Things to eat and drink */
  tin: (a, b, c) =>
    `<path fill="${a}" d="M56 70h128v130c0 18-128 18-128 0z"/><path fill="${b}" d="M50 46c0-20 140-20 140 0v30H50z"/><ellipse cx="120" cy="45" rx="70" ry="14" fill="${c}"/><rect x="78" y="98" width="84" height="84" rx="8" fill="${white}"/><path fill="${a}" d="M120 168c-26-14-26-40 0-54 26 14 26 40 0 54z"/><path ${line(white, 4)} d="M120 124v38"/>`,
  // The label is as wide as the jar. It fits because the sides are straight from y 98 to 180,
  // between the round corners; further up or down it would stick out.
  jar: (a, b, c) =>
    `<rect x="58" y="66" width="124" height="146" rx="32" fill="${a}"/><rect x="66" y="30" width="108" height="42" rx="10" fill="${b}"/><rect x="58" y="112" width="124" height="62" fill="${white}"/><path fill="${a}" d="m120 120 20 12v23l-20 12-20-12v-23z"/><path ${line(white, 7)} opacity=".6" d="M76 92c2-8 6-10 12-12"/><circle cx="162" cy="196" r="9" fill="${c}"/>`,
  // The ribbon goes over lid and box, from y 78 down by 134 to 212, where the box ends too. The
  // bow starts at its middle, x 120.
  giftbox: (a, b, c) =>
    `<rect x="36" y="108" width="168" height="104" rx="10" fill="${a}"/><rect x="26" y="78" width="188" height="40" rx="10" fill="${b}"/><path fill="${c}" d="M104 78h32v134h-32z"/><path ${line(c, 14)} d="M120 76C92 76 66 62 78 42s40 6 42 34c2-28 30-54 42-34s-14 34-42 34z"/>`,
  // The steps of the torn foil add up from x 52 to 188, the full width of the bar. Its straight
  // edge at y 128 lies over the wrapper, which starts at 124, so no gap opens between them.
  chocolate: (a, b, c) =>
    `<g transform="rotate(-10 120 120)"><rect x="52" y="24" width="136" height="196" rx="12" fill="${a}"/><path fill="${b}" d="M52 124h136v84a12 12 0 0 1-12 12H64a12 12 0 0 1-12-12z"/><path fill="${c}" d="M52 122 66 110l16 12 16-12 16 12 14-12 16 12 16-12 14 12 14-12v18H52z"/><path ${line(b, 5)} d="M97 30v76M142 30v76M58 68h124"/><rect x="80" y="150" width="80" height="36" rx="6" fill="${white}"/></g>`,
  // The inner ellipse turns about its own centre, 120 134, so it tilts without leaving the middle
  // of the outer one.
  coffee: (a, b, c) =>
    `<path fill="${a}" d="M62 40h116l10 172H52z"/><path fill="${b}" d="M62 40h116l2 26H60z"/><path ${line(white, 4)} opacity=".7" d="M70 53h100"/><ellipse cx="120" cy="134" rx="40" ry="46" fill="${c}"/><ellipse cx="120" cy="134" rx="20" ry="28" fill="${b}" transform="rotate(24 120 134)"/><path ${line(c, 5)} d="M112 110c16 16-2 32 16 48"/>`,

  /* At home */
  towel: (a, b, c) =>
    `<path ${line(b, 12)} d="M30 42h180"/><path fill="${a}" d="M62 34h98v158H62z"/><path fill="${b}" d="M160 34h24v126h-24z"/><path fill="${c}" d="M62 146h98v12H62zM62 166h98v8H62z"/><path ${line(a, 6)} d="M70 194v14M86 194v14M102 194v14M118 194v14M134 194v14M150 194v14"/>`,
  // Each part is tucked behind the next: the spout starts at y 70 behind the neck, and the neck
  // ends at 86 behind the bottle, which begins at 82.
  pump: (a, b, c) =>
    `<path ${line(b, 13)} d="M120 70V36H82"/><rect x="100" y="60" width="40" height="26" rx="6" fill="${b}"/><rect x="62" y="82" width="116" height="134" rx="26" fill="${a}"/><rect x="80" y="116" width="80" height="68" rx="10" fill="${white}"/><path fill="${c}" d="M120 124c18 22 20 28 20 34a20 20 0 0 1-40 0c0-6 2-12 20-34z"/>`,
  // The flame has yellows of its own in every palette. It reaches down to y 74 and so covers the
  // tip of the wick at 72.
  candle: (a, b, c) =>
    `<path fill="${a}" d="M54 96h132v92a26 26 0 0 1-26 26H80a26 26 0 0 1-26-26z"/><ellipse cx="120" cy="96" rx="66" ry="18" fill="${c}"/><path ${line(b, 6)} d="M120 94V72"/><path fill="#ffb02e" d="M120 18c24 26 22 54 0 56-22-2-24-30 0-56z"/><path fill="#fff3c4" d="M120 42c10 12 10 26 0 28-10-2-10-16 0-28z"/><rect x="84" y="132" width="72" height="48" rx="6" fill="${white}"/><path ${line(b, 5)} d="M98 150h44M106 164h28"/>`,
  // The leaves go down as far as y 138 and end behind the rim, which spans 124 to 150. Two of them
  // keep a fixed green, the third takes `c`.
  plant: (a, b, c) =>
    `<path fill="${c}" d="M120 134C62 128 46 86 52 50c44 4 70 34 68 84z"/><path fill="#2fa56f" d="M120 134c-6-60 22-98 66-106 12 50-10 98-66 106z"/><path fill="#57c78f" d="M120 138C98 96 98 52 120 16c24 36 22 82 0 122z"/><path fill="${a}" d="M62 132h116l-14 74a12 12 0 0 1-12 10H88a12 12 0 0 1-12-10z"/><rect x="54" y="124" width="132" height="26" rx="8" fill="${b}"/>`,
  // Both arms run on to x 120, the middle of the stem, which is painted over their ends. Stem and
  // arms are green in every palette.
  cactus: (a, b, c) =>
    `<path ${line('#2fa56f', 30)} d="M78 86v14a18 18 0 0 0 18 18h24M164 62v22a18 18 0 0 1-18 18h-26"/><rect x="96" y="22" width="48" height="126" rx="24" fill="#3dbb81"/><path ${line('#fff', 4)} opacity=".6" d="M112 46v8M128 64v8M112 84v8M128 104v8"/><circle cx="120" cy="22" r="13" fill="${c}"/><path fill="${a}" d="M66 142h108l-12 64a12 12 0 0 1-12 10H90a12 12 0 0 1-12-10z"/><path fill="${b}" d="M71 168h98l-4 20H75z"/>`,
  // The stems go down to y 116, 12 below the mouth of the vase at 104, and the vase hides their
  // ends. The blossoms cover the upper ones.
  vase: (a, b, c) =>
    `<path ${line('#2fa56f', 6)} d="M112 116C108 80 90 66 76 52M122 116V44M130 116c4-30 18-44 34-50"/><circle cx="72" cy="46" r="20" fill="${c}"/><circle cx="122" cy="32" r="23" fill="${b}"/><circle cx="168" cy="60" r="19" fill="${c}"/><g fill="#fff" opacity=".85"><circle cx="72" cy="46" r="7"/><circle cx="122" cy="32" r="8"/><circle cx="168" cy="60" r="7"/></g><path fill="${a}" d="M94 104h54c0 24 32 38 32 72 0 28-22 42-59 42s-59-14-59-42c0-34 32-48 32-72z"/><path ${line(white, 7)} opacity=".45" d="M82 168c2-14 8-22 14-30"/>`,
  // The light lies behind everything else and keeps its pale yellow in every palette. The dot in
  // `c` sits on the bend of the arm, at 150 120.
  lamp: (a, b, c) =>
    `<path fill="#fff0b8" d="m64 96-36 104h112L96 84z"/><path ${line(b, 11)} d="M150 206V120l-46-60"/><path fill="${a}" d="M112 38 46 80c10 26 38 32 62 18s30-40 4-60z"/><circle cx="150" cy="120" r="11" fill="${c}"/><rect x="104" y="200" width="92" height="18" rx="9" fill="${a}"/>`,
  // White stripes at x 80, 120 and 160 take turns with those in `c` at 100 and 140. The button
  // sits on the middle one and so must come last.
  cushion: (a, b, c) =>
    `<path fill="${a}" d="M36 52c26 8 142 8 168 0 12 18 12 118 0 136-26-8-142-8-168 0-12-18-12-118 0-136z"/><path ${line(white, 7)} opacity=".75" d="M80 58v124M120 60v120M160 58v124"/><path ${line(c, 10)} d="M100 60v120M140 60v120"/><circle cx="120" cy="120" r="12" fill="${b}"/>`,
  // Three layers, each 60 high and 50 above the one before, so they overlap by 10. They are
  // painted from the bottom up, as they lie. The band stands out by 10 above and below.
  blanket: (a, b, c) =>
    `<rect x="32" y="146" width="176" height="60" rx="26" fill="${b}"/><rect x="32" y="96" width="176" height="60" rx="26" fill="${a}"/><rect x="32" y="46" width="176" height="60" rx="26" fill="${c}"/><path ${line(white, 6)} opacity=".8" d="M62 66v20M84 66v20M106 66v20M62 116v20M84 116v20M106 116v20M62 166v20M84 166v20M106 166v20"/><rect x="142" y="36" width="28" height="180" rx="5" fill="${white}"/>`,
  // The hands are one line that bends at 120 132, where the dot covers the bend. Feet and bells
  // come before the case, which hides their inner ends.
  alarm: (a, b, c) =>
    `<path ${line(b, 16)} d="m70 196-16 18M170 196l16 18"/><path fill="${b}" d="M42 84a30 30 0 0 1 52-32zM198 84a30 30 0 0 0-52-32z"/><circle cx="120" cy="130" r="82" fill="${a}"/><circle cx="120" cy="130" r="62" fill="${white}"/><path ${line(b, 9)} d="M120 92v40l26 16"/><circle cx="120" cy="132" r="8" fill="${c}"/>`,
  // Four scallops of 49 make up the width of 196, from x 22 to 218. The middle panel runs from 71
  // to 169 and so has to match the inner two.
  umbrella: (a, b, c) =>
    `<path ${line(b, 10)} d="M120 36v154a20 20 0 0 1-40 0"/><path fill="${a}" d="M22 130C24 70 68 34 120 34s96 36 98 96c-14-14-36-14-49 0-14-14-35-14-49 0-14-14-35-14-49 0-13-14-35-14-49 0z"/><path fill="${c}" d="M71 130c0-44 18-82 49-96 31 14 49 52 49 96-14-14-35-14-49 0-14-14-35-14-49 0z"/><path ${line(b, 9)} d="M120 34V20"/>`,
  // The second slipper is the first one moved by 96 and turned the other way. The dots are outside
  // the turned groups, each 54 from the middle at x 120.
  slippers: (a, b, c) =>
    `<g transform="rotate(-8 120 120)"><rect x="34" y="28" width="76" height="184" rx="38" fill="${c}"/><path fill="${a}" d="M26 108c8-56 84-56 92 0v20c-22 16-70 16-92 0z"/></g><g transform="rotate(8 120 120)"><rect x="130" y="28" width="76" height="184" rx="38" fill="${c}"/><path fill="${a}" d="M122 108c8-56 84-56 92 0v20c-22 16-70 16-92 0z"/></g><circle cx="66" cy="106" r="11" fill="${b}"/><circle cx="174" cy="106" r="11" fill="${b}"/>`,
  // The sock behind is painted first. Cuff and stripes belong to the front one, and the cuff is 4
  // wider than the leg on either side.
  socks: (a, b, c) =>
    `<path fill="${b}" d="M128 24h62v104l-54 70a32 32 0 0 1-52-34l44-50z"/><path fill="${a}" d="M70 36h62v104l-54 68a32 32 0 0 1-54-32l46-52z"/><path fill="${white}" d="M66 30h70v22H66z"/><path ${line(c, 10)} d="M74 74h56M74 96h56"/><path fill="${c}" d="M46 152c14 6 28 20 34 40l-8 12a32 32 0 0 1-48-34z"/>`,
  // What is in the box ends at y 96, as does the box's upper edge; the rim from 84 to 110 covers
  // the seam.
  storage: (a, b, c) =>
    `<path fill="${a}" d="M34 96h172l-14 108a12 12 0 0 1-12 10H60a12 12 0 0 1-12-10z"/><path fill="${c}" d="M60 96V56a14 14 0 0 1 14-14h22a14 14 0 0 1 14 14v40zM124 96V68a10 10 0 0 1 10-10h40a10 10 0 0 1 10 10v28z"/><rect x="24" y="84" width="192" height="26" rx="10" fill="${b}"/><rect x="92" y="136" width="56" height="22" rx="11" fill="${white}"/>`,
  // Drawn upright and then turned as a whole by 24 degrees, so parts can be moved along plain
  // axes. The bristles start at x 126, 2 inside the head, which ends at 128.
  brush: (a, b, c) =>
    `<g transform="rotate(24 120 120)"><rect x="100" y="92" width="40" height="132" rx="20" fill="${a}"/><path fill="${white}" d="M108 54h24l4 42h-32z"/><rect x="104" y="8" width="24" height="54" rx="10" fill="${white}"/><path fill="${c}" d="M126 14h20v8h-20zM126 26h20v8h-20zM126 38h20v8h-20z"/><circle cx="120" cy="128" r="9" fill="${b}"/><path ${line(b, 6)} opacity=".5" d="M112 160h16M112 174h16"/></g>`,
  // The tissue ends at y 104, behind the ellipse of the opening, which reaches up to 94; so it
  // seems to come out of the box.
  tissues: (a, b, c) =>
    `<path fill="${white}" d="M78 104c-8-40 18-30 22-64 26 12 12 28 36 24 30-6 34 18 24 40z"/><path ${line(c, 5)} d="M98 96c4-16 2-24 6-34M134 96c4-10 10-12 8-24"/><path fill="${a}" d="M30 106h180v84a16 16 0 0 1-16 16H46a16 16 0 0 1-16-16z"/><ellipse cx="120" cy="106" rx="58" ry="12" fill="${b}"/><path ${line(c, 9)} d="M30 152h180"/>`,
  // The white mount leaves 14 around the picture. The hills start and end on the picture's lower
  // corners, at y 186, and must move along with it.
  frame: (a, b, c) =>
    `<rect x="44" y="22" width="152" height="196" rx="10" fill="${a}"/><rect x="62" y="40" width="116" height="160" fill="${white}"/><path fill="${c}" d="M76 54h88v132H76z"/><circle cx="140" cy="84" r="14" fill="#fff3c4"/><path fill="${b}" d="m76 186 34-60 24 34 12-16 18 24v18z"/>`,
  // The digits on the display are strokes and no text, so they don't depend on a font.
  scale: (a, b, c) =>
    `<rect x="30" y="40" width="180" height="168" rx="30" fill="${a}"/><rect x="78" y="62" width="84" height="42" rx="10" fill="${b}"/><path ${line(white, 7)} d="M98 72v22M112 72h12v10h-12v12h12M140 72v22"/><circle cx="76" cy="156" r="20" fill="${c}"/><circle cx="164" cy="156" r="20" fill="${c}"/>`,

  /* On the way */
  tote: (a, b, c) =>
    `<path ${line(b, 12)} d="M84 92V60a36 36 0 0 1 72 0v32"/><path fill="${a}" d="M44 82h152l12 120a12 12 0 0 1-12 14H44a12 12 0 0 1-12-14z"/><circle cx="120" cy="148" r="34" fill="${c}"/><path ${line(white, 9)} d="m104 148 12 12 22-24"/>`,
  // The side pockets are tucked 8 under the body, which spans x 48 to 192, and therefore come
  // before it.
  backpack: (a, b, c) =>
    `<path ${line(b, 12)} d="M96 44V32a14 14 0 0 1 14-14h20a14 14 0 0 1 14 14v12"/><rect x="26" y="120" width="30" height="70" rx="14" fill="${b}"/><rect x="184" y="120" width="30" height="70" rx="14" fill="${b}"/><path fill="${a}" d="M48 104c0-84 144-84 144 0v90a22 22 0 0 1-22 22H70a22 22 0 0 1-22-22z"/><rect x="68" y="130" width="104" height="66" rx="14" fill="${c}"/><path ${line(b, 7)} d="M68 152h104M120 152v14M84 92h72"/>`,
  // The three seams start from one point, 122 50, and the button comes last to cover it.
  cap: (a, b, c) =>
    `<path fill="${a}" d="M34 148c0-62 38-98 88-98s84 36 84 98z"/><path fill="${b}" d="M28 142c50-12 120-14 190 12 14 14 0 26-16 24-60-16-120-10-160 6-18 4-28-34-14-42z"/><path ${line(b, 5)} opacity=".5" d="M122 50v92M122 50c-30 14-44 48-46 90M122 50c30 14 42 46 44 86"/><circle cx="122" cy="50" r="9" fill="${c}"/>`,
  // The collar follows the curve of the neck between the same ends, x 84 and 156; if one is moved,
  // the other has to go along.
  shirt: (a, b, c) =>
    `<path fill="${a}" d="M84 30 24 66l22 50 24-12v110h100V104l24 12 22-50-60-36c-12 22-60 22-72 0z"/><path ${line(b, 8)} d="M84 30c12 24 60 24 72 0"/><circle cx="120" cy="118" r="24" fill="${c}"/><path ${line(b, 4)} opacity=".4" d="M70 104V86M170 104V86"/>`,
  // The band is as wide as the bottle, x 72 to 168. It fits only between y 94 and 200, where the
  // sides are straight.
  bottle: (a, b, c) =>
    `<path ${line(b, 10)} d="M144 40h18a12 12 0 0 1 12 12v16"/><path fill="${b}" d="M98 22h44v36H98z"/><path fill="${a}" d="M88 54h64l16 40v106a18 18 0 0 1-18 18H90a18 18 0 0 1-18-18V94z"/><path fill="${c}" d="M72 112h96v58H72z"/><path ${line(white, 8)} d="m92 156 20-28 14 16 10-10 14 22"/>`,
  // The upper ends at y 170 and the sole starts at 166, painted over it, so they overlap by 4 and
  // no gap shows.
  shoes: (a, b, c) =>
    `<path fill="${a}" d="M30 78c20 12 42 8 54-12l20 8 54 52c30 8 58 12 58 44H30z"/><path fill="${c}" d="M30 78c20 12 42 8 54-12l20 8c-10 30-36 44-74 40z"/><path fill="${white}" d="M24 166h194v10a18 18 0 0 1-18 18H42a18 18 0 0 1-18-18z"/><path ${line(b, 8)} d="M104 108l20-16M122 124l20-16M140 140l18-14"/><path ${line(b, 6)} d="M26 182h188"/>`,
  // Three triangles stand on the same line, y 200. They go from wide to narrow, as each would hide
  // the next the other way round.
  tent: (a, b, c) =>
    `<path fill="${a}" d="M120 36 226 200H14z"/><path fill="${b}" d="m120 36 28 164H92z"/><path fill="${c}" d="m120 96 24 104H96z"/><path ${line(b, 8)} d="m120 36-10-18M120 36l10-18M14 200l-4 12M226 200l4 12"/>`,
  // The end of the roll is a circle of radius 52, the same as the roll's corner radius and half
  // its height of 104, so their outlines meet exactly.
  mat: (a, b, c) =>
    `<path fill="${c}" d="M118 150h100v52H70z"/><rect x="22" y="54" width="186" height="104" rx="52" fill="${a}"/><circle cx="74" cy="106" r="52" fill="${b}"/><path ${line(white, 7)} d="M74 106a10 10 0 1 1-10 10 22 22 0 1 1 34 6 34 34 0 1 1-12-54"/><path ${line(c, 10)} d="M140 56v100M172 58v96"/>`,
  // The same ellipse is painted twice: in white below the strings, then as a ring over them to
  // hide their ends. The shuttlecock is outside the group and so isn't turned with the racket.
  racket: (a, b, c) =>
    `<g transform="rotate(38 120 120)"><ellipse cx="120" cy="66" rx="48" ry="60" fill="${white}"/><path ${line(c, 3)} d="M90 24v84M105 12v108M120 8v118M135 12v108M150 24v84M76 40h88M74 60h92M74 80h92M82 100h76"/><ellipse cx="120" cy="66" rx="48" ry="60" ${line(a, 11)}/><path ${line(a, 9)} d="M120 126v44"/><rect x="109" y="164" width="22" height="66" rx="10" fill="${b}"/></g><path fill="${white}" d="m46 44 34 8-14 38-32-20z"/><circle cx="74" cy="76" r="14" fill="${c}"/>`,
  // The straight seams are 188 long, twice the radius of 94. The curved ones start at 54 54, about
  // 93 from the middle, and so reach the edge as well.
  ball: (a, b, c) =>
    `<circle cx="120" cy="120" r="94" fill="${a}"/><path ${line(b, 7)} d="M120 26v188M26 120h188M54 54c40 38 40 94 0 132M186 54c-40 38-40 94 0 132"/><path ${line(c, 9)} opacity=".7" d="M62 70c10-12 20-20 34-24"/>`,
  // The bar runs from x 60 to 180 and is hidden for 18 at either end by the inner plates, which
  // are painted after it.
  dumbbell: (a, b, c) =>
    `<g transform="rotate(-24 120 120)"><rect x="60" y="108" width="120" height="24" fill="${c}"/><rect x="42" y="60" width="36" height="120" rx="14" fill="${a}"/><rect x="162" y="60" width="36" height="120" rx="14" fill="${a}"/><rect x="18" y="82" width="26" height="76" rx="12" fill="${b}"/><rect x="196" y="82" width="26" height="76" rx="12" fill="${b}"/></g>`,
  // Before the turn the beam reaches up to y -18, outside the square of 240. The margin that
  // `drawGoods` leaves around a thing makes room for it.
  torch: (a, b, c) =>
    `<g transform="rotate(-38 120 120)"><path fill="#fff0b8" d="M88 76 56-18h128l-32 94z"/><path fill="${b}" d="M80 60h80l-16 50H96z"/><rect x="96" y="104" width="48" height="122" rx="12" fill="${a}"/><rect x="110" y="128" width="20" height="32" rx="10" fill="${c}"/></g>`,

  /* On the desk */
  notebook: (a, b, c) =>
    `<rect x="56" y="24" width="144" height="192" rx="12" fill="${a}"/><path fill="${b}" d="M68 24h20v192H68a12 12 0 0 1-12-12V36a12 12 0 0 1 12-12z"/><rect x="112" y="60" width="66" height="44" rx="6" fill="${white}"/><path ${line(c, 6)} d="M124 76h42M124 90h26"/><path ${line(c, 10)} d="M184 24v192"/>`,
  // Painted from back to front. The front cover ends at y 176 and the pages begin at 180, so a
  // line of 4 in the back's colour shows between them.
  book: (a, b, c) =>
    `<path fill="${b}" d="M48 40a18 18 0 0 1 18-18h128v196H66a18 18 0 0 1-18-18z"/><path fill="${white}" d="M56 192a12 12 0 0 1 12-12h118v28H68a12 12 0 0 1-12-12z"/><path fill="${a}" d="M48 40a18 18 0 0 1 18-18h128v154H66c-8 0-14 4-18 10z"/><circle cx="124" cy="86" r="32" fill="${c}"/><path ${line(white, 8)} d="M94 142h60"/>`,
  // The parts follow each other down the upright pen: cap from y 6 to 72, barrel from 66 to 184,
  // tip down to 230. The cap overlaps the barrel by 6.
  pen: (a, b, c) =>
    `<g transform="rotate(42 120 120)"><rect x="102" y="66" width="36" height="118" fill="${a}"/><path fill="${b}" d="M102 6h36a0 0 0 0 1 0 0v66h-36z"/><path ${line(c, 8)} d="M146 22v52"/><path fill="${c}" d="M102 184h36l-18 46z"/><path ${line(b, 4)} d="M120 200v28"/><path fill="${white}" opacity=".4" d="M110 72h8v112h-8z"/></g>`,
  // The band ends at y 150, behind the cups that begin at 128, so they must be painted after it.
  headphones: (a, b, c) =>
    `<path ${line(a, 18)} d="M44 150v-24a76 76 0 0 1 152 0v24"/><rect x="24" y="128" width="50" height="82" rx="22" fill="${b}"/><rect x="166" y="128" width="50" height="82" rx="22" fill="${b}"/><rect x="58" y="134" width="22" height="70" rx="10" fill="${c}"/><rect x="160" y="134" width="22" height="70" rx="10" fill="${c}"/>`,
  // The cable starts at y 206, 4 above the lower edge of the case, which covers its beginning.
  powerbank: (a, b, c) =>
    `<path ${line(b, 8)} d="M120 206c0 24 70 24 70-8v-60"/><rect x="178" y="108" width="24" height="34" rx="5" fill="${c}"/><rect x="60" y="22" width="112" height="188" rx="24" fill="${a}"/><path fill="${white}" d="m124 66-36 56h26l-8 44 38-58h-26z"/><g fill="${c}"><circle cx="96" cy="188" r="5"/><circle cx="112" cy="188" r="5"/><circle cx="128" cy="188" r="5"/></g>`,
  // The arc of the left button has the radius 60 of the body's corners, and so follows the outline
  // exactly.
  mouse: (a, b, c) =>
    `<rect x="60" y="24" width="120" height="192" rx="60" fill="${a}"/><path fill="${b}" d="M60 104V84a60 60 0 0 1 60-60v80z"/><path ${line(white, 5)} opacity=".7" d="M60 104h120M120 24v80"/><rect x="110" y="50" width="20" height="40" rx="10" fill="${c}"/>`,
  // Each row of keys runs from x 28 to 212 with gaps of 6. If one key gets wider, another in its
  // row has to give way.
  keyboard: (a, b, c) =>
    `<rect x="12" y="66" width="216" height="114" rx="18" fill="${a}"/><g fill="${white}"><rect x="28" y="82" width="22" height="20" rx="5"/><rect x="56" y="82" width="22" height="20" rx="5"/><rect x="84" y="82" width="22" height="20" rx="5"/><rect x="112" y="82" width="22" height="20" rx="5"/><rect x="140" y="82" width="22" height="20" rx="5"/><rect x="28" y="108" width="34" height="20" rx="5"/><rect x="68" y="108" width="22" height="20" rx="5"/><rect x="96" y="108" width="22" height="20" rx="5"/><rect x="124" y="108" width="22" height="20" rx="5"/><rect x="152" y="108" width="22" height="20" rx="5"/></g><rect x="168" y="82" width="44" height="20" rx="5" fill="${c}"/><rect x="180" y="108" width="32" height="20" rx="5" fill="${b}"/><rect x="28" y="134" width="30" height="28" rx="5" fill="${b}"/><rect x="64" y="134" width="110" height="28" rx="5" fill="${white}"/><rect x="180" y="134" width="32" height="28" rx="5" fill="${b}"/>`,
  // The circles of each cone share a centre and go from large to small; otherwise the largest
  // would cover the others.
  speaker: (a, b, c) =>
    `<rect x="48" y="20" width="144" height="200" rx="30" fill="${a}"/><circle cx="120" cy="142" r="52" fill="${b}"/><circle cx="120" cy="142" r="30" fill="${c}"/><circle cx="120" cy="142" r="11" fill="${white}"/><circle cx="120" cy="60" r="20" fill="${b}"/><circle cx="120" cy="60" r="8" fill="${white}"/>`,
  // The ledge comes after the screen and crosses its lower end, so the screen seems to rest in it.
  // It is outside the turned group and stays level.
  stand: (a, b, c) =>
    `<path ${line(b, 16)} d="M120 150v44"/><rect x="56" y="194" width="128" height="20" rx="10" fill="${b}"/><g transform="rotate(-8 120 90)"><rect x="70" y="10" width="100" height="160" rx="18" fill="${a}"/><rect x="80" y="24" width="80" height="126" rx="6" fill="${c}"/><path fill="${white}" d="m108 68 34 20-34 20z"/></g><path fill="${a}" d="M74 160h92v14H74z"/>`,

  /* To stay safe */
  firstaid: (a, b, c) =>
    `<path ${line(b, 14)} d="M84 70V52a16 16 0 0 1 16-16h40a16 16 0 0 1 16 16v18"/><rect x="24" y="68" width="192" height="142" rx="20" fill="${a}"/><path fill="${b}" d="M24 120h192v14H24z"/><circle cx="120" cy="136" r="44" fill="${white}"/><path ${line(c, 17)} d="M120 112v48M96 136h48"/>`,
  // The label is as wide as the cylinder and stays between y 98 and 192, where the sides are
  // straight. The hose is painted first and passes behind.
  extinguisher: (a, b, c) =>
    `<path ${line(b, 10)} d="M128 44c44-8 66 22 60 88"/><path fill="${b}" d="m178 128 24-2 4 34h-34z"/><rect x="66" y="70" width="84" height="150" rx="28" fill="${a}"/><path fill="${b}" d="M94 44h28v30H94z"/><path ${line(b, 11)} d="M76 34h62M108 34v14"/><rect x="66" y="122" width="84" height="46" fill="${white}"/><circle cx="108" cy="145" r="13" fill="${c}"/>`,
  // The brim starts at y 150 and covers the lower edge of the shell at 156.
  helmet: (a, b, c) =>
    `<path fill="${a}" d="M36 156c0-70 36-108 84-108s84 38 84 108z"/><path fill="${b}" d="M102 42a18 18 0 0 1 36 0v78h-36z"/><rect x="16" y="150" width="208" height="26" rx="13" fill="${b}"/><path ${line(c, 9)} d="M64 134c2-26 10-42 22-52"/>`,
  // Hand and thumb are two paths in one colour, and so look like one piece. The hand ends at y
  // 182, behind the cuff that begins at 176.
  gloves: (a, b, c) =>
    `<path fill="${a}" d="M62 120 50 54a13 13 0 0 1 26-4l8 44V32a13 13 0 0 1 26 0v60l4-52a13 13 0 0 1 26 2l-4 56 10-38a12 12 0 0 1 24 6l-16 82-8 34H82z"/><path fill="${a}" d="m74 164-42-36a14 14 0 0 1 18-20l34 24z"/><rect x="74" y="176" width="80" height="42" rx="8" fill="${b}"/><path ${line(c, 7)} d="M84 190h60M84 204h60"/>`,

  /* Vouchers */
  ticket: (a, b, c) =>
    `<g transform="rotate(-12 120 120)"><path fill="${a}" d="M12 66h216v34a20 20 0 0 0 0 40v34H12v-34a20 20 0 0 0 0-40z"/><path stroke="${white}" stroke-width="5" stroke-dasharray="4 10" stroke-linecap="round" d="M164 74v94"/><circle cx="88" cy="120" r="32" fill="${c}"/><path fill="${b}" d="m80 104 26 16-26 16z"/><path ${line(white, 7)} d="M184 104h22M184 120h22M184 136h14"/></g>`,
  // The cards are turned by 8 and -6 degrees about the same point, so that corners of the one
  // behind stay visible.
  card: (a, b, c) =>
    `<g transform="rotate(8 120 120)"><rect x="28" y="40" width="184" height="124" rx="16" fill="${b}"/></g><g transform="rotate(-6 120 120)"><rect x="24" y="66" width="192" height="130" rx="16" fill="${a}"/><path fill="${c}" d="M24 96h192v20H24z"/><path ${line(white, 8)} d="M46 146h70M46 168h40"/><circle cx="182" cy="164" r="15" fill="${white}" opacity=".8"/></g>`,
  // The layers meet without a gap: 130 + 26 = 156, 156 + 22 = 178. A change in one height moves
  // all those below it.
  cake: (a, b, c) =>
    `<path fill="${a}" d="M26 130 200 82c18 6 22 22 18 48z"/><path fill="${white}" d="M26 130h192v26H26z"/><path fill="${c}" d="M26 156h192v22H26z"/><path fill="${white}" d="M26 178h192v16a14 14 0 0 1-14 14H40a14 14 0 0 1-14-14z"/><circle cx="132" cy="76" r="22" fill="${b}"/><path ${line('#2fa56f', 6)} d="M136 56c4-14 12-20 22-22"/>`,
} satisfies Record<string, Drawing>

/**
 * Made from the keys above, so a new drawing can be named at once, and a misspelt name doesn't
 * compile.
 */
export type ThingDrawn = keyof typeof drawings

/** Fresh colours that go together: the thing, its parts, what is light on it, and the ground that it stands on. */
const palettes: [a: string, b: string, c: string, ground: string, glow: string][] = [
  ['#3f8cff', '#1f5fc4', '#ffd166', '#dcebff', '#f3f8ff'],
  ['#ff8a4c', '#d9571c', '#ffe3a3', '#ffe6d6', '#fff6ef'],
  ['#2fbf8a', '#148a60', '#d5f7b5', '#d3f3e4', '#f0fbf6'],
  ['#f4698f', '#c73a64', '#ffe08a', '#ffdfe8', '#fff4f7'],
  ['#7d6bf2', '#4f3fc4', '#a8e6ff', '#e4e0ff', '#f6f4ff'],
  ['#f7bb2f', '#d38a0a', '#ff8f6b', '#fff0c8', '#fffaec'],
  ['#1fb5c4', '#0c7f8f', '#ffc98a', '#d0f1f4', '#effbfc'],
  ['#ef5f54', '#b93329', '#ffd9a0', '#ffdedb', '#fff4f3'],
  ['#4a6fa5', '#2b4570', '#ffb6a3', '#dde6f2', '#f4f7fb'],
]

/**
 * The indexes of the nine palettes. A tenth one needs a 9 here, or it can't be chosen.
 */
export type Colour = 0 | 1 | 2 | 3 | 4 | 5 | 6 | 7 | 8

/** The thing alone, in a square of 240, for larger pictures. */
export function drawThing(thing: ThingDrawn, colour: Colour): string {
  // Ground and glow are left out, since the picture around the thing brings its own.
  const [a, b, c] = palettes[colour]!
  return drawings[thing](a, b, c)
}

/**
 * A whole picture in a square of 400. The thing grows from 240 to 240 * 1.25 = 300; moved by 50
 * and 44, it has 50 free at each side, 44 above and 56 below, where the shadow lies.
 */
export function drawGoods(thing: ThingDrawn, colour: Colour): string {
  const [a, b, c, ground, glow] = palettes[colour]!
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 400 400">
<defs><radialGradient id="ground" cx=".5" cy=".42" r=".75"><stop stop-color="${glow}"/><stop offset="1" stop-color="${ground}"/></radialGradient></defs>
<path fill="url(#ground)" d="M0 0h400v400H0z"/><ellipse cx="200" cy="334" rx="118" ry="14" fill="${b}" opacity=".16"/>
<g transform="translate(50 44) scale(1.25)">${drawings[thing](a, b, c)}</g></svg>`
}

type Banner = { slogan: string; line: string; ground: [string, string]; things: [ThingDrawn, Colour][] }

/**
 * `Partial` makes a lookup by any string possibly `undefined`, so the compiler asks for the check
 * in `drawMallBanner`.
 */
const banners: Partial<Record<string, Banner>> = {
  cup: {
    slogan: '攒积分，换热茶',
    line: '学堂保温杯，800 积分',
    ground: ['#2f7df6', '#6fb6ff'],
    things: [
      ['mug', 1],
      ['tumbler', 5],
    ],
  },
  week: {
    slogan: '新年兑换周',
    line: '任意两件，多送一份茶',
    ground: ['#f2553d', '#ff9a5c'],
    things: [
      ['tin', 2],
      ['giftbox', 6],
    ],
  },
  safe: {
    slogan: '把安心带回家',
    line: '按急救课配齐的急救包',
    ground: ['#12966b', '#4fd09b'],
    things: [
      ['torch', 5],
      ['firstaid', 7],
    ],
  },
}

/** What the mall's home page begins with; nothing for a banner that nobody has drawn. */
export function drawMallBanner(name: string): string | undefined {
  const banner = banners[name]
  if (!banner) return undefined
  // `line` is renamed because the helper that draws strokes has the same name in this module.
  const { slogan, line: words, ground, things } = banner
  // Each thing is further right, higher and larger than the one before: the first at 440 120 with
  // scale 0.62, the second at 532 90 with 0.84, partly over the first. A third would start at 624
  // and be about 254 wide, past the picture's 800.
  const drawn = things.map(([thing, colour], place) => {
    return `<g transform="translate(${440 + place * 92} ${120 - place * 30}) scale(${0.62 + place * 0.22})">${drawThing(thing, colour)}</g>`
  })
  // The things are put in before the texts, so the words would stay on top if the two ever met.
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 800 360">
<defs><linearGradient id="ground" x2="1" y2="1"><stop stop-color="${ground[0]}"/><stop offset="1" stop-color="${ground[1]}"/></linearGradient></defs>
<path fill="url(#ground)" d="M0 0h800v360H0z"/><g fill="#fff"><circle cx="606" cy="186" r="164" opacity=".16"/><circle cx="60" cy="350" r="120" opacity=".09"/></g>
${drawn.join('')}
<g fill="#fff" font-family="system-ui,'PingFang SC','Noto Sans CJK SC',sans-serif"><text x="104" y="166" font-size="40" font-weight="600">${slogan}</text>
<text x="104" y="214" font-size="23" opacity=".95">${words}</text></g></svg>`
}
