import { isAndroid } from '../env'
import { errorCodeStrings } from '../errorCode'
import { loadAnew } from '../loadAnew'
import { root } from '../root'
import { showToast } from '../toast'
import { callOn, type Call, type PluginCall } from './call'
import { downloadActions } from './downloadActions'
import { generalActions } from './generalActions'
import { mediaActions } from './mediaActions'
import { pushActions } from './pushActions'
import type { CodedRow, Row, Way } from './row'
import { callObject, exec, hasShell, type AndroidService, type IosObject, type ShareClients } from './shell'
import { isAnsweredByWeb, type WebAction } from './webActions'

export type { PluginCall } from './call'
export { hasShell, phoneShell } from './shell'

/** Everything that the phone does for the app. */
const actions = { ...generalActions, ...mediaActions, ...pushActions, ...downloadActions }

export type PluginAction = keyof typeof actions

/** A few actions answer at once; the others answer through the callbacks. */
type AnswerOf<Action extends PluginAction> = (typeof actions)[Action] extends {
  both: (call: never) => infer Answer
}
  ? Answer | undefined
  : void

/**
 * Asks the phone for something. Without a native shell around the page, the web page does what a learner waits
 * for, and the rest does nothing.
 */
export function startPlugin<Action extends PluginAction>(action: Action, call?: PluginCall): AnswerOf<Action>
export function startPlugin(action: PluginAction, given: PluginCall = {}): unknown {
  if (!hasShell()) {
    root.loaded = false
    if (isAnsweredByWeb(action, given)) void askWebPage(action, given)
    return undefined
  }
  // A firm's own modules are not checked by our compiler.
  const row: Row | CodedRow | undefined = actions[action]
  if (!row) return console.warn(`->${action}<- plugin method is not exist`)

  const call = callOn(isAndroid ? 'android' : 'ios', given)
  return 'commands' in row ? runCommand(row, call) : run(row, call, given)
}

async function askWebPage(action: WebAction, given: PluginCall): Promise<void> {
  const { href } = location
  const web = await import('./webAnswers').catch(console.error)
  if (web) return web.answerByWeb(action, given)
  if (await loadAnew(() => location.href === href)) return
  callOn(isAndroid ? 'android' : 'ios', given).failed()
  showToast(errorCodeStrings.network)
}

/** Another firm's app on the phone, to share with or to sign in by; null where there is none. */
export function shareClient<Name extends keyof ShareClients>(name: Name): ShareClients[Name] | null {
  return (startPlugin('getSocialShareItem', { params: name }) ?? null) as ShareClients[Name] | null
}

function runCommand({ commands }: CodedRow, call: Call<unknown>): unknown {
  const code = Array.isArray(call.params) ? Number(call.params.pop()) : NaN
  const command = commands[code]
  return command && run(command, call)
}

function run(row: Row, call: Call<unknown>, given: PluginCall = {}): unknown {
  const way = row.both ?? (isAndroid ? row.android : row.ios)
  if (!way) return undefined
  if (row.sameForBoth && callOn('android', given).params !== callOn('ios', given).params) return null

  const isDeaf = row.ignoresFailures === true || (isAndroid && row.ignoresFailures === 'android')
  const heard = isDeaf ? { ...call, failed: () => undefined } : call
  try {
    return go(way, heard)
  } catch (error) {
    if (!row.dispensable) throw error
    console.warn(row.dispensable, error)
    heard.failed()
  }
}

function go(way: Way, call: Call<unknown>): unknown {
  if (typeof way === 'function') return way(call as Call)
  const [target, paramsFrom = asList] = typeof way === 'string' ? [way] : way
  const [owner = '', method = ''] = target.split('.')
  const params = paramsFrom(call.params as never)
  return isAndroid
    ? exec(owner as AndroidService, method, params, call.done, call.failed)
    : callObject(owner as IosObject, method, params, call.done, call.failed)
}

function asList(params: unknown): unknown[] {
  if (Array.isArray(params)) return params
  return params == null ? [] : [params]
}
