/**
 * What an exam offers a learner now, as a number that every exam screen knows: `getUserStatusOfExam` finds it, and
 * `entryPrompt` has the words.
 */
export const entryStatuses = {
  /** No time and no sign-up stand before it. */
  unconditional: 0,
  signUpOpen: 1,
  signUpAwaitsApproval: 2,
  signedUp: 3,
  notBegun: 4,
  mayStart: 5,
  retakeOrDetails: 6,
  details: 7,
  detailsLater: 8,
  /** No rule gives it. */
  detailsAfterDeadline: 9,
  signUpNotOpen: 10,
  certified: 11,
  withdrawn: 12,
  over: 13,
  underWay: 14,
  signUpClosed: 15,
  /** The last attempt is still being marked, and its page says so. */
  retakeWhileMarked: 16,
  beingMarked: 17,
  resetBeforeAny: 18,
  withdrawnWithDetails: 19,
  retake: 20,
  withoutRecord: 21,
  signUpRejected: 22,
  retakeAfterSeveral: 23,
  detailsOfSeveral: 24,
  underWayBeyondEnd: 25,
  overWithDetails: 26,
  paperBeingCopied: 28,
  noPaper: 29,
  noPaperSignedUp: 30,
  noPaperRejected: 31,
  resetAfterSeveral: 32,
  resetAfterOne: 33,
} as const

export type EntryStatus = (typeof entryStatuses)[keyof typeof entryStatuses]

/** What a button does when it is tapped; closing the prompt in another way does nothing. */
export type EntryAction = 'start' | 'signUp' | 'cancelSignUp' | 'showDetails' | 'retake' | 'goOn' | 'close'

type Buttons = readonly [confirm: EntryAction, cancel?: EntryAction]

const close: Buttons = ['close']
const details: Buttons = ['showDetails', 'close']
const detailsOrRetake: Buttons = ['showDetails', 'retake']
const goOn: Buttons = ['close', 'goOn']
const retake: Buttons = ['close', 'retake']
const signedUp: Buttons = ['cancelSignUp', 'close']

/** Of the prompt. Without any, the learner may start, and is asked so. */
export const buttonsOf: Readonly<Record<EntryStatus, Buttons | undefined>> = {
  [entryStatuses.unconditional]: undefined,
  [entryStatuses.signUpOpen]: ['signUp', 'close'],
  [entryStatuses.signUpAwaitsApproval]: signedUp,
  [entryStatuses.signedUp]: signedUp,
  [entryStatuses.notBegun]: close,
  [entryStatuses.mayStart]: undefined,
  [entryStatuses.retakeOrDetails]: detailsOrRetake,
  [entryStatuses.details]: details,
  [entryStatuses.detailsLater]: close,
  [entryStatuses.detailsAfterDeadline]: details,
  [entryStatuses.signUpNotOpen]: close,
  [entryStatuses.certified]: close,
  [entryStatuses.withdrawn]: close,
  [entryStatuses.over]: close,
  [entryStatuses.underWay]: goOn,
  [entryStatuses.signUpClosed]: close,
  [entryStatuses.retakeWhileMarked]: detailsOrRetake,
  [entryStatuses.beingMarked]: close,
  [entryStatuses.resetBeforeAny]: retake,
  [entryStatuses.withdrawnWithDetails]: details,
  [entryStatuses.retake]: retake,
  [entryStatuses.withoutRecord]: close,
  [entryStatuses.signUpRejected]: close,
  [entryStatuses.retakeAfterSeveral]: detailsOrRetake,
  [entryStatuses.detailsOfSeveral]: details,
  [entryStatuses.underWayBeyondEnd]: goOn,
  [entryStatuses.overWithDetails]: details,
  [entryStatuses.paperBeingCopied]: close,
  [entryStatuses.noPaper]: close,
  [entryStatuses.noPaperSignedUp]: signedUp,
  [entryStatuses.noPaperRejected]: close,
  [entryStatuses.resetAfterSeveral]: retake,
  [entryStatuses.resetAfterOne]: detailsOrRetake,
}
