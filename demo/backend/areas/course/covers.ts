import { icons } from '@iconify-json/ri'
import { pathOf, type Files } from '../../files.ts'
import type { DemoCourse } from './courses.ts'

/** Covers of the courses: a sign for what the course is about, on the colour of its category. */

const grounds: [category: string, from: string, to: string][] = [
  ['cat-aid', '#d45a4d', '#fc9b83'],
  ['cat-fire', '#ce6f31', '#faad67'],
  ['cat-store', '#7666b2', '#b6a6e3'],
  ['cat-hotline', '#9e5d85', '#d99cc2'],
  ['cat-office', '#4f7a9d', '#93bad5'],
  ['', '#328b75', '#7bc8ac'],
]

const signs: Partial<Record<string, string>> = {
  'fire-safety': 'fire',
  'first-week': 'seedling',
  'customer-talk': 'chat-smile-2',
  'check-handbook': 'shield-check',
  'daily-lessons': 'store-2',
  'moved-files': 'truck',
  'old-system': 'computer',
  'finance-system': 'bill',
  'partner-lecture': 'psychotherapy',
  心肺复苏操作要点: 'heart-pulse',
  'AED 的位置与使用': 'flashlight',
  烫伤与割伤的处理: 'first-aid-kit',
  充电区安全: 'alarm-warning',
  橱窗陈列的三个层次: 'layout-masonry',
  收银差错怎么办: 'money-cny-circle',
  月末盘点流程: 'archive',
  会员日准备清单: 'gift',
  促销价签规范: 'barcode-box',
  退换货政策解读: 'refund-2',
  接听第一通电话: 'phone',
  安抚情绪激动的顾客: 'emotion-happy',
  投诉升级的判断: 'scales-3',
  如何写好一封邮件: 'mail',
  表格里的常用公式: 'table',
  高效会议八条: 'timer-flash',
  第一次带团队: 'team',
  一对一沟通: 'user-voice',
}

export function drawCover({ id, name, categoryId }: DemoCourse): string {
  const [, from, to] = grounds.find(([category]) => categoryId.startsWith(category))!
  return drawSign(signs[id] ?? signs[name] ?? 'book-open', from, to)
}

/** A sign on a coloured ground. On a stage it stands back behind the play button, large and faint. */
function drawSign(sign: string, from: string, to: string): string {
  const { body } = icons.icons[`${sign}-line`]!
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 320 180">
<defs><linearGradient id="ground" x2="1" y2="1"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient></defs>
<path fill="url(#ground)" d="M0 0h320v180H0z"/>
<g fill="#fff" opacity=".08"><circle cx="262" cy="46" r="92"/><circle cx="40" cy="186" r="64"/></g>
<style>@media (min-width: 300px) { #sign { opacity: .3; transform: translate(64px, -6px) scale(8) } }</style>
<g id="sign" color="#fff" transform="translate(124 54) scale(3)">${body}</g></svg>`
}

/** A sign on a coloured ground, as a picture that somebody has uploaded. */
export function signPicture(files: Files, sign: string, from: string, to: string): string {
  const id = `sign-${sign}-${from.slice(1)}`
  const bytes = Buffer.from(drawSign(sign, from, to))
  return pathOf(files.find(id) ?? files.add({ id, name: `${sign}.svg`, type: 'image/svg+xml', bytes }))
}
