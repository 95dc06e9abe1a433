/** The colours that a firm gives the app. */
export type Skin = {
  title: string
  url: string
  themeColor: string
  navBg: string
  navIcon: string
  navSearch: string
  navSearchFont: string
  navFont: string
  newsBg: string
  FooterNavBg: string
  FooterNavBtnBg: string
  FooterNavBtnOnBg: string
  FooterNavFont: string
  FooterNavOnFont: string
  channelColor: string
  personalTopColor: string
}

/**
 * Also the base of `red`, which keeps what it doesn't set itself, such as `navIcon`: a change here
 * can show in both.
 */
const blue: Skin = {
  title: '科技蓝',
  url: 'images/skin/app-skin1.png',
  themeColor: '#2A70C9',
  navBg: '#2A70C9',
  navIcon: '#FFFFFF',
  navSearch: '#2564B4',
  navSearchFont: '#92B1D9',
  navFont: '#FFFFFF',
  newsBg: '#F56B6B',
  FooterNavBg: '#FFFFFF',
  FooterNavBtnBg: '#999999',
  FooterNavBtnOnBg: '#2A70C9',
  FooterNavFont: '#777777',
  FooterNavOnFont: '#2A70C9',
  channelColor: '#2A70C9',
  personalTopColor: '#2A70C9',
}

const red: Skin = {
  ...blue,
  title: '经典红',
  url: 'images/skin/app-skin5.png',
  themeColor: '#CA2532',
  navBg: '#CA2532',
  navSearch: '#D4505B',
  navSearchFont: '#FFFFFF',
  newsBg: '#FFFFFF',
  FooterNavBtnOnBg: '#CA2532',
  FooterNavFont: '#666666',
  FooterNavOnFont: '#CA2532',
  channelColor: '#666666',
  personalTopColor: '#CA2532',
}

/** JSON text of the built-in skin of that number; nothing for a number without one. */
export function initSkin(number: number): string | undefined {
  // Numbers begin at 1: 2 gives `red`, while 0 or 3 finds nothing and undefined is returned.
  const skin = [blue, red][number - 1]
  return skin && JSON.stringify(skin)
}

/** Gives the app the skin's colours: every screen reads them as `--skin-theme-color`, `--skin-nav-bg` ... */
export function dynamicCss(skin: Partial<Skin>): void {
  // The values are written into a style sheet as they stand, so only hex colours, rgb or rgba and
  // single words of plain letters pass. The built-in titles and picture paths drop out here.
  const colours = Object.entries(skin)
    .filter(([, value]) => /^(#[\da-f]{3,8}|rgba?\([\d., %]+\)|[a-z]+)$/i.test(String(value)))
    .map(([name, value]) => {
      const colour = name === 'themeColor' ? readable(value) : value
      // `navSearchFont` becomes `--skin-nav-search-font`. The first letter gets no hyphen, so
      // `FooterNavBg` becomes `--skin-footer-nav-bg`.
      return `--skin-${name.replace(/(?!^)[A-Z]/g, '-$&').toLowerCase()}:${colour}`
    })
  addNewStyle(`:root{${colours.join(';')}}`)
}

/** The colour, made dark enough for words: in it on white, and in white on it. */
export function readable(colour: string): string {
  const hex = /^#([\da-f]{2})([\da-f]{2})([\da-f]{2})$/i.exec(colour)
  if (!hex) return colour
  let parts = hex.slice(1).map((part) => parseInt(part, 16))
  // All three parts shrink by the same 2 %, which keeps their proportions, and stay unrounded
  // until the end. White goes from 255 to about 116 in 39 rounds: `#747474`. The loop ends for
  // every colour, as black reaches 21.
  while (contrastToWhite(parts) < 4.55) parts = parts.map((part) => part * 0.98)
  return `#${parts.map((part) => Math.round(part).toString(16).padStart(2, '0')).join('')}`
}

function contrastToWhite(parts: number[]): number {
  // The contrast ratio of WCAG, from 1 for white to 21 for black. Each part is made linear before
  // the three are weighed.
  const [red, green, blue] = parts.map((part) => {
    const light = part / 255
    return light <= 0.04 ? light / 12.92 : ((light + 0.055) / 1.055) ** 2.4
  })
  return 1.05 / (0.2126 * red! + 0.7152 * green! + 0.0722 * blue! + 0.05)
}

const styleId = 'styles_js'

export function addNewStyle(text: string): void {
  // The new text replaces the old one: otherwise colours that the new skin leaves out would remain
  // from the last.
  deleteStyle()
  const style = document.createElement('style')
  style.id = styleId
  style.textContent = text
  document.head.append(style)
}

export function deleteStyle(): void {
  document.getElementById(styleId)?.remove()
}
