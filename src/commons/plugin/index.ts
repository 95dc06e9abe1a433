/** What a call hands to the phone's native side, and who hears the answer. */
export type PluginCall = {
  /** The same for both platforms, unless one of them has values of its own. */
  params?: unknown
  androidParams?: unknown
  iosParams?: unknown
  done?: (answer: never) => void
  androidSuc?: (answer: never) => void
  iosSuc?: (answer: never) => void
  failed?: (answer: never) => void
  androidFailed?: (answer: never) => void
  iosFailed?: (answer: never) => void
}

export function startPlugin(_action: string, _call?: PluginCall): unknown {
  return undefined
}
