import type { AskFeedItem } from '@/api/community/records'
import { ownId } from '@/commons/root'
import { isOthersFollow } from './reactions'

/** What one can do about a post or a discussion beside liking it. */
export type Operation = 'essence' | 'top' | 'report' | 'close' | 'reopen' | 'edit' | 'delete'

/** Where it stands. */
export type Place = 'home' | 'detail' | 'discussion' | 'topic' | 'expert' | 'ownExpert' | 'followed' | 'own'

/** What decides about it. */
export type Facts = {
  isOwn: boolean
  isManager: boolean
  /** A post, not something said about one. */
  isPost: boolean
  isQuestion: boolean
  isApproved: boolean
  isOpen: boolean
  isClosed: boolean
  /** People have answered: it can't be taken away from them. */
  isAnswered: boolean
  /** The learner follows the post, but somebody else has entered that. */
  isOthersFollow: boolean
}

export function factsOf({ businessType, question, discuss, createMember }: AskFeedItem): Facts {
  const record = discuss ?? question
  const isPost = !discuss
  return {
    isOwn: !!record.isCreator || (!!createMember && createMember.id === ownId()),
    isManager: !!(question.isManager || discuss?.isManager),
    isPost,
    isQuestion: businessType === 1,
    isApproved: record.auditStatus === undefined || record.auditStatus === 1,
    isOpen: isPost && !question.status,
    isClosed: isPost && question.status === 1,
    isAnswered: ((isPost ? question.discussNum : discuss.replyNum) ?? 0) > 0,
    isOthersFollow: isOthersFollow(question),
  }
}

type Rule = (facts: Facts) => boolean
type Offers = { [Name in Operation]?: Rule }

const report: Rule = ({ isOwn }) => !isOwn
const close: Rule = ({ isOwn, isManager, isOpen }) => (isOwn || isManager) && isOpen
const reopen: Rule = ({ isManager, isClosed }) => isManager && isClosed
/** A discussion can go with its replies, a post can't go with its discussions. */
const remove: Rule = ({ isOwn, isManager, isPost, isAnswered }) =>
  (isOwn || isManager) && !(isPost && isAnswered)
const edit: Rule = ({ isOwn }) => isOwn

/** Each place with what it offers, in the order of the sheet. */
const offersOf: Record<Place, Offers> = {
  home: { report, close, reopen, delete: remove, edit },
  detail: {
    essence: ({ isManager }) => isManager,
    top: ({ isManager, isPost }) => isManager && !isPost,
    report,
    close,
    reopen,
    edit: ({ isOwn, isPost }) => isOwn && isPost,
    delete: remove,
  },
  discussion: { report, delete: ({ isOwn, isManager }) => isOwn || isManager },
  topic: {
    essence: ({ isManager, isPost }) => isManager && isPost,
    report,
    close,
    reopen,
    delete: ({ isOwn, isManager }) => isOwn || isManager,
  },
  expert: {
    report,
    close: ({ isManager, isOpen }) => isManager && isOpen,
    reopen,
    delete: ({ isManager, isAnswered }) => isManager && !isAnswered,
  },
  ownExpert: {
    report,
    close: ({ isOwn, isManager, isOpen, isQuestion, isApproved }) =>
      isOpen && (isManager || (isOwn && !isQuestion && isApproved)),
    reopen,
    delete: ({ isOwn, isManager, isPost, isQuestion, isAnswered }) =>
      isPost ? !isAnswered && (isManager || (isOwn && !isQuestion)) : isOwn,
    edit: ({ isOwn, isQuestion }) => isOwn && !isQuestion,
  },
  followed: {
    report,
    close: (facts) => close(facts) && !facts.isOthersFollow,
    delete: (facts) => remove(facts) && !facts.isOthersFollow,
    reopen,
  },
  own: {
    report,
    close: ({ isOwn, isOpen }) => isOwn && isOpen,
    reopen,
    delete: ({ isOwn, isPost, isAnswered }) => isOwn && !(isPost && isAnswered),
    edit,
  },
}

export function operationsAt(place: Place, facts: Facts): Operation[] {
  const offers = Object.entries(offersOf[place]) as [Operation, Rule][]
  return offers.filter(([, isOffered]) => isOffered(facts)).map(([operation]) => operation)
}
