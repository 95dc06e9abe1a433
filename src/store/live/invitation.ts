import { attendeeJoinUrl, type GenseeInfo } from '@/api/live'
import { getQueryStringByUrl, shareAddress } from '@/commons/address/addresses'
import { inPath } from '@/commons/address/inPath'
import { shareClient } from '@/commons/plugin'
import { readJson } from '@/commons/storage'
import { liveTexts } from './liveTexts'
import { sharedLive } from './sharedLive'

export type Invitation = {
  /** For colleagues, who sign in. */
  insiderUrl: string
  /** For everybody else, who need the key. */
  outsideUrl: string
}

/** The links that lead others to a broadcast. */
export function getGenseeJoinUrl(genseeId: string): Invitation {
  const screen = `/activity/gensee-share/${inPath(genseeId)}`
  const page = shareAddress({ page: `/#${screen}`, screen }).replace('/share/', '/wechat/')
  const company = readJson<{ companyId?: string }>('APP_CONFIG_INFO')?.companyId
  const insiderUrl = `${page}?genseeflag=1${company ? `&company_id=${encodeURIComponent(company)}` : ''}`
  return { insiderUrl, outsideUrl: `${insiderUrl}&shareFrom=outside` }
}

/** The links of `getGenseeJoinUrl` with what outsiders need to get in: the place in the live service, and its key. */
export async function getGenseeJoinId(genseeId: string): Promise<Invitation & { attendeeToken?: string }> {
  const invitation = await attendeeJoinUrl(genseeId)
  const [, joinId] = getQueryStringByUrl('id', invitation.attendeeJoinUrl)?.split('_') ?? []
  if (!joinId) throw new Error('The invitation names no place in the live service.')
  const { insiderUrl, outsideUrl } = getGenseeJoinUrl(genseeId)
  return {
    insiderUrl,
    outsideUrl: `${outsideUrl}&joinId=${encodeURIComponent(joinId)}`,
    attendeeToken: invitation.attendeeToken,
  }
}

/** What others read when they are invited: colleagues, and everybody else, who need the key. */
export function packageJoinShareTemplate(
  { insiderUrl, outsideUrl, attendeeToken = '' }: Invitation & { attendeeToken?: string },
  subject: string,
): { innerJoinTemplate: string; outterJoinTemplate: string } {
  return {
    innerJoinTemplate: liveTexts.invitation(subject, insiderUrl),
    outterJoinTemplate: liveTexts.outsideInvitation(subject, outsideUrl, attendeeToken),
  }
}

type Invited = Pick<GenseeInfo, 'id' | 'coverPath' | 'viewPersonExternal'> & { subject: string }

/** What the phone's own sheet needs to invite people to a broadcast: its card, and the words for those inside and outside. */
export async function packageJoinShareInfo(live: Invited): Promise<object> {
  const { id, subject, viewPersonExternal } = live
  const invitation = await (viewPersonExternal ? getGenseeJoinId(id) : getGenseeJoinUrl(id))
  const { title, thumb, businessType, url: webpageUrl } = sharedLive({ ...live, genseeDesc: '' })
  const type = shareClient('WECHAT')?.Type.WEBPAGE
  return {
    id,
    title,
    description: '',
    thumb,
    businessType,
    media: { type, webpageUrl },
    viewPersonExternal,
    ...invitation,
    ...packageJoinShareTemplate(invitation, subject),
  }
}
