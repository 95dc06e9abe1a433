/*
 * Holds the four certificate templates and draws their paper as SVG. A template carries text as
 * HTML with numbered places such as {1}, which stay unfilled here, while drawCertificate makes the
 * frame, heading and printed lines beneath it. The two meet only by position: paddings and margins
 * in the HTML have to agree with the coordinates in the drawing, so a change to one needs a change
 * to the other.
 */
import type { CertificateTemplate } from '@/api/record/cert'

type Template = Omit<CertificateTemplate, 'cover'> & { id: string; type: number; ink: string; accent: string }

/**
 * The text of a certificate, written for a picture that is 375 px wide. What stands on a printed line has to stay there.
 */
const upright = (words: string, giver: string, date: string, number: string, until: string): string => `
<div style="padding: 134px 44px 0;">
  <p style="margin: 0; font-size: 26px; line-height: 44px; font-weight: 600; text-align: center;">{0}</p>
  <p style="margin: 26px 0 0; font-size: 15px; line-height: 28px; text-indent: 30px;">${words}</p>
  <p style="margin: 34px 0 0; font-size: 14px; line-height: 24px; text-align: right;">${giver}</p>
  <p style="margin: 0; font-size: 14px; line-height: 24px; text-align: right;">${date}</p>
  <p style="margin: 72px 0 0; padding-left: 62px; font-size: 12px; line-height: 22px;">${number}</p>
  <p style="margin: 0; padding-left: 62px; font-size: 12px; line-height: 22px;">${until}</p>
</div>`

/**
 * Fits the lines of styleType 2. The text column starts at 40 + 112 = 152, where those lines
 * start, and the name ends at 140 + 40 = 180, just above the line at 182. The margin of 66 also
 * brings the words below the floated picture. With two lines of words, the number stands between
 * 442 and 464, on the line at 462.
 */
const withPicture = (words: string, giver: string, date: string, number: string, until: string): string => `
<div style="padding: 140px 40px 0;">
  <div class="left-section" style="float: left; width: 92px; height: 100px;"><img src="" width="92" height="92"></div>
  <div style="margin-left: 112px;">
    <p style="margin: 0; font-size: 24px; line-height: 40px; font-weight: 600;">{0}</p>
    <p style="margin: 6px 0 0; font-size: 13px; line-height: 22px;">{8}</p>
  </div>
  <p style="margin: 66px 0 0; font-size: 15px; line-height: 28px; text-indent: 30px;">${words}</p>
  <p style="margin: 20px 0 0; font-size: 14px; line-height: 24px; text-align: right;">${giver}<br>${date}</p>
  <p style="margin: 44px 0 0; padding-left: 62px; font-size: 12px; line-height: 22px;">${number}</p>
  <p style="margin: 0; padding-left: 62px; font-size: 12px; line-height: 22px;">${until}</p>
</div>`

/**
 * styleType has to match the layout function, 1 for `upright` and 2 for `withPicture`, because the
 * drawing chooses its lines by it. The places aren't numbered alike: the exam template has the
 * result in {2}, which moves the giver to {3}, the date to {4} to {6} and the number to {7}.
 */
export const templates: Template[] = [
  {
    id: 'course',
    type: 1,
    name: '结业证书',
    styleType: 1,
    ink: '#1d4f7c',
    accent: '#c79a4b',
    htmlCode: upright(
      '于 {3} 年 {4} 月 {5} 日完成课程《{1}》的全部学习内容，成绩合格，特发此证。',
      '{2}',
      '{3} 年 {4} 月 {5} 日',
      '{6}',
      '{7}',
    ),
  },
  {
    id: 'path',
    type: 2,
    name: '专题学习证书',
    styleType: 2,
    ink: '#1c6b5d',
    accent: '#d0a055',
    htmlCode: withPicture(
      '已学完专题《{1}》的全部内容，特此证明。',
      '{2}',
      '{3} 年 {4} 月 {5} 日',
      '{6}',
      '{7}',
    ),
  },
  {
    id: 'class',
    type: 3,
    name: '培训证书',
    styleType: 1,
    ink: '#574694',
    accent: '#c79a4b',
    htmlCode: upright(
      '参加培训班《{1}》，完成全部课程与考核，准予结业，特发此证。',
      '{2}',
      '{3} 年 {4} 月 {5} 日',
      '{6}',
      '{7}',
    ),
  },
  {
    id: '4',
    type: 4,
    name: '考试合格证书',
    styleType: 2,
    ink: '#8a4b2a',
    accent: '#cf9d52',
    htmlCode: withPicture(
      '参加《{1}》考试，成绩{2}，特发此证。',
      '{3}',
      '{4} 年 {5} 月 {6} 日',
      '{7}',
      '{10}',
    ),
  },
]

/**
 * A whole attribute, put into text elements as it is. The font names take single quotes because
 * the attribute itself uses double ones.
 */
const serif = `font-family="'Songti SC','Noto Serif CJK SC','Noto Serif SC',STSong,serif"`

/** The paper: a frame, the heading, lines to write on and a seal. With an `owner`, it is finished. */
export function drawCertificate({ name, ink, accent, styleType }: Template, owner?: string): string {
  // Drawn for the top left only; the transforms below mirror it into the other three corners, for
  // instance x to 375 - x for the right.
  const corner = `<path d="M22 62V34a12 12 0 0 1 12-12h28M30 62V44a14 14 0 0 1 14-14h18" fill="none" stroke="${accent}" stroke-width="1.6"/><circle cx="38" cy="38" r="2.6" fill="${accent}"/>`
  // `to` is the x where the line ends, not its length, as H takes an absolute position.
  const line = (x: number, y: number, to: number): string => `<path d="M${x} ${y}H${to}"/>`
  const lines = styleType === 2 ? line(152, 182, 335) + line(152, 210, 335) : line(90, 180, 285)
  // The wording is fixed for one class, so an owner only makes sense with the class template. Its
  // name at y 168 sits above that template's line at 180.
  const finished = `<g text-anchor="middle" fill="#1f2329" ${serif}><text x="187" y="168" font-size="26" font-weight="600">${owner}</text>
<text x="187" y="236" font-size="16">参加第一次带团队（秋季班）</text><text x="187" y="266" font-size="16">完成全部课程与考核，准予结业</text></g>`
  // The lines start at 106, which is the 44 of padding plus the 62 of indent in `upright`, so the
  // number and the date below it begin where their lines do.
  const toFill = `<g stroke="${ink}" stroke-width=".8" opacity=".45">${line(106, 462, 250)}${line(106, 484, 250)}</g>
<g font-size="12" fill="${ink}"><text x="44" y="458">证书编号</text><text x="44" y="480">有效期至</text></g>`
  // Coordinates are those of the 375 px text, shown at four times the size. A heading of more than
  // four characters gets smaller type and tighter spacing: 专题学习证书 has six and takes 30, 结业证书 has
  // four and takes 36.
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 375 530" width="1500" height="2120">
<defs><linearGradient id="paper" x2=".6" y2="1"><stop stop-color="#fffdf8"/><stop offset="1" stop-color="#f8f1e2"/></linearGradient>
<pattern id="net" width="26" height="26" patternUnits="userSpaceOnUse"><path d="M0 13c6.500-13 19.500-13 26 0-6.500 13-19.500 13-26 0z" fill="none" stroke="${ink}" stroke-width=".5"/></pattern></defs>
<path d="M0 0h375v530H0z" fill="url(#paper)"/><path d="M40 40h295v450H40z" fill="url(#net)" opacity=".07"/>
<rect x="11" y="11" width="353" height="508" fill="none" stroke="${ink}" stroke-width="5"/>
<rect x="17.500" y="17.500" width="340" height="495" fill="none" stroke="${accent}"/>
<g>${corner}</g><g transform="matrix(-1 0 0 1 375 0)">${corner}</g><g transform="matrix(1 0 0 -1 0 530)">${corner}</g><g transform="rotate(180 187.500 265)">${corner}</g>
<text x="187.500" y="92" font-size="${name.length > 4 ? 30 : 36}" font-weight="700" letter-spacing="${name.length > 4 ? 3 : 8}" text-anchor="middle" fill="${ink}" ${serif}>${name}</text>
<path d="M127 112h46M202 112h46" stroke="${accent}"/><path d="m187.500 106 6 6-6 6-6-6z" fill="${accent}"/>
<g stroke="${ink}" stroke-width=".8" opacity=".45">${lines}</g>
<g transform="translate(286 372) rotate(-12)" opacity=".55" fill="none" stroke="#c8372d"><circle r="35" stroke-width="2.500"/><circle r="30.500" stroke-width=".8"/>
<path d="m0-12 3.500 8h8.500L5.200 1.300 8 10 0 4.800-8 10l2.800-8.700L-12-4h8.500z" fill="#c8372d" stroke="none"/></g>
${owner ? finished : toFill}</svg>`
}
