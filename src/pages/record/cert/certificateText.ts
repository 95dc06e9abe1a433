import type { Certificate, CertificateDetails, CertificateKind } from '@/api/record/cert'
import { platformDate } from '@/commons/time/platformDate'

const levels = ['不及格', '及格', '良好', '优秀']

type Written = {
  kind: CertificateKind
  certificate: Pick<Certificate, 'name' | 'effectiveTime'>
  details: CertificateDetails
  /** The learner's firm. */
  firm: string
}

/** What stands in the places "{0}", "{1}" ... of a template, as text. Other places have no meaning. */
function valuesOf({ kind, certificate, details, firm }: Written): (string | undefined)[] {
  const [year, month, day] = platformDate(details.issueTime).split('-')
  const until = platformDate(certificate.effectiveTime) || '永久'
  if (kind !== 'exam') {
    const { fullName, className, courseName, organizationName, num, username } = details
    const source = kind === 'class' ? className : courseName
    return [fullName, source, organizationName, year, month, day, num, until, username]
  }
  const { member, exam, scoreLevel, num } = details
  const organization = exam?.organizationName || member?.organization?.name || firm
  const level = levels[scoreLevel ?? -1]
  const { name } = certificate
  return [member?.fullName, name, level, organization, year, month, day, num, member?.name, '{9}', until]
}

/** The text of a template with its places filled. Without anything to write, they stay blank. */
export function writeCertificate(htmlCode: string, written?: Written): string {
  if (!written) return htmlCode.replace(/\{\d+\}/g, '')
  const values = valuesOf(written)
  return (
    htmlCode
      .replace(/\{(\d+)\}/g, (place, index: string) =>
        index in values ? asText(values[Number(index)] ?? '') : place,
      )
      // The lines to write on by hand.
      .replace(/text-decoration:\s*underline;?/g, 'font-size: 0;')
  )
}

function asText(value: string): string {
  return value.replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`)
}

/** The head portrait stands in the left section of the text, on templates that have one. */
export function withPortrait(htmlCode: string, address?: string): string {
  const page = new DOMParser().parseFromString(htmlCode, 'text/html')
  for (const picture of page.querySelectorAll('.left-section img')) {
    if (address) picture.setAttribute('src', address)
    else picture.remove()
  }
  return page.body.innerHTML
}

const usualName = '林晓雯'
const usualSource = '门店服务与沟通技巧入门'

/** Names as long as the template was made for. */
export const usualWords = (kind: CertificateKind): Written => ({
  kind,
  firm: '',
  certificate: { name: usualSource, effectiveTime: 0 },
  details: {
    issueTime: 1,
    num: '2026000000000001',
    fullName: usualName,
    className: usualSource,
    courseName: usualSource,
    organizationName: '人力资源部',
    username: 'xiaowen.lin',
    member: { fullName: usualName, name: 'xiaowen.lin', organization: { name: '人力资源部' } },
    scoreLevel: 1,
  },
})
