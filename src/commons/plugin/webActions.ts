import type { PluginCall } from './call'

/** What a learner waits for: without a native shell, the web page itself does it as well as it can. */
export const webActions = [
  'appTip',
  'visitUrl',
  'openPDF',
  'openEpub',
  'openMedia',
  'androidOpenMedia',
  'openShortVideo',
  'scanner',
  'voiceAs',
  'faceDetectLogin',
  'faceDetectRegister',
  'saveImageDataToLibrary',
  'saveImageByUrl',
] as const

export type WebAction = (typeof webActions)[number]

export function isAnsweredByWeb(action: string, { params }: PluginCall): action is WebAction {
  // Only phones listen for a wake phrase.
  if (action === 'voiceAs' && String(params) !== 'startAsr') return false
  return (webActions as readonly string[]).includes(action)
}
