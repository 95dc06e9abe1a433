import { errorCodeStrings } from '@/commons/errorCode'
import type { Verdict } from '@/commons/failure'
import { componentsStrings as texts } from '@/components/i18n'

export type StatusPictureKind = 'empty' | 'failed' | 'forbidden' | 'offline'

/** What stands in place of a list or an object. */
export type StatusName =
  | 'loading'
  | 'loadingDetail'
  | 'loadingGif'
  | 'loadingOld'
  | 'notDatas'
  | 'notDatas-notText'
  | 'notDatas-ask'
  | 'notLoad'
  | 'notSelectTips'
  | 'notSearchDatas'
  | 'loadError'
  | 'notFound'
  | 'forbidden'
  | 'noPower'
  | 'noResources'
  | 'refused'
  | 'notWifi'
  | 'taskNull'

/** What stands where the platform has refused, and will refuse again. */
export const verdictStatus: Record<Verdict, StatusName> = {
  gone: 'noResources',
  forbidden: 'forbidden',
  refused: 'refused',
}

type Note = { picture?: StatusPictureKind; text: string; canReload?: boolean }

/** What the learner reads and sees; nothing for the states in which something is still to come. */
export function statusNote(status: string, errorCode?: string | number): Note | undefined {
  const notes: Partial<Record<string, Note>> = {
    notDatas: { picture: 'empty', text: texts.componentsStatusComponentsNoContent },
    'notDatas-notText': { picture: 'empty', text: '' },
    'notDatas-ask': { picture: 'empty', text: texts.componentsStatusComponentsAskNoContent },
    notLoad: { picture: 'empty', text: texts.componentsStatusComponentsNoDownContent },
    notSelectTips: { picture: 'empty', text: texts.componentsStatusComponentsAskNoTopic },
    notSearchDatas: { picture: 'empty', text: texts.componentsStatusComponentsNoSearch },
    loadError: { picture: 'failed', text: texts.componentsStatusComponentsLoadError, canReload: true },
    notFound: { picture: 'empty', text: refusalText(errorCode) },
    forbidden: { picture: 'forbidden', text: errorCodeStrings.forbidden },
    noPower: { picture: 'forbidden', text: texts.componentsStatusComponentsNoPower },
    noResources: { picture: 'forbidden', text: texts.componentsStatusComponentsNoResources },
    refused: { picture: 'forbidden', text: errorCodeStrings.refused },
    notWifi: { picture: 'offline', text: texts.componentsStatusComponentsNoWifi, canReload: true },
    taskNull: { text: texts.componentsStatusComponentsTaskEnd },
  }
  return notes[status]
}

function refusalText(errorCode: string | number = ''): string {
  const refusals: Partial<Record<string, string>> = errorCodeStrings
  return refusals[errorCode] ?? texts.componentsStatusComponentsLoadError
}
