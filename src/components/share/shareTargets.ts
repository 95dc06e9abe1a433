import { countShare, type ShareCount } from '@/api/shares'
import { pcDefaultCover } from '@/commons/address/addresses'
import { isAndroid } from '@/commons/env'
import { beginningOf } from '@/commons/filters'
import { wordsOf } from '@/commons/html/wordsOf'
import { openScreen } from '@/commons/navigation/screens'
import { shareClient } from '@/commons/plugin'
import { componentsStrings } from '../i18n'

/**
 * What a screen shares: 1 course, 2 subject, 3 knowledge item, 4 live broadcast, 6 survey, 7 the app; of the
 * community 8 discussion, 9 question, 10 article, 11 post or study bill.
 */
export type SharedKind = 1 | 2 | 3 | 4 | 5 | 6 | 7 | 8 | 9 | 10 | 11

export type ShareMessage = {
  title: string
  /** May hold HTML. */
  description?: string
  /** An absolute address, or a path of the app's own pictures. */
  thumb: string
  id?: string
  businessType: SharedKind
  /** The address that opens for whoever receives it. */
  url: string
}

/** A post that the community's composer opens with. */
export type SharedPost = {
  shareTitle: string
  content: string
  defaultCoverImg: string
  shareObjectId?: string
  /** Of the post, by what it is about. */
  shareType?: number
  businessType: SharedKind
}

/** The firm's wordings, by what they are for. */
export type ShareTemplates = Partial<Record<'bar' | 'weibo', string>>

export type ShareTarget = 'pengyouquan' | 'weixin' | 'qzone' | 'xinlang' | 'knowladge' | 'copy'

const longestTitle = 30
const longestDescription = 100

/** Ready to travel: cut to what the receiving apps show, with the kind in front of the title. */
export function toTravel(message: ShareMessage): ShareMessage {
  const kind = componentsStrings.componentsShare.shareType[message.businessType]
  return {
    ...message,
    title: kind + cut(message.title, longestTitle),
    description: cut(wordsOf(message.description), longestDescription),
    thumb: /^https?:\/\//i.test(message.thumb) ? message.thumb : pcDefaultCover(message.thumb),
  }
}

function cut(text: string, longest: number): string {
  return text.length > longest ? `${beginningOf(text, longest)}...` : text
}

/** Rejects with the text that tells which app is missing on the phone. */
export async function shareToWeChat(message: ShareMessage, scene: 'SESSION' | 'TIMELINE'): Promise<void> {
  const client = shareClient('WECHAT')
  if (!client) throw new MissingClient(componentsStrings.componentsShareWeixinError)
  count(message, scene === 'SESSION' ? 4 : 3)
  const isInstalled = await new Promise((done) => client.isInstalled(done, () => done(false)))
  if (!isInstalled) throw new MissingClient(componentsStrings.componentsShareWeixinError)
  const { url: webpageUrl, ...rest } = toTravel(message)
  // The phone's side reads all of these fields.
  const usual = { mediaTagName: '', messageExt: '', messageAction: '' }
  const media = { type: client.Type.WEBPAGE, webpageUrl }
  const shared = { scene: client.Scene[scene], message: { ...usual, ...rest, media } }
  await new Promise((done, failed) => client.share(shared, done, failed))
}

export async function shareToQQ(message: ShareMessage): Promise<void> {
  const client = shareClient('QQ')
  if (!client) throw new MissingClient(componentsStrings.componentsShareQQError)
  count(message, 0)
  await installed(client, componentsStrings.componentsShareQQError)
  const { title, url, thumb: image } = toTravel(message)
  const news = {
    client: client.ClientType.QQ,
    scene: client.Scene.QQZone,
    url,
    title,
    description: '',
    image,
  }
  await new Promise((done, failed) => client.shareNews(done, failed, news))
}

/** Its post says what the firm's template says; without one, the title. */
export async function shareToWeibo(message: ShareMessage, template?: string): Promise<void> {
  const client = shareClient('WEIBO')
  if (!client) throw new MissingClient(componentsStrings.componentsShareWeiBoError)
  count(message, 1)
  await installed(client, componentsStrings.componentsShareWeiBoError)
  const { title, url, thumb: image } = toTravel(message)
  const description = template || title
  const post = { url, image, title: isAndroid ? title : description, description }
  await new Promise((done, failed) => client.shareToWeibo(done, failed, post))
}

/** What kind of post the community makes of a shared object. */
const postTypes: Partial<Record<SharedKind, number>> = { 1: 1, 2: 8, 3: 3, 4: 9, 6: 5 }

/** Opens the composer with a post about the object. It counts when it is published. */
export async function shareInCommunity(message: ShareMessage, template = ''): Promise<void> {
  const { title: shareTitle, thumb: defaultCoverImg, id, businessType } = toTravel(message)
  const shared: SharedPost = {
    shareTitle,
    content: template,
    defaultCoverImg,
    shareObjectId: id,
    shareType: postTypes[businessType],
    businessType,
  }
  await openScreen('writeArticl', { handleFlag: 'new', typeFlag: 'share', shared })
}

export class MissingClient extends Error {}

function installed(
  client: { checkClientInstalled: (installed: () => void, missing: () => void) => void },
  missingText: string,
): Promise<void> {
  return new Promise((done, failed) =>
    client.checkClientInstalled(done, () => failed(new MissingClient(missingText))),
  )
}

/** Courses, subjects and surveys count how often they are shared; learners may get points for it. */
function count({ businessType, id }: ShareMessage, target: ShareCount['target']): void {
  if (id) countShare({ businessType, id, target }).catch(console.warn)
}
