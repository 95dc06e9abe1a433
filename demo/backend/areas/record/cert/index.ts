/*
 * Serves members' certificates: lists by type, the templates, the pictures and the details of a
 * single one. No certificate is stored; certificatesOf derives them on each request from the deeds
 * for the things in `awards`, so finishing one of those is enough to earn it. Lists and details
 * both start from that function, which keeps their ids and times in step.
 */
import type {
  Certificate,
  CertificateDetails,
  CertificateKind,
  CertificateTemplate,
  TemplateKind,
} from '@/api/record/cert'
import type { DemoMember } from '../../../company.ts'
import type { Area } from '../../../index.ts'
import { eachAs, oneOf, only, pageOf, type ById, type ByIds, type Paged } from '../../../lists.ts'
import { day, dayOf } from '../../../time.ts'
import { createTitles } from '../../../titles.ts'
import { createPaths } from '../../path/paths.ts'
import { createDeeds, isDone } from '../deeds.ts'
import { drawCertificate, templates } from './templates.ts'

const own = '/api/v1/profile'

/** What members get a certificate for, and its template. */
const awards: [thing: string, templateId: string | undefined][] = [
  ...['fire-safety', 'first-week', 'short-2', 'short-5', 'short-11', 'short-12', 'short-14', 'short-16'].map(
    (id): [string, string] => [id, 'course'],
  ),
  ['subject-newcomer', 'path'],
  ['subject-short-1', 'path'],
  ['class-autumn', 'class'],
  ['class-spring', 'class'],
  // Without a template of their own, the platform's usual one.
  ['exam-safety', undefined],
  ['exam-quiz-11', undefined],
  ['exam-quiz-20', undefined],
]

/** Certificates for what members have finished. */
export const certificates: Area = (app, { company, of, sessions }) => {
  const deeds = of(createDeeds)
  // Path names are tried first, and whatever isn't a path gets its name from the titles.
  const paths = new Map(of(createPaths).map(({ id, name }) => [id, name]))
  const nameOf = (id: string): string => paths.get(id) ?? of(createTitles).of(id)

  function certificatesOf(member: DemoMember): (Certificate & { thing: string })[] {
    // The deed is spread into the award so that isDone and the sort can read its finishStatus and
    // finishedAt. Latest first; a deed without a finishing time counts as 0 and goes last.
    return awards
      .map(([thing, templateId]) => ({ thing, templateId, ...deeds.of(member, thing) }))
      .filter(isDone)
      .sort((one, other) => (other.finishedAt ?? 0) - (one.finishedAt ?? 0))
      .map(({ thing, templateId, finishedAt = 0 }) => ({
        id: `cert-${thing}`,
        thing,
        templateId: templateId as string,
        name: nameOf(thing),
        issueTime: finishedAt,
        effectiveTime: thing === 'fire-safety' ? finishedAt + 365 * day : undefined,
        // Some are finished pictures.
        imgPath: thing === 'class-autumn' ? `app/certificates/${member.id}.svg` : undefined,
      }))
  }

  // The numbers are the `type` of the templates. 0 is falsy and so lets everything through; an
  // award without a template is sorted in as template '4', which puts it in the exam list.
  const lists = { allCert: 0, courseCertlist: 1, subjectCertlist: 2, classCertlist: 3, examCertlist: 4 }
  for (const [path, type] of Object.entries(lists))
    app.get<Paged>(`${own}/${path}`, (request) =>
      eachAs(
        pageOf(
          certificatesOf(sessions.memberOf(request)).filter(
            ({ templateId }) => !type || oneOf(templates, templateId ?? '4').type === type,
          ),
          request.query,
        ),
        ({ thing: _thing, ...certificate }) => certificate,
      ),
    )
  // `ids` is a JSON array in the query: ["course","4"] gives the types 1 and 4. Text that isn't
  // JSON throws here.
  app.get<ByIds>(`${own}/getCerts`, (request): TemplateKind[] =>
    (JSON.parse(request.query.ids) as string[]).map((id) => ({ id, type: oneOf(templates, id).type })),
  )
  app.get<ById>(`${own}/findCertTempById/:id`, (request): CertificateTemplate => {
    const { id, name, htmlCode, styleType } = oneOf(templates, request.params.id)
    return { name, htmlCode, styleType, cover: `app/certificates/${id}.svg` }
  })
  app.get<{ Params: { file: string } }>('/app/certificates/:file', (request, reply) => {
    // The file is named after either a template or a member. A member's id gives the finished
    // class certificate with their name on it, another name is looked up as a template and drawn
    // blank.
    const id = request.params.file.replace('.svg', '')
    const owner = company.members.find((member) => member.id === id)?.fullName
    return reply.type('image/svg+xml').send(drawCertificate(oneOf(templates, owner ? 'class' : id), owner))
  })

  const details = (member: DemoMember, id: string, kind: CertificateKind): CertificateDetails => {
    // Looked up among the member's own certificates, so an id counts only once its thing is done.
    const { thing, issueTime } = oneOf(certificatesOf(member), id)
    const { fullName = '', name, rootOrganization, organization, headPortraitPath } = member
    // A number from the thing's id that comes out the same every time: start at 7, times 31, plus
    // the character code, kept below a million. For 'a' that is 7 * 31 + 97 = 314, and with the
    // day 2024-05-01 `num` becomes 20240501000314.
    const number = [...thing].reduce((sum, sign) => (sum * 31 + sign.charCodeAt(0)) % 1_000_000, 7)
    const common = {
      issueTime: issueTime!,
      num: `${dayOf(issueTime!).replaceAll('-', '')}${String(number).padStart(6, '0')}`,
      headPortrait: headPortraitPath,
    }
    if (kind === 'exam') {
      const exam = { organizationName: rootOrganization.name }
      return {
        ...common,
        member: { fullName, name, organization: only(organization, 'name') },
        exam,
        scoreLevel: 3,
      }
    }
    // The name goes under className or courseName depending on the kind; paths are asked for as
    // 'course' too.
    const source = { [kind === 'class' ? 'className' : 'courseName']: nameOf(thing) }
    return { ...common, organizationName: rootOrganization.name, fullName, username: name, ...source }
  }
  app.get<ById>(`${own}/subjectDetail/:id`, (request) =>
    details(sessions.memberOf(request), request.params.id, 'course'),
  )
  app.get<ById>(`${own}/classcertDeatil/:id`, (request) =>
    details(sessions.memberOf(request), request.params.id, 'class'),
  )
  app.get<{ Querystring: { id: string } }>(`${own}/myCertificateDetail`, (request) =>
    details(sessions.memberOf(request), request.query.id, 'exam'),
  )
}
