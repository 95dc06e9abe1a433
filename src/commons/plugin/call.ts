import type { Listener } from './shell'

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

/** The side of a call that one platform sees. */
export type Call<Params = never> = { params: Params; done: Listener; failed: Listener }

export function callOn(platform: 'android' | 'ios', call: PluginCall): Call<unknown> {
  const [params, done, failed] =
    platform === 'android'
      ? [call.androidParams, call.androidSuc, call.androidFailed]
      : [call.iosParams, call.iosSuc, call.iosFailed]
  return {
    params: params ?? call.params ?? null,
    done: guarded(done ?? call.done),
    failed: guarded(failed ?? call.failed),
  }
}

/** A caller's mistake with an answer must not reach the native side. */
function guarded(listener: ((answer: never) => void) | undefined): Listener {
  return (answer) => {
    try {
      listener?.(answer as never)
    } catch (error) {
      console.error('插件问题:', error)
    }
  }
}
