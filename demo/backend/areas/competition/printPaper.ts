/** A page is 300 by 500 points; the text stands in lines of 18 signs. */
const page = { width: 300, height: 500, left: 30, top: 478, bottom: 24 }
const signsOfLine = 18

type Line = { text: string; size: number; gap: number; colour?: string }

/** A paper as a small PDF. Its font isn't in it: every phone that reads Chinese has one. */
export function printPaper(title: string, author: string, text: string): Buffer {
  // Everything becomes one flat list, so the loop below handles title, author and text alike.
  // Twelve signs of 19 points are 228 wide and eighteen of 13 are 234, which both fit to the right
  // of 30. The empty line before a paragraph adds 9 to the usual step of 22.
  const lines: Line[] = [
    ...linesOf(title, 12).map((text) => ({ text, size: 19, gap: 27 })),
    { text: author, size: 10, gap: 20, colour: '0.39 0.42 0.45' },
    ...text
      .split('|')
      .flatMap((paragraph) => [
        { text: '', size: 13, gap: 9 },
        ...linesOf(paragraph, signsOfLine).map((text) => ({ text, size: 13, gap: 22 })),
      ]),
  ]
  const pages: string[] = ['']
  let y = page.top
  for (const { text, size, gap, colour = '0.12 0.14 0.16' } of lines) {
    // Asked before the step down, so a line that doesn't fit moves whole to the next page. From
    // 478, twenty steps of 22 end at 38; one more would be at 16, below 24.
    if (y - gap < page.bottom) {
      pages.push('')
      y = page.top
    }
    y -= gap
    // The font's encoding wants the high byte first, Node writes the low one first: 一 goes from
    // 004e to 4e00. As hex, brackets in the text need no escaping.
    const signs = Buffer.from(text, 'utf16le').swap16().toString('hex')
    pages[pages.length - 1] += `BT /F1 ${size} Tf ${colour} rg ${page.left} ${y} Td <${signs}> Tj ET\n`
  }
  return fileOf(pages)
}

/** No line begins with a sign that ends something. */
function linesOf(text: string, most: number): string[] {
  const lines = ['']
  for (const sign of text) {
    // Counted in code points, as the loop walks. A closing sign still joins a full line, so
    // eighteen signs and a 。 make nineteen.
    const isFull = [...lines[lines.length - 1]!].length >= most
    if (isFull && !/[，。、：；？！”）]/.test(sign)) lines.push('')
    lines[lines.length - 1] += sign
  }
  return lines
}

function fileOf(pages: string[]): Buffer {
  // Objects are numbered by their place in the list below: five fixed ones, then each page
  // followed by its content. Two pages are 6 and 8, their contents 7 and 9.
  const firstPage = 6
  const numbers = pages.map((_, at) => firstPage + at * 2)
  const objects = [
    '<</Type/Catalog/Pages 2 0 R>>',
    `<</Type/Pages/Count ${pages.length}/Kids[${numbers.map((number) => `${number} 0 R`).join(' ')}]>>`,
    '<</Type/Font/Subtype/Type0/BaseFont/STSong-Light/Encoding/UniGB-UCS2-H/DescendantFonts[4 0 R]>>',
    '<</Type/Font/Subtype/CIDFontType0/BaseFont/STSong-Light/CIDSystemInfo<</Registry(Adobe)/Ordering(GB1)/Supplement 2>>/DW 1000/W[1 95 500]/FontDescriptor 5 0 R>>',
    '<</Type/FontDescriptor/FontName/STSong-Light/Flags 6/FontBBox[-25 -254 1000 880]/ItalicAngle 0/Ascent 880/Descent -120/CapHeight 880/StemV 93>>',
    ...pages.flatMap((content, at) => [
      `<</Type/Page/Parent 2 0 R/MediaBox[0 0 ${page.width} ${page.height}]/Resources<</Font<</F1 3 0 R>>>>/Contents ${numbers[at]! + 1} 0 R>>`,
      `<</Length ${content.length}>>\nstream\n${content}endstream`,
    ]),
  ]
  let file = '%PDF-1.4\n'
  // The table needs byte offsets. String lengths serve, because all the text is ASCII; the first
  // object starts at 9, right after the header.
  const places = objects.map((object, at) => {
    const place = file.length
    file += `${at + 1} 0 obj\n${object}\nendobj\n`
    return `${String(place).padStart(10, '0')} 00000 n \n`
  })
  const table = file.length
  file += `xref\n0 ${objects.length + 1}\n0000000000 65535 f \n${places.join('')}`
  file += `trailer\n<</Size ${objects.length + 1}/Root 1 0 R>>\nstartxref\n${table}\n%%EOF\n`
  return Buffer.from(file, 'latin1')
}
