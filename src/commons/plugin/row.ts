import type { Call } from './call'
import type { AndroidService, IosObject } from './shell'

/**
 * One action of the bridge. Most say only what they call: an action of an Android service, a method of an iOS
 * object. A platform that is missing does nothing.
 */
export type Row = {
  android?: Way<`${AndroidService}.${string}`>
  ios?: Way<`${IosObject}.${string}`>
  /** Both platforms offer the same. */
  both?: Special
  /** Runs only when both platforms are told the same. */
  sameForBoth?: true
  /** Failures are nobody's business: on Android, or anywhere. */
  ignoresFailures?: true | 'android'
  /** A shell that can't do this stops nobody: the log tells it in these words, and whoever waits hears of a failure. */
  dispensable?: string
}

/** Many commands under one action: the last element of the parameters is the number of the command. */
export type CodedRow = { commands: Record<number, Row> }

export type Table = Record<string, Row | CodedRow>

/** A target that gets the caller's parameters; or one that gets what a function makes of them; or a special way. */
export type Way<Target extends string = string> = Target | [Target, (params: never) => unknown[]] | Special

type Special = (call: Call) => unknown
