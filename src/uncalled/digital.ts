const numerals = '零一二三四五六七八九'
const units = ['', '十', '百', '千', '万', '十', '百', '千', '亿', '十']
/** These stand also after a zero: they belong to the digits before it. */
const ofWholeGroups = [4, 8, 9]

/** A whole number in Chinese numerals, up to ten digits; undefined for what is no number. */
export function arabia_to_chinese(value: number | string): string | undefined {
  const text = String(value).replace(/[, ]/g, '')
  if (Number.isNaN(Number(text))) return undefined
  const digits = [...text.split('.')[0]!]
  if (digits.length > units.length) return ''

  return digits
    .map((digit, index) => {
      const place = digits.length - 1 - index
      const hasUnit = digit !== '0' || ofWholeGroups.includes(place)
      return (numerals[Number(digit)] ?? '') + (hasUnit ? units[place] : '')
    })
    .join('')
    .replace(/零+(?=[万亿])/g, '')
    .replace('亿万', '亿')
    .replace(/零+/g, '零')
    .replace(/^一十/, '十')
    .replace(/零$/, '')
}
