/** Chinese characters in the order of their pinyin, the first one of each letter. */
const letters = 'ABCDEFGHJKLMNOPQRSTWXYZ'
const firstOfLetter = '阿八嚓咑妸发旮哈丌咔垃呣拏噢妑七呥仨他屲夕丫帀'
/** Family names that are read otherwise than the character alone. */
const familyNames: Partial<Record<string, string>> = {
  曾: 'Z',
  单: 'S',
  解: 'X',
  仇: 'Q',
  区: 'O',
  查: 'Z',
  翟: 'Z',
  盖: 'G',
  朴: 'P',
  冼: 'X',
  覃: 'Q',
  乐: 'Y',
}

const order = new Intl.Collator('zh-Hans-u-co-pinyin')

/** The letter under which people look for a name; "#" for what has none. */
export function nameInitial(name: string): string {
  const first = name.trim().charAt(0).toUpperCase()
  if (/[A-Z]/.test(first)) return first
  if (!/\p{Script=Han}/u.test(first)) return '#'
  const later = [...firstOfLetter].findIndex((character) => order.compare(first, character) < 0)
  return familyNames[first] ?? letters.charAt((later < 0 ? letters.length : later) - 1)
}

/** People under the letters of their names, both in order; names without a letter come last. */
export function byInitial<Row>(rows: Row[], nameOf: (row: Row) => string): [letter: string, rows: Row[]][] {
  const groups = new Map<string, Row[]>()
  for (const row of rows) {
    const letter = nameInitial(nameOf(row))
    groups.set(letter, [...(groups.get(letter) ?? []), row])
  }
  for (const group of groups.values()) group.sort((one, other) => order.compare(nameOf(one), nameOf(other)))
  const rank = (letter: string): string => (letter === '#' ? '~' : letter)
  return [...groups].sort(([one], [other]) => (rank(one) < rank(other) ? -1 : 1))
}
