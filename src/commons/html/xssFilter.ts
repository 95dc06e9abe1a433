import createPurifier from 'dompurify'
import { withEmoji } from './emoji'
import { fillMergedCells, writeInLines } from './plainTables'
import { inHtml, inOneLine } from './wordsOf'
import { frameSandbox } from '@/commons/address/frameSandbox'
import { hiddenStep } from '@/commons/address/hiddenStep'

/** Tags that may stay in a text, each with the attributes that may stay on it. */
export type WhiteList = Record<string, readonly string[]>

/** Names among other words, texts of one line or box, what editors and administrators write, and what learners say. */
export type ListName = 'name' | 'msg' | 'content' | 'remark' | 'custom'

const nameTags = 'span strong i font sup sub b em u'.split(' ')
const textTags = [...nameTags, ...'p h1 h2 h3 h4 br div ol dd dt'.split(' ')]
const contentTags = [
  ...textTags,
  ...'img svg table tbody thead tr td a blockquote iframe li ul pre'.split(' '),
]
const contentAttributes = [
  ...'style href alt src width height colspan align valign cellspacing cellpadding border'.split(' '),
  ...'list-type list-style-type list-style-position'.split(' '),
]
/** Questions, notices and hints: formatting, tables and pictures, no frames. */
const usualTags = [
  ...contentTags.filter((tag) => tag !== 'iframe'),
  ...'h5 h6 hr small s del ins code th tfoot caption colgroup col audio video source'.split(' '),
]
const usualAttributes = [...contentAttributes, ...'color face size title rowspan controls'.split(' ')]

const whiteLists = {
  name: allow(nameTags, ['style']),
  msg: allow(textTags, ['style']),
  content: allow(contentTags, contentAttributes),
  // A frame could show a false login page.
  remark: allow(
    contentTags.filter((tag) => tag !== 'iframe'),
    contentAttributes,
  ),
  usual: allow(usualTags, usualAttributes),
}

/**
 * HTML from outside, reduced to what may stand in the page: the only way in for `v-html`. `custom` brings a white
 * list of its own.
 */
export function xssFilter(
  html: string | null | undefined,
  list?: ListName,
  options?: { whiteList: WhiteList },
): string {
  if (list === 'name') return clean(inOneLine(html), whiteLists.name).replace(blanks, ' ').trim()
  if (list === 'msg') return clean(html, whiteLists.msg)
  if (list === 'remark') return cleanOnce(html)
  // An emoji reference looks like a broken character to an HTML parser: it has to be a picture before.
  if (list === 'content') return cleanWithEmoji(html, whiteLists.content)
  return clean(html, (list === 'custom' && options?.whiteList) || whiteLists.usual)
}

const blanks = /(\s|&nbsp;)+/g

/** What people say stands in long lists, which draw it again whenever it comes back into view. */
const cleaned = new Map<string, string>()
const mostKept = 500

function cleanOnce(html: string | null | undefined): string {
  if (!html) return ''
  const known = cleaned.get(html)
  if (known !== undefined) return known
  const text = cleanWithEmoji(inHtml(html), whiteLists.remark)
  if (cleaned.size >= mostKept) cleaned.clear()
  cleaned.set(html, text)
  return text
}

function cleanWithEmoji(html: string | null | undefined, whiteList: WhiteList): string {
  return clean(html && withEmoji(html, emojiTag), { ...whiteList, img: emojiAttributes })
}

const emojiAttributes = [...contentAttributes, 'unicode']

const emojiTag = (name: string, picture: string): string =>
  `<img style="width: 23px;height: 23px;" src="${picture}" unicode="${name}">`

const purifier = createPurifier(window)
let allowed: WhiteList = {}

purifier.addHook('uponSanitizeElement', (element) => {
  if (!(element instanceof HTMLTableElement)) return
  if (!allowed.table) writeInLines(element)
  else if (!allowed.td?.includes('rowspan')) fillMergedCells(element)
})

purifier.addHook('uponSanitizeAttribute', (element, attribute) => {
  if (!allowed[element.nodeName.toLowerCase()]?.includes(attribute.attrName)) attribute.keepAttr = false
})

/** With these a text could lie over the rest of the page, as a false login page, say. */
const placings = ['position', 'transform', 'translate', 'scale', 'rotate', 'zoom', 'offset-path']
/** A name has no box of its own that could hold it back: its letters may look different, and no more. */
const looksOfLetters = /^(color|background-color|font-weight|font-style|text-decoration.*)$/

/** Word processors bring a signature to the right by an indent that is wider than a phone: it would stand outside. */
const indents = ['text-indent', 'margin-left', 'padding-left']

/** In styles, a backslash can stand for any character. */
const writtenOtherwise = /\\(?!")/

/** Other browsers fetch such a picture only once it is in sight, and the lines below it jump down while one reads. */
const loadsAhead = 'scrollMargin' in IntersectionObserver.prototype

/** The pictures of WeChat's articles: a page that says which site it belongs to gets a refusal in their place. */
const keptFromOthers = /^https?:\/\/[^/]+\.qpic\.cn\//

purifier.addHook('afterSanitizeAttributes', (element) => {
  // The app's own classes place and cover things, too.
  element.removeAttribute('class')
  if (element.hasAttribute('unicode')) element.className = 'emoji'
  else if (element.nodeName === 'IMG') {
    // Long texts have more pictures than anybody scrolls to.
    if (loadsAhead) element.setAttribute('loading', 'lazy')
    if (keptFromOthers.test((element as HTMLImageElement).src))
      element.setAttribute('referrerpolicy', 'no-referrer')
  }
  if (element.nodeName === 'IFRAME') {
    const page = element.getAttribute('src') ?? ''
    element.setAttribute(
      'sandbox',
      frameSandbox(page, 'allow-scripts allow-same-origin allow-forms allow-popups'),
    )
  }
  const { src, style } = element as HTMLImageElement
  if (hiddenStep.test(src)) element.removeAttribute('src')
  for (const name of [...(style ?? [])]) {
    // What a variable decides reads empty here: it could be anything.
    const value = style.getPropertyValue(name)
    const isPullingOut = name.startsWith('margin') && /[-(]/.test(value)
    const isTooMuch = allowed === whiteLists.name && !looksOfLetters.test(name)
    const leadsAstray = hiddenStep.test(value) || writtenOtherwise.test(value)
    if (!value || isPullingOut || isTooMuch || leadsAstray || placings.includes(name))
      style.removeProperty(name)
    else if (indents.includes(name) && parseFloat(value) >= 100) style.setProperty(name, `min(${value}, 60%)`)
  }
})

const blocks = 'section article header footer main aside figure figcaption address dl ul li caption'
const struck = 'span style="text-decoration: line-through"'
/** Where a list lacks the first, the second says the same. The words alone would run together, or look valid again. */
const standIns: Record<string, string> = {
  ...Object.fromEntries(blocks.split(' ').map((tag) => [tag, 'div'])),
  ...{ center: 'div style="text-align: center"', h5: 'h4', h6: 'h4', thead: 'tbody', th: 'td' },
  ...{ s: struck, del: struck, strike: struck },
}
const replaceable = new RegExp(`<(/?)(${Object.keys(standIns).join('|')})(?=[\\s/>])`, 'gi')

function withStandIns(html: string, whiteList: WhiteList): string {
  return html.replace(replaceable, (tag, slash: string, name: string) =>
    name.toLowerCase() in whiteList ? tag : `<${slash}${standIns[name.toLowerCase()]}`,
  )
}

function clean(html: string | null | undefined, whiteList: WhiteList): string {
  allowed = whiteList
  return purifier.sanitize(withStandIns(html ?? '', whiteList), {
    ALLOWED_TAGS: Object.keys(whiteList),
    ALLOWED_ATTR: Object.values(whiteList).flat(),
    ALLOW_ARIA_ATTR: false,
    ALLOW_DATA_ATTR: false,
  })
}

function allow(tags: readonly string[], attributes: readonly string[]): WhiteList {
  return Object.fromEntries(tags.map((tag) => [tag, attributes]))
}
