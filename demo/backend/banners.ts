/** Pictures of the home pages: a slogan on the left, a drawing on the right, both within what a 16:9 frame shows. */

type Banner = { ground: [string, string]; slogan: Words; line: Words; drawing: string }
/** Chinese, English. */
export type Words = [string, string]

/**
 * These three are pieces of markup, put inside a tag among its other attributes. This one and
 * `stroke` both set `fill`, so a shape may take just one of them: an attribute given twice makes
 * the SVG malformed.
 */
const white = 'fill="#fff"'
/**
 * The family names are in single quotes because the attribute itself is in double ones. An SVG
 * shown as a picture cannot fetch web fonts, so the list names fonts of the system, Chinese ones
 * among them, and ends in a generic family.
 */
const font = `font-family="-apple-system,'PingFang SC','Noto Sans CJK SC','Microsoft YaHei',system-ui,sans-serif"`
/**
 * Sets no width, so each shape that uses it has to give its own `stroke-width`.
 */
const stroke = 'fill="none" stroke="#fff" stroke-linecap="round" stroke-linejoin="round"'

/**
 * The keys are the names in the files' paths, and `drawBanner` matches them with `\w`, so a key
 * with a hyphen would not be found. Texts and drawings go into the markup as they stand; an
 * ampersand or an opening angle bracket in a slogan would have to be an entity. Drawings use the
 * coordinates of the canvas 800 wide. A Chinese slogan starts at 104 and takes about 46 a
 * character, so the eight of `fire` end near 472, left of its drawing at 560.
 */
const banners: Record<string, Banner> = {
  fire: {
    ground: ['#2f6f8f', '#58b4cc'],
    slogan: ['十分钟学会灭火器', 'Fire safety first'],
    line: ['新同事入职三十天内完成', 'For every new colleague'],
    drawing: `<g transform="translate(560 74)">
<rect x="0" y="62" width="84" height="168" rx="30" ${white} opacity=".94"/><rect x="0" y="128" width="84" height="44" fill="#e2604e"/>
<path d="M42 62V34M20 34h56M42 34 68 12" ${stroke} stroke-width="10"/>
<path d="M76 34c46 2 56 34 54 96" ${stroke} stroke-width="9" opacity=".8"/><path d="M122 126h18l8 34h-34z" ${white} opacity=".8"/></g>`,
  },
  live: {
    ground: ['#3b5ba5', '#7da2f1'],
    slogan: ['一线同事讲服务', 'Service, live'],
    line: ['门店服务直播，马上开始', 'Colleagues share tips'],
    drawing: `<g transform="translate(478 76)">
<rect width="196" height="124" rx="16" ${white} opacity=".94"/><path d="m82 36 46 26-46 26z" fill="#3b5ba5"/>
<path d="M58 158h80M98 124v34" ${stroke} stroke-width="10"/>
<circle cx="214" cy="6" r="11" fill="#f0a35e"/><path d="M-26 36c-14 16-14 36 0 52M222 36c14 16 14 36 0 52" ${stroke} stroke-width="8" opacity=".6"/></g>`,
  },
  newcomer: {
    ground: ['#3c7d6d', '#7bc8ac'],
    slogan: ['你好，新同事', 'Hello, newcomer'],
    line: ['三十天，从认识公司到独当一面', 'Thirty days to find your feet'],
    drawing: `<g transform="translate(444 92) scale(.88)">
<path d="M0 208c60-4 52-62 108-66s48-62 112-70" ${stroke} stroke-width="14" stroke-dasharray="2 30" opacity=".85"/>
<circle cx="0" cy="208" r="17" ${white}/><circle cx="108" cy="142" r="17" ${white}/>
<path d="M222 74V-14" ${stroke} stroke-width="9"/><path d="M226-12h62l-16 21 16 21h-62z" fill="#f3c26b"/></g>`,
  },
  standard: {
    ground: ['#7a6a9b', '#bba7e0'],
    slogan: ['好服务有标准', 'Good service'],
    line: ['三十秒问候，先听完再推荐', 'Greet, listen, then suggest'],
    drawing: `<g transform="translate(516 80)">
<path d="M12 74h196v112H12z" ${white} opacity=".94"/><path d="M0 28h220l18 46H-18z" fill="#f0b7a0"/>
<path d="M34 28 28 74M92 28l-2 46M150 28l4 46M198 28l12 46" stroke="#fff" stroke-width="14" opacity=".75"/>
<rect x="36" y="100" width="62" height="86" fill="#7a6a9b" opacity=".75"/><rect x="122" y="100" width="64" height="44" rx="4" fill="#7a6a9b" opacity=".35"/></g>`,
  },
  contest: {
    ground: ['#9a6b3f', '#eaab6c'],
    slogan: ['橱窗陈列大赛', 'Window contest'],
    line: ['晒出你的门店，月底评选', 'Show your shop until month end'],
    drawing: `<g transform="translate(560 64)">
<path d="M20 10h120v62c0 40-26 64-60 64s-60-24-60-64z" ${white} opacity=".94"/>
<path d="M20 28H-14c0 40 12 56 38 60M140 28h34c0 40-12 56-38 60" ${stroke} stroke-width="10" opacity=".85"/>
<path d="M80 136v38M40 190h80" ${stroke} stroke-width="14"/><path d="m80 34 10 20 22 3-16 15 4 22-20-10-20 10 4-22-16-15 22-3z" fill="#e0a34e"/></g>`,
  },
  check: {
    ground: ['#51708a', '#93bad5'],
    slogan: ['安全生产月', 'Safety month'],
    line: ['查一查，身边的隐患', 'Spot the risks around you'],
    drawing: `<g transform="translate(540 58)">
<rect width="150" height="196" rx="14" ${white} opacity=".94"/><rect x="45" y="-14" width="60" height="28" rx="9" fill="#f0b35e"/>
<path d="m26 62 12 12 22-24M26 112l12 12 22-24M26 162l12 12 22-24" fill="none" stroke="#51708a" stroke-width="9" stroke-linecap="round" stroke-linejoin="round"/>
<path d="M80 66h44M80 116h44M80 166h28" stroke="#8facc0" stroke-width="9" stroke-linecap="round"/></g>`,
  },
  sales: {
    ground: ['#a8473f', '#f69179'],
    slogan: ['今天，多听一句', 'Listen longer'],
    line: ['华东门店的真实对话', 'Real talks from our shops'],
    drawing: `<g transform="translate(460 76) scale(.95)">
<path d="M24 0h150a24 24 0 0 1 24 24v60a24 24 0 0 1-24 24H84l-38 34v-34H24A24 24 0 0 1 0 84V24A24 24 0 0 1 24 0z" ${white} opacity=".94"/>
<path d="M38 38h120M38 68h76" stroke="#d58a78" stroke-width="11" stroke-linecap="round"/>
<path d="M146 130h96a20 20 0 0 1 20 20v36a20 20 0 0 1-20 20h-6v28l-32-28h-58a20 20 0 0 1-20-20v-36a20 20 0 0 1 20-20z" fill="#f6d2a8"/></g>`,
  },
  season: {
    ground: ['#8a5a78', '#d99cc2'],
    slogan: ['新春陈列上新', 'Spring windows'],
    line: ['三个层次，一看就懂', 'Three layers, easy to copy'],
    drawing: `<g transform="translate(496 56)">
<path d="M0 196h216M20 130h176M44 64h128" ${stroke} stroke-width="10" opacity=".85"/>
<rect x="24" y="142" width="44" height="49" rx="5" ${white}/><circle cx="108" cy="164" r="25" fill="#f3c9a0"/><path d="m152 191 24-50 24 50z" ${white}/>
<path d="m58 125 20-42 20 42z" fill="#f3c9a0"/><rect x="120" y="84" width="48" height="41" rx="5" ${white}/><circle cx="108" cy="38" r="21" ${white}/></g>`,
  },
  graph: {
    ground: ['#2f6a86', '#6cb6ce'],
    slogan: ['知识图谱', 'Knowledge graph'],
    line: ['学过的，和接下来可以学的', 'What you know, and what comes next'],
    drawing: `<g transform="translate(540 76)">
<path d="M30 40 104 104 190 34M104 104 44 186M104 104l88 70" ${stroke} stroke-width="8" opacity=".8"/>
<circle cx="104" cy="104" r="32" ${white}/><circle cx="30" cy="40" r="20" fill="#f3c26b"/><circle cx="190" cy="34" r="16" ${white} opacity=".9"/>
<circle cx="44" cy="186" r="16" ${white} opacity=".9"/><circle cx="192" cy="174" r="22" fill="#f3c9a0"/></g>`,
  },
  lottery: {
    ground: ['#b5382c', '#dd6242'],
    slogan: ['学习有礼，来抽奖', 'Try your luck'],
    line: ['每人一次免费机会', 'One free draw for everybody'],
    drawing: `<g transform="translate(530 70)">
<rect width="210" height="210" rx="26" fill="#84231c"/><g fill="#fff6e6"><rect x="18" y="18" width="50" height="50" rx="9"/><rect x="80" y="18" width="50" height="50" rx="9"/>
<rect x="142" y="80" width="50" height="50" rx="9"/><rect x="142" y="142" width="50" height="50" rx="9"/><rect x="80" y="142" width="50" height="50" rx="9"/>
<rect x="18" y="142" width="50" height="50" rx="9"/><rect x="18" y="80" width="50" height="50" rx="9"/></g>
<rect x="138" y="14" width="58" height="58" rx="12" fill="#ffcf70"/><circle cx="105" cy="105" r="27" fill="#ffcf70"/></g>`,
  },
  about: {
    ground: ['#2a70c9', '#6caeff'],
    slogan: ['Orvane学堂', 'Orvane Academy'],
    line: ['每天学一点，一起走得更远', 'A little every day'],
    drawing: `<g transform="translate(520 90)">
<path d="M0 28c40-22 76-22 108 4v150c-32-26-68-26-108-4zM216 28c-40-22-76-22-108 4v150c32-26 68-26 108-4z" ${white} opacity=".94"/>
<path d="M24 62c22-8 42-8 60 2M24 94c22-8 42-8 60 2M132 64c18-10 38-10 60-2M132 96c18-10 38-10 60-2" fill="none" stroke="#6fa0dd" stroke-width="9" stroke-linecap="round"/>
<circle cx="108" cy="-18" r="18" fill="#f3c26b"/></g>`,
  },
  bill: {
    ground: ['#6a58a3', '#b29eed'],
    slogan: ['我的学习账单', 'My year of learning'],
    line: ['这一年，每一分钟都算数', 'Every minute counted'],
    drawing: `<g transform="translate(560 60)">
<path d="M0 0h150v226l-25-18-25 18-25-18-25 18-25-18-25 18z" ${white} opacity=".94"/>
<path d="M26 44h98M26 78h60" stroke="#a394cf" stroke-width="11" stroke-linecap="round"/>
<path d="M36 168v-34M74 168v-58M112 168v-46" stroke="#f0a35e" stroke-width="18" stroke-linecap="round"/></g>`,
  },
}

/**
 * `fire` in English gives `app/banners/fire-en.svg`. The suffix has to stay in step with the
 * pattern in `drawBanner`, which reads it back. The path has no slash in front, so it is relative
 * to wherever the caller puts it.
 */
export function bannerPath(name: string, inEnglish: boolean): string {
  return `app/banners/${name}${inEnglish ? '-en' : ''}.svg`
}

/** A banner upright: for the left side of a page of pictures. */
export const tallBannerPath = (name: string): string => `app/banners/${name}-tall.svg`

/** A banner half as high as wide, with words at its very edges. */
export const highBannerPath = (name: string, inEnglish: boolean): string =>
  `app/banners/${name}${inEnglish ? '-en' : ''}-high.svg`

/** An entry's own icon, on a transparent ground. */
export const cupPath = 'app/banners/cup.svg'
/**
 * Kept out of `banners`, since it has no words, no ground and a square canvas of its own.
 */
const cup = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 88 88">
<path d="M25 18H11c0 18 6 26 17 28M63 18h14c0 18-6 26-17 28" fill="none" stroke="#d98f2b" stroke-width="6"/>
<path d="M22 8h44v26c0 16-9 25-22 25S22 50 22 34z" fill="#ffc24d"/><path d="M40 58h8v12h14v10H26V70h14z" fill="#b23a3a"/>
<path d="m44 18 4 9 10 1-7 7 2 10-9-5-9 5 2-10-7-7 10-1z" fill="#fff"/></svg>`

/**
 * Drawn on the high form alone, close to the border. They start at x 24, so a frame that cuts the
 * sides shows it: fitting 800 by 400 into 16:9 leaves about 711 of the width and takes some 44
 * from each side.
 */
const edges: [top: Words, bottom: Words] = [
  ['Orvane | 华东销售部', 'Orvane | East China'],
  ['1月31日前，各门店均可参加', 'Until 31 January, in all shops'],
]

/** `file` as in `bannerPath`; nothing for a banner that nobody has drawn. */
export function drawBanner(file: string): string | undefined {
  // Tested before the pattern, which would accept `cup.svg` too but find no banner of that name.
  // The slash makes the whole file name count, so `up.svg` does not match.
  if (cupPath.endsWith(`/${file}`)) return cup
  // `fire-en-high.svg` gives `fire`, `-en` and `-high`; a suffix that is absent is undefined. The
  // order is fixed, so `fire-high-en.svg` does not match. A failed match gives null, and the empty
  // array then leaves all three undefined.
  const [, name, english, form] = /^(\w+?)(-en)?(-tall|-high)?\.svg$/.exec(file) ?? []
  const banner = banners[name ?? '']
  // Reached both by a file name that does not fit the pattern and by one that fits but has no
  // entry.
  if (!banner) return undefined
  const { ground, slogan, line, drawing } = banner
  // The place in a pair of `Words`: Chinese first, then English.
  const words = english ? 1 : 0
  // The upright form has a canvas of its own, 360 by 520, with the first colour as a flat ground,
  // the Chinese slogan whatever the language, and no second line. The drawing is moved by -450 and
  // 210, so that of `about` goes from 520, 90 to 70, 300. One that starts left of 450, such as
  // `newcomer` at 444, would be cut at the edge.
  if (form === '-tall')
    return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 360 520">
<path fill="${ground[0]}" d="M0 0h360v520H0z"/><circle cx="190" cy="360" r="190" ${white} opacity=".07"/>
<g transform="translate(-450 210)">${drawing}</g>
<text x="36" y="112" ${white} ${font} font-size="40" font-weight="600">${slogan[0]}</text></svg>`
  // The high form adds 20 above and 20 below the plain canvas: it runs from -20 to 380, which
  // makes 800 by 400. Slogan and drawing keep their coordinates in both, and the negative top
  // makes room for the upper edge text at y 12.
  const [top, height] = form === '-high' ? [-20, 400] : [0, 360]
  // Later shapes cover earlier ones, so the ground comes first, then the pale circles, the drawing
  // and the words. The ground has to use the same `top` and `height` as the view box, or a strip
  // would stay transparent. In an SVG shown as a picture the media query measures the picture, not
  // the page: at 260 pixels or less the second line goes and the slogan moves down 20 units. The
  // upright form has returned by now, so a `form` that is set means the high one, which gets the
  // edge texts.
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 ${top} 800 ${height}">
<defs><linearGradient id="ground" x2="1" y2="1"><stop stop-color="${ground[0]}"/><stop offset="1" stop-color="${ground[1]}"/></linearGradient></defs>
<style>@media (max-width: 260px) { .line { display: none } .slogan { transform: translateY(20px) } }</style>
<path fill="url(#ground)" d="M0 ${top}h800v${height}H0z"/>
<g ${white} opacity=".07"><circle cx="640" cy="180" r="210"/><circle cx="90" cy="380" r="150"/></g>
${drawing}
<g ${white} ${font}>
<text class="slogan" x="104" y="168" font-size="${english ? 38 : 46}" font-weight="600">${slogan[words]}</text>
<text class="line" x="104" y="218" font-size="24" opacity=".92">${line[words]}</text>
${form ? `<text x="24" y="12" font-size="22">${edges[0][words]}</text><text x="24" y="366" font-size="20">${edges[1][words]}</text>` : ''}</g></svg>`
}
